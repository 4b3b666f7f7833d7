/*
 * Shows the explosion at the projectile's place, then lets the owner decide whom it may hit and
 * work out damage and crit for each body separately. Without an owner only the effect remains.
 */
#include "game/heroes/kits/ariel/blast_attack_box.h"

#include "engine/physics/physics.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void BlastAttackBox::Blast(float radius) {
  VFXPoolManager::SpawnVFXSafe(explosionVFX, node->Position());
  BaseCharacterController* attacker = owner.Get();
  if (!attacker) return;
  for (Collider* body : OverlapSphere(node->Position(), radius)) {
    if (!attacker->CheckCanAttackCharacter(*body->node)) continue;
    // Read before the damage, so the impact effect doesn't depend on what the hit does to the
    // body.
    const Vec3 place = body->node->Position();
    bool isCrit = false;
    const float damage = attacker->GetFinalDamage(rateDmg, true, isCrit, nullptr);
    body->Get<IDamageable>()->CheckTakeDamage(damage, true, isCrit, attacker);
    ShowImpactVFX(place, isCrit);
    attacker->characterAttackLogic->OnAttackOtherCharacter();
  }
}

}  // namespace Varnholt
