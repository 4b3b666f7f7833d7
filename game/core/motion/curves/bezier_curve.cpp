/*
 * Evaluates four control points in the space of the node and carries the results into the world.
 * The points are used by index, so there must be at least four.
 */
#include "game/core/motion/curves/bezier_curve.h"

#include "game/core/motion/curves/bezier.h"

namespace Varnholt {

Vec3 BezierCurve::GetLocalPoint(float t) const {
  return Bezier::GetPoint(points[0], points[1], points[2], points[3], t);
}

Vec3 BezierCurve::GetPoint(float t) const { return node->ToWorld(GetLocalPoint(t)); }

Vec3 BezierCurve::GetVelocity(float t) const {
  // ToWorld treats the derivative as a point, so the node's position is taken off again to leave a
  // mere direction and speed.
  return node->ToWorld(Bezier::GetFirstDerivative(points[0], points[1], points[2], points[3], t)) - node->Position();
}

std::vector<Vec3> BezierCurve::ProjectPoints() const {
  std::vector<Vec3> projected;
  for (Vec3 point : points) projected.push_back(node->ToWorld(point));
  return projected;
}

}  // namespace Varnholt
