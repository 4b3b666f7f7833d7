/*
 * Moves a pooled storm towards a living enemy picked at random and strikes those within
 * damageRadius on the way. Init gives it an owner and a life span; after that a frame looks at the
 * owner, the cooldown and the target before it moves and strikes. With no enemy in range it
 * follows its owner and goes on looking.
 */
#include "game/heroes/kits/tesla/storm_controller.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void StormController::Init(BaseHeroController& newOwner, float newSpeed, float newAttackTime, float newRateDmg,
                           float newScanRadius, float timeDestroy) {
  owner = &newOwner;
  speed = newSpeed;
  attackTime = newAttackTime;
  rateDmg = newRateDmg;
  scanRadius = newScanRadius;
  After("Despawn", timeDestroy);
}

void StormController::Despawn() {
  // When the owner's loss ends it early, the waiting call would otherwise cut short the storm's
  // next use.
  CancelCalls("Despawn");
  PrefabPoolSpawner::instance->Despawn(this);
}

void StormController::OnFrame() {
  if (!owner) return Despawn();  // she was taken out of the squad
  // Stops once at or below zero, so the overshoot stays under one frame however long the storm
  // finds nobody to strike.
  if (attackCooldown > 0) attackCooldown -= Time::Frame();
  // Following the owner counts as having no target, so the search goes on each frame until an
  // enemy comes into range.
  if (!target || target->IsDead() || target == static_cast<IDamageable*>(owner.Get())) FindRandomTarget();
  if (!target) return;
  MoveToTarget();
  if (attackCooldown <= 0) Attack();
}

/// With nobody around it comes back to her.
void StormController::FindRandomTarget() {
  // Stays empty when nobody is in range and the owner is dead; the storm then waits where it is.
  target = nullptr;
  std::vector<IDamageable*> living;
  for (Collider* body : OverlapSphere(node->Position(), scanRadius, owner->characterAttackLogic->targetLayerMask))
    if (auto* found = body->Get<IDamageable>(); found && !found->IsDead()) living.push_back(found);
  if (!living.empty())
    target = living[size_t(engineRandom.Below(int(living.size())))];
  else if (!owner->IsDead())
    target = owner.Get();
}

void StormController::MoveToTarget() {
  const Vec3 place = node->Position(), goal = target->Position();
  node->SetPosition(MoveToward(place, {goal.x, place.y, goal.z}, speed * Time::Frame()));
}

void StormController::Attack() {
  bool hasHit = false;
  for (Collider* body : OverlapSphere(node->Position(), damageRadius, owner->characterAttackLogic->targetLayerMask)) {
    auto* victim = body->Get<IDamageable>();
    if (!victim || victim->IsDead()) continue;
    bool isCrit = false;
    const float damage = owner->GetFinalDamage(rateDmg, true, isCrit);
    victim->CheckTakeDamage(damage, true, isCrit, owner.Get(), false, false);
    hasHit = true;
  }
  if (!hasHit) return;
  // Added, not set: at -0.01 an interval of 0.5 leaves 0.49, so late frames don't slow the rhythm.
  // Without a hit the cooldown stays as it is and the next frame tries again.
  attackCooldown += attackTime;  // from when it was due
  VFXPoolManager::SpawnVFXSafe(vfx, node->Position());
  if (SoundManager::instance) SoundManager::instance->PlayLightningHit();
}

}  // namespace Varnholt
