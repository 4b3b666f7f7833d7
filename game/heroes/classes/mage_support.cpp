/*
 * Makes a mage's last hits burst. The attack logic passes on the place of a kill, and the support,
 * once a card has set its figures, damages whoever its owner may attack within the radius there.
 * The support is looked up on waking, and without one a kill stays plain.
 */
#include "game/heroes/classes/mage_support.h"

#include "game/combat/attacks/physics_helper.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void MageSupport::SetMageData(float atk, float radius) {
  percentExtraDmg = atk;
  extraExplosionRadius = radius;
  isUnlock = true;
}

void MageSupport::LastHitExplosion(Vec3 position) {
  if (!isUnlock) return;
  VFXPoolManager::SpawnVFXSafe(lastHitVFX, position);
  // With a rate of 0.5 and 80 damage, each victim is dealt 40, however far it stands from the
  // centre.
  const float damage = percentExtraDmg * owner->characterStasController->generalConfig.dmg;
  for (Collider* body : PhysicsHelper::SphereCast(position, extraExplosionRadius, layerAttack)) {
    auto* victim = body->Get<IDamageable>();
    if (!victim || !owner->CheckCanAttackCharacter(*body->node)) continue;
    // Read before the hit, so the effect doesn't depend on what the damage does to the victim.
    const Vec3 place = victim->Position();
    victim->CheckTakeDamage(damage, true, false, owner.Get());
    ShowImpactVFX(place);
  }
}

void MageSupport::ShowImpactVFX(Vec3 pos) const {
  if (!lastHitImpactVFX) return LogError("Missing impact vfx");
  VFXPoolManager::SpawnVFXSafe(lastHitImpactVFX, pos);
}

void MageAttackLogic::OnWake() {
  HeroAttackLogic::OnWake();
  mageSupport = Get<MageSupport>();
}

void MageAttackLogic::CallLastHitEffect(Vec3 position, bool isSkillDmg) {
  // Kills by skills end here and set off no burst.
  if (!isSkillDmg && mageSupport) mageSupport->LastHitExplosion(position);
}

}  // namespace Varnholt
