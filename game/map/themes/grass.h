#pragma once
#include "engine/particles/particles.h"
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

/// Hides the blades of a grass effect that don't stand over level ground of an island.
class Grass : public Component {
public:
  void Setup();

  void OnWake() override { Setup(); }
  void OnFrame() override;

  Ref<Particles> particleSystem;
  Ref<Collider> islandCollider;
  FIELDS(Grass, particleSystem, islandCollider)
  METHODS(Grass, Setup)
};

}  // namespace Varnholt
