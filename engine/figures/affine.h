/// Places with a size, as twelve numbers: what parts and joints are chained from.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Affine {
  Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};  // where the axes point
  Vec3 at{0};

  Affine() = default;
  Affine(Vec3 at, const Quat& turn, Vec3 scale) : at(at) {
    glm::mat3 axes = glm::mat3_cast(turn);
    x = axes[0] * scale.x, y = axes[1] * scale.y, z = axes[2] * scale.z;
  }

  Vec3 Direction(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
  Vec3 Point(Vec3 v) const { return Direction(v) + at; }
  friend Affine operator*(const Affine& a, const Affine& b) {
    Affine result;
    result.x = a.Direction(b.x), result.y = a.Direction(b.y), result.z = a.Direction(b.z), result.at = a.Point(b.at);
    return result;
  }
};

}  // namespace Engine
