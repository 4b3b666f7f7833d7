/*
 * Turns each collision that the pellet emitters report into damage around the place of impact.
 * OnWake subscribes ScanEnemies to the emitters, and SetOwner supplies the hero, radius and rate
 * that it uses. Until there is an owner, a collision does nothing.
 */
#include "game/heroes/kits/gun_master/gun_master_skill1_particle.h"

#include "engine/physics/physics.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/kits/gun_master/gun_master_collision_controller.h"

namespace Varnholt {

/// Its pellets may strike in the frame in which it is made, before anything starts.
void GunMasterSkill1Particle::OnWake() {
  for (const auto& pellets : particleCollisions) pellets->onCollision.Add(this, &GunMasterSkill1Particle::ScanEnemies);
}

void GunMasterSkill1Particle::SetOwner(BaseHeroController& hero, float hitRadius, float rate, float time) {
  owner = &hero;
  radius = hitRadius;
  rateDmg = rate;
  // The lifetime starts with this call, not when the burst is made.
  Destroy(node, time);
}

void GunMasterSkill1Particle::AddNumBullet(int bonusNum) {
  for (const auto& pellets : particleCollisions) pellets->AddNumEmission(bonusNum);
}

void GunMasterSkill1Particle::ScanEnemies(Vec3 position, float buff) {
  if (!owner) return;
  const Found<Collider*> near = OverlapSphere(position, radius, layerAttack);
  bool isCrit = false;
  // One roll for the whole impact: everybody in the radius takes the same damage, critical or not,
  // and the next impact rolls anew.
  const float damage = owner->GetFinalDamage(rateDmg, true, isCrit) * buff;
  for (Collider* body : near) {
    auto* victim = body->Get<IDamageable>();
    if (!victim) continue;
    VFXPoolManager::SpawnVFXSafe(effectOnCollision, position);
    victim->CheckTakeDamage(damage, true, isCrit, owner.Get());
  }
}

}  // namespace Varnholt
