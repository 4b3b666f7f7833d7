#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Tells where the pellets of the effect beside it strike, and how hard.
class GunMasterCollisionController : public Component {
public:
  Event<Vec3, float> onCollision;

  /// To the first burst of the effect.
  void AddNumEmission(int bonusNum);
  void OnParticleHit(const ParticleHit& hit) override;

private:
  float offset = 0;   // away from what was hit
  float dmgBuff = 1;  // a factor on the damage
  FIELDS(GunMasterCollisionController, offset, dmgBuff)
};

}  // namespace Varnholt
