/*
 * Works out cubic curves by formula, and curves of any number of points by repeated blending. The
 * latter take their points by value, since Reduce overwrites them.
 */
#include "game/core/motion/curves/bezier.h"

namespace Varnholt {

// Anything that fails the comparison, NaN included, becomes 0.
static float OnCurve(float t) { return t >= 0 ? std::min(t, 1.0f) : 0; }

Vec3 Bezier::GetPoint(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
  t = OnCurve(t);
  float rest = 1 - t;
  return rest * rest * rest * p0 + 3 * rest * rest * t * p1 + 3 * rest * t * t * p2 + t * t * t * p3;
}

Vec3 Bezier::GetFirstDerivative(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
  t = OnCurve(t);
  float rest = 1 - t;
  return 3 * rest * rest * (p1 - p0) + 6 * rest * t * (p2 - p1) + 3 * t * t * (p3 - p2);
}

/// Each point moves toward its neighbour, until only `count` are left.
static void Reduce(std::vector<Vec3>& points, size_t count, float t) {
  while (points.size() > count) {
    // Going forward, each point still finds its neighbour unchanged. At t = 0.5, 0, 10 and 20
    // become 5 and 15, then 10.
    for (size_t i = 0; i + 1 < points.size(); ++i) points[i] = Lerp(points[i], points[i + 1], t);
    points.pop_back();
  }
}

Vec3 Bezier::GetPoint(std::vector<Vec3> points, float t) {
  Reduce(points, 1, t);
  return points.empty() ? Vec3(0) : points[0];
}

Vec3 Bezier::GetDirection(std::vector<Vec3> points, float t) {
  Reduce(points, 2, t);
  // The last two points span the tangent: 5 and 15 in that example give 10.
  return points.size() < 2 ? Vec3(0) : points[1] - points[0];
}

}  // namespace Varnholt
