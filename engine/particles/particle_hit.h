/// What the particles of an effect ran into in this frame: told to the components beside the effect.
#pragma once
#include "engine/physics/collider.h"

namespace Engine {

struct ParticleHit {
  struct Place {
    Vec3 point, normal;
  };
  Collider& collider;
  std::span<const Place> places;  // one for each particle
};

}  // namespace Engine
