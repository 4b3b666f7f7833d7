#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Tells where the particles of the effect beside it land.
class ParticleCollisionController : public Component {
public:
  Event<Vec3> onCollision;  // forgotten when it is switched off

  void OnParticleHit(const ParticleHit& hit) override;
  void OnDisable() override { onCollision.RemoveAll(); }

private:
  float offset = 0;  // away from what was hit
  FIELDS(ParticleCollisionController, offset)
};

}  // namespace Varnholt
