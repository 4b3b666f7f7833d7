/// Bodies at random places, the same in every run.
#pragma once
#include <random>

#include "engine/physics/body.h"

namespace Engine {

class RandomBodies {
public:
  float Number(float from, float to) { return std::uniform_real_distribution<float>(from, to)(source); }
  // The braces fix the order of the draws: x, y, then z.
  Vec3 Point(float reach) { return {Number(-reach, reach), Number(-reach, reach), Number(-reach, reach)}; }
  Quat Turn() { return FromDegrees(Point(180)); }
  Vec3 Direction() { return Turn() * forward; }

  Body Sphere(float reach) { return Body::Sphere(Point(reach), Number(0.1f, 1)); }
  Body Capsule(float reach) { return Body::Capsule(Point(reach), Number(0.1f, 1), Number(0.5f, 4), Turn()); }
  // Half sizes from 0.1 to 2.1, so no side shrinks to nothing.
  Body Box(float reach) { return Body::Box(Point(reach), Vec3(1.1f) + Point(1), Turn()); }
  Body Any(float reach) {
    switch (source() % 3) {
      case 0:
        return Sphere(reach);
      case 1:
        return Capsule(reach);
      default:
        return Box(reach);
    }
  }

private:
  // Every draw moves it on, so one draw more or less changes all later bodies of a test.
  std::mt19937 source{7};
};

}  // namespace Engine
