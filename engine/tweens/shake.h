/// The way of something that is shaken: jerks to and fro about its place, where it also begins and ends.
#pragma once
#include "engine/tweens/tween.h"

namespace Engine {

class ShakePath {
public:
  ShakePath(Vec3 strength, float seconds, Tween::Shaking how);
  /// How far off its place it is at `progress` from 0 to 1.
  Vec3 At(float progress) const;

private:
  Vec3 Turning(int jerk) const;

  Vec3 strength;
  Tween::Shaking how;
  int jerks;
  uint32_t seed;
};

}  // namespace Engine
