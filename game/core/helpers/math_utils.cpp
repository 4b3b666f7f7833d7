/*
 * Answers geometric questions about points, triangles and colliders, and draws random points and
 * numbers. The triangle and rectangle tests all rest on `Sign`; the versions for `Vec3` first drop
 * the height with `OnGround`.
 */
#include "game/core/helpers/math_utils.h"

#include "engine/physics/collider.h"
#include "engine/random/random.h"

namespace Varnholt {

static Vec2 OnGround(Vec3 point) { return {point.x, point.z}; }

float MathUtils::Sign(Vec2 p1, Vec2 p2, Vec2 p3) {
  // The cross product of the vectors from `p3`. With `p2` at (0, 0) and `p3` at (1, 0), the point
  // (0, 1) gives 1 and (0, -1) gives -1.
  return (p1.x - p3.x) * (p2.y - p3.y) - (p2.x - p3.x) * (p1.y - p3.y);
}
float MathUtils::sign(Vec3 p1, Vec3 p2, Vec3 p3) { return Sign(OnGround(p1), OnGround(p2), OnGround(p3)); }

bool MathUtils::IsPointInTriangle(Vec2 p, Vec2 v1, Vec2 v2, Vec2 v3) {
  auto [least, most] = std::minmax({Sign(p, v1, v2), Sign(p, v2, v3), Sign(p, v3, v1)});
  // Outside, the three signs are mixed. A zero is neither below nor above, so points on an edge
  // pass.
  return !(least < 0 && most > 0);
}

bool MathUtils::PointInTriangle(Vec3 pt, Vec3 v1, Vec3 v2, Vec3 v3) {
  return IsPointInTriangle(OnGround(pt), OnGround(v1), OnGround(v2), OnGround(v3));
}

bool MathUtils::IsPointInRectangle(Vec2 point, Vec2 topLeft, Vec2 topRight, Vec2 bottomLeft, Vec2 bottomRight) {
  // Cut along the diagonal from top left to bottom right, so the corners must be passed in their
  // named places.
  return IsPointInTriangle(point, topLeft, topRight, bottomRight) ||
         IsPointInTriangle(point, topLeft, bottomRight, bottomLeft);
}

Vec3 MathUtils::RotateVector(Vec3 originVector, float rotateAngle) { return TurnAbout(up, rotateAngle) * originVector; }

Vec3 MathUtils::GetPointInTriangle(Vec3 a, Vec3 b, Vec3 c) {
  float r1 = engineRandom.Float(0, 1), r2 = engineRandom.Float(0, 1);
  // Sums above 1 lie in the other half of the parallelogram and are mirrored back: 0.8 and 0.6
  // become 0.2 and 0.4.
  if (r1 + r2 >= 1) r1 = 1 - r1, r2 = 1 - r2;
  return a + (b - a) * r1 + (c - a) * r2;
}

std::vector<int> MathUtils::GetRandomIntList(int numNumber, int count) {
  // With more numbers wanted than there are, the loop below would never end, as it draws again
  // after each repeat.
  assert(numNumber <= count);
  std::vector<int> numbers;
  while (int(numbers.size()) < numNumber) {
    int number = engineRandom.Int(0, count);
    if (std::find(numbers.begin(), numbers.end(), number) == numbers.end()) numbers.push_back(number);
  }
  return numbers;
}

std::vector<float> MathUtils::GetQuadraticEquationVariables(float a, float b, float c) {
  float discriminant = b * b - 4 * a * c;
  if (discriminant < 0) return {};
  float root = std::sqrt(discriminant);
  // For x² - 3x + 2 the root is 1, which gives 2 and then 1.
  return {(root - b) * 0.5f / a, (-b - root) * 0.5f / a};
}

bool MathfUtils::CheckOverlap(const BoxCollider& box, const Sphere& sphere) {
  Bounds bounds = box.WorldBounds();
  // Clamping the centre gives the nearest point of the bounds, or the centre itself when it lies
  // inside.
  return glm::distance(glm::clamp(sphere.center, bounds.min, bounds.max), sphere.center) <= sphere.radius;
}

bool MathfUtils::CheckOverlap(const CapsuleCollider& capsule, const Sphere& sphere) {
  return glm::distance(Flat(capsule.node->Position()), sphere.center) <= sphere.radius + capsule.Radius();
}

}  // namespace Varnholt
