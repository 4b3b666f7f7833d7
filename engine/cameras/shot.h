/// What a camera takes in: where it stands, where it looks, and how wide.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Shot {
  Vec3 position{0};
  Quat rotation{1, 0, 0, 0};
  float angle = 35;  // from the bottom to the top of the picture, in degrees

  static Shot Between(const Shot& from, const Shot& to, float share) {
    return {Lerp(from.position, to.position, share), glm::slerp(from.rotation, to.rotation, share),
            Lerp(from.angle, to.angle, share)};
  }
};

}  // namespace Engine
