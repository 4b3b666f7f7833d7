/*
 * Settles an icicle's hit: a living target tagged Player takes the stored damage and may freeze,
 * and anything else is ignored.
 */
#include "game/monsters/slimes/ice_slime_attack.h"

#include "engine/random/random.h"
#include "game/combat/character/base_character_controller.h"

namespace Varnholt {

void IceSlimeAttack::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  static const Tag player = "Player";
  Node* body = dmgAble.Transform();
  if (!body || dmgAble.IsDead() || body->tag != player) return;
  hasCastDamage = true;
  // The slime may be gone while its icicle flies; the hit then counts without an attacker.
  dmgAble.CheckTakeDamage(dmg, isSkill, isCrit, owner ? owner.Get() : nullptr);
  ShowImpactVFX(contactPoint, isCrit);
  PlayImpactSound();
  // The chance is rolled only for a body that has a character controller.
  if (auto* character = body->Get<BaseCharacterController>(); character && engineRandom.Chance(freezeRate))
    character->Freeze(freezeTime);
  if (!isSingleTarget) return;
  targetSkip = &dmgAble;
  Explore();
}

}  // namespace Varnholt
