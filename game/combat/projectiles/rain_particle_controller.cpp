/*
 * Turns each reported particle collision into a burst of damage around that place. The relay among
 * the children calls ScanEnemies, which finds the targets in reach and passes them one by one to
 * HitEnemy. SetOwner supplies the owner, radius and rate, and until it has been called collisions
 * do nothing.
 */
#include "game/combat/projectiles/rain_particle_controller.h"

#include "engine/physics/physics.h"
#include "game/battle/particle_collision_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void RainParticleController::SetOwner(BaseCharacterController* character, float hitRadius, float rate, float time) {
  owner = character;
  radius = hitRadius;
  rateDmg = rate;
  Destroy(node, time);
}

void RainParticleController::SetArrowData(const ArrowTurnData& data) {
  node->SetLocalScale(data.rootObjScale);
  arrowParticleSystem->SetBurstCount(data.numArrowEmit);
}

void RainParticleController::OnStart() {
  if (auto* relay = node->GetInChildren<ParticleCollisionController>())
    relay->onCollision.Add(this, &RainParticleController::ScanEnemies);
}

void RainParticleController::ScanEnemies(Vec3 position) {
  if (!owner) return;
  Found<Collider*> near = OverlapSphere(position, radius, owner->characterAttackLogic->targetLayerMask);
  bool isCrit = false;
  // Rolled once for each landing, so all that it strikes share the same damage and the same
  // critical result.
  float damage = owner->GetFinalDamage(rateDmg, true, isCrit, nullptr);
  for (Collider* volume : near)
    if (auto* target = volume->Get<IDamageable>()) HitEnemy(position, *target, damage, isCrit);
}

void RainParticleController::HitEnemy(Vec3 position, IDamageable& dmgAble, float dmg, bool isCrit) {
  VFXPoolManager::SpawnVFXSafe(effectOnCollision, position);
  dmgAble.CheckTakeDamage(dmg, true, isCrit, owner.Get());
  // ScanEnemies tests the owner just once, before its loop, so it is tested again here after the
  // blow.
  if (dmgAble.IsDead() && owner) owner->CallLastHitEffect(position, true);
}

}  // namespace Varnholt
