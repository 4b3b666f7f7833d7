/*
 * Gives a lasting damage area its size and its end; the damage itself is left to the base class.
 */
#include "game/combat/attacks/area_attack_dmg.h"

#include "game/data/shared_types.h"

namespace Varnholt {

void AreaAttackDmg::SetData(float rate, BaseCharacterController* character, const Ref<Node>& impactVfx, float totalTime,
                            float itv, float range) {
  SetData(rate, character, itv);
  SetImpactVFX(impactVfx, impactVfx);
  timeActive = totalTime;
  if (totalTime > 0) After("AutoDestroy", totalTime);
  node->SetLocalScale(ConstValue::TILE_TO_MET * range);
}

void AreaAttackDmg::DisableCollider() {
  if (auto* volume = Get<SphereCollider>()) volume->SetEnabled(false);
  // Nobody is heard leaving a volume that is switched off, so those inside must be let out by
  // hand.
  LetAllOut();
}

void AreaAttackDmg::SetTimeParticle() {
  for (Particles* effect : node->GetAllInChildren<Particles>()) effect->SetLifetime(timeActive);
}

}  // namespace Varnholt
