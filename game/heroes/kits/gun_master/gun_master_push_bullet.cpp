/*
 * Adds a blast to the base bullet's end: an effect is spawned, and damageable bodies within
 * explosionRadius take an area hit, each with its own critical roll.
 */
#include "game/heroes/kits/gun_master/gun_master_push_bullet.h"

#include "engine/physics/physics.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void GunMasterPushBullet::Explore() {
  ArrowAttackBox::Explore();
  // The effect also switches the blast: with none set, the bullet deals no area damage.
  if (!explosionVFX) return;
  VFXPoolManager::SpawnVFXSafe(explosionVFX, node->Position());
  SphereCheck(node->Position(), explosionRadius);
}

void GunMasterPushBullet::SphereCheck(Vec3 sphereCenter, float sphereRadius) {
  HitTargets(OverlapSphere(sphereCenter, sphereRadius, layerAttack));
}

void GunMasterPushBullet::HitTargets(std::span<Collider* const> colliders) {
  for (Collider* body : colliders) {
    auto* victim = body->Get<IDamageable>();
    if (!victim || !owner) continue;
    // Read before the hit, so the impact effect does not depend on what the hit does to the
    // victim.
    const Vec3 place = victim->Position();
    bool isCrit = false;
    const float damage = owner->GetFinalDamage(rateDmg, true, isCrit);
    victim->CheckTakeDamage(damage, true, isCrit, owner.Get());
    ShowImpactVFX(place, isCrit);
    CamShakeManager::ShakeCamera(CamShakePower::MEDIUM);
  }
}

}  // namespace Varnholt
