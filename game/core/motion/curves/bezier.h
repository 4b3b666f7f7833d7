/// Points and directions on Bezier curves.
#pragma once
#include "engine/base/math.h"
#include "game/core/names.h"

namespace Varnholt::Bezier {

Vec3 GetPoint(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t);
Vec3 GetFirstDerivative(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t);

// With as many points as there are.
Vec3 GetPoint(std::vector<Vec3> points, float t);
/// Along the curve, of no particular length; zero for fewer than two points.
Vec3 GetDirection(std::vector<Vec3> points, float t);

}  // namespace Varnholt::Bezier
