/*
 * Carries its node along a list of curves. SetMoveData fills the list and starts the flight,
 * OnFrame advances it by time or by speed, and EndCurve moves to the next curve or finishes. The
 * progress lies in listIndex, with curTime or curIndex for the place on the present curve.
 */
#include "game/core/motion/curves/bezier_curve_movement_controller.h"

#include "engine/time/clock.h"
#include "game/core/motion/curves/bezier.h"

namespace Varnholt {

void BezierCurveMovementController::SetMoveData(std::vector<Curve> listPoints, float moveValue,
                                                std::function<Vec3()> getOffsetPos, std::function<void()> complete) {
  points = std::move(listPoints);
  (movingType == MovingType::BY_TIME ? duration : speed) = moveValue;
  onGetOffsetPos = std::move(getOffsetPos);
  onComplete = std::move(complete);
  // An empty list starts no flight, so onComplete isn't called either.
  isMoving = !points.empty();
}

void BezierCurveMovementController::OnFrame() {
  if (isMoving) movingType == MovingType::BY_TIME ? MoveByTime() : MoveBySpeed();
}

void BezierCurveMovementController::MoveByTime() {
  curTime += Time::Frame();
  // Without a duration the node goes straight to the end of the curve.
  float t = duration > 0 ? curTime / duration : 1;
  Vec3 offset = onGetOffsetPos ? onGetOffsetPos() : Vec3(0);
  node->SetPlace(Bezier::GetPoint(CurPoints(), t) + offset, LookRotation(Bezier::GetDirection(CurPoints(), t)));
  if (curTime >= duration) EndCurve();
}

void BezierCurveMovementController::MoveBySpeed() {
  Place place = GetPointAndDirection(speed * Time::Frame());
  node->SetPlace(place.position, LookRotation(place.direction));
  if (curIndex >= bezierPointCount - 1) EndCurve();
}

BezierCurveMovementController::Place BezierCurveMovementController::Walk(float length, bool isReverse) {
  int last = bezierPointCount - 1;
  auto placeAt = [&](int index) {
    return Bezier::GetPoint(CurPoints(), float(isReverse ? last - index : index) / float(bezierPointCount));
  };
  Vec3 here = placeAt(curIndex);
  // curIndex is a member, so the next call goes on from here. With places 1 apart, a length of 2.5
  // advances it by two: the third step would bring walked to 3.
  for (float walked = 0; curIndex < last; ++curIndex) {
    Vec3 next = placeAt(curIndex + 1);
    walked += glm::distance(here, next);
    if (length < walked) return {here, Normalized(next - here)};
    here = next;
  }
  // Nothing follows the last place, so the direction comes from the one before it.
  return {here, Normalized(here - placeAt(last - 1))};
}

void BezierCurveMovementController::EndCurve() {
  curTime = 0, curIndex = 0;
  if (++listIndex < points.size()) return;
  isMoving = false;
  // Called before the node is destroyed, so the callback still finds it there.
  if (onComplete) onComplete();
  Destroy(node);
}

}  // namespace Varnholt
