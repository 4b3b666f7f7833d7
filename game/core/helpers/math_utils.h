/// Small geometry for skills, attack areas and projectiles. What happens on the ground leaves out the heights.
#pragma once
#include "engine/base/math.h"
#include "game/core/names.h"

namespace Engine {
class BoxCollider;
class CapsuleCollider;
}  // namespace Engine

namespace Varnholt {

struct Sphere {
  Vec3 center{0};
  float radius = 0;
};

namespace MathUtils {

/// On which side of the line from `p2` to `p3` the first point lies; 0 on it.
float Sign(Vec2 p1, Vec2 p2, Vec2 p3);
float sign(Vec3 p1, Vec3 p2, Vec3 p3);
// Edges and corners are inside, and the corners may go around either way.
bool IsPointInTriangle(Vec2 p, Vec2 v1, Vec2 v2, Vec2 v3);
bool PointInTriangle(Vec3 pt, Vec3 v1, Vec3 v2, Vec3 v3);
bool IsPointInRectangle(Vec2 point, Vec2 topLeft, Vec2 topRight, Vec2 bottomLeft, Vec2 bottomRight);

/// About the axis that points up; a positive angle turns forward to the right.
Vec3 RotateVector(Vec3 originVector, float rotateAngle);
inline float ConvertAngleToPositive(float angle) { return angle < 0 ? angle + 360 : angle; }

Vec3 GetPointInTriangle(Vec3 a, Vec3 b, Vec3 c);  // anywhere in it
/// Different numbers below `count`, which must be at least as large as their amount.
std::vector<int> GetRandomIntList(int numNumber, int count);

/// The roots of ax² + bx + c: none or two, which may be equal.
std::vector<float> GetQuadraticEquationVariables(float a, float b, float c);

}  // namespace MathUtils

namespace MathfUtils {

inline bool IsVectorsSameDirection(Vec3 v1, Vec3 v2) { return glm::dot(v1, v2) > 0; }
bool CheckOverlap(const BoxCollider& box, const Sphere& sphere);
/// The capsule as a circle on the ground.
bool CheckOverlap(const CapsuleCollider& capsule, const Sphere& sphere);

}  // namespace MathfUtils
}  // namespace Varnholt
