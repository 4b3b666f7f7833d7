/// Convex bodies in the world and the exact questions about them. Nothing here knows of scenes.
#pragma once
#include "engine/physics/hull.h"

namespace Engine {

/// A box, a capsule or a sphere: everything within `radius` of a core box, whose half sizes may be zero. Or a hull.
struct Body {
  Vec3 center{0};
  float radius = 0;
  Vec3 half{0};  // of a hull: its scale
  Quat turn{1, 0, 0, 0};
  const Hull* hull = nullptr;

  static Body Sphere(Vec3 center, float radius) { return {center, radius}; }
  /// Upright before it is turned; `height` includes both round ends.
  static Body Capsule(Vec3 center, float radius, float height, Quat turn = Quat(1, 0, 0, 0)) {
    return {center, radius, {0, std::max(height / 2 - radius, 0.0f), 0}, turn};
  }
  static Body Box(Vec3 center, Vec3 half, Quat turn = Quat(1, 0, 0, 0)) { return {center, 0, half, turn}; }
  static Body Mesh(const Hull& hull, Vec3 center, Vec3 scale = Vec3(1), Quat turn = Quat(1, 0, 0, 0)) {
    return {center, 0, scale, turn, &hull};
  }
  bool IsSphere() const { return !hull && half == Vec3(0); }
};

struct SurfaceHit {
  float distance = 0;
  Vec3 point{0}, normal{0};
};

/// The faces of the core, before it is turned: for each its normal, and how far it lies from the center.
template <class Use>
void ForEachFace(const Body& body, Use use) {
  if (body.hull) {
    for (const Hull::Face& face : body.hull->Faces()) {
      const Vec3 normal = face.normal / body.half;
      const float length = glm::length(normal);
      use(normal / length, face.distance / length);
    }
    return;
  }
  for (int axis = 0; axis < 3; ++axis)
    for (float sign : {-1.0f, 1.0f}) {
      Vec3 normal(0);
      normal[axis] = sign;
      use(normal, body.half[axis]);
    }
}

Bounds BoundsOf(const Body& body);
/// From the core to a point, squared. Not of a hull.
inline float SquareFromCore(const Body& body, Vec3 point) {
  Vec3 way = point - body.center;
  if (body.half.x == 0 && body.half.z == 0) {
    bool isUpright = body.turn.x == 0 && body.turn.z == 0;
    Vec3 axis = isUpright ? up : body.turn * up;
    return LengthSquared(way - axis * std::clamp(glm::dot(way, axis), -body.half.y, body.half.y));
  }
  return LengthSquared(glm::max(glm::abs(glm::conjugate(body.turn) * way) - body.half, Vec3(0)));
}

bool OverlapAny(const Body& a, const Body& b);
/// Touching counts.
inline bool Overlap(const Body& a, const Body& b) {
  float reach = a.radius + b.radius;
  if (a.IsSphere() && !b.hull) return SquareFromCore(b, a.center) <= reach * reach;
  if (b.IsSphere() && !a.hull) return SquareFromCore(a, b.center) <= reach * reach;
  return OverlapAny(a, b);
}
/// Of the body, not only of its surface: a point inside is its own.
Vec3 ClosestPoint(const Body& body, Vec3 point);
/// Where a ray with a direction of length 1 enters; none when it begins inside.
std::optional<SurfaceHit> Raycast(const Body& body, const Ray& ray, float distance);
/// How far `moving` gets along a direction of length 1 before it touches `other`. Overlapping already: 0.
std::optional<SurfaceHit> Cast(const Body& moving, Vec3 direction, float distance, const Body& other);
/// The shortest way, more or less, to move `body` out of `other`; zero when they don't overlap.
Vec3 WayOut(const Body& body, const Body& other);

}  // namespace Engine
