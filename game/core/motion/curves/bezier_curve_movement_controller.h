#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(MovingType, BY_TIME, BY_SPEED)

/// Flies its object along curves, one after the other, and destroys it at the end: made for a single flight.
class BezierCurveMovementController : public Component {
public:
  using Curve = std::vector<Vec3>;  // its control points
  struct Place {
    Vec3 position, direction;
  };

  MovingType movingType = MovingType::BY_TIME;
  int bezierPointCount = 1000;  // flights by speed go from one to the next of so many places on a curve

  /// `moveValue` is seconds for each curve, or units a second. A flight by time keeps off the curve by what
  /// `onGetOffsetPos` says.
  void SetMoveData(std::vector<Curve> listPoints, float moveValue, std::function<Vec3()> onGetOffsetPos,
                   std::function<void()> onComplete);
  const Curve& CurPoints() const { return points[listIndex]; }
  /// Goes on by as many whole places as `length` reaches; the rest of it is lost.
  Place GetPointAndDirection(float length) { return Walk(length, false); }
  Place GetReversePointAndDirection(float length) { return Walk(length, true); }

  void OnFrame() override;

private:
  void MoveByTime();
  void MoveBySpeed();
  Place Walk(float length, bool isReverse);
  void EndCurve();

  std::vector<Curve> points;
  FIELDS(BezierCurveMovementController, movingType, points, bezierPointCount)

  bool isMoving = false;
  size_t listIndex = 0;
  float curTime = 0, duration = 0;
  int curIndex = 0;  // the place where it is
  float speed = 0;
  std::function<Vec3()> onGetOffsetPos;
  std::function<void()> onComplete;
};

}  // namespace Varnholt
