#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A curve that content draws through the space of its object.
class BezierCurve : public Component {
public:
  std::vector<Vec3> points{{1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}};  // four of them

  Vec3 GetLocalPoint(float t) const;
  // In the world.
  Vec3 GetPoint(float t) const;
  Vec3 GetVelocity(float t) const;
  Vec3 GetDirection(float t) const { return Normalized(GetVelocity(t)); }
  std::vector<Vec3> ProjectPoints() const;
  void Reset() { points = BezierCurve().points; }

private:
  FIELDS(BezierCurve, points)
};

}  // namespace Varnholt
