/*
 * Sends a block of ice at the nearest enemy from time to time, and lets it burst among those
 * around the one it hits. OnUpdate runs the clock and SpawnIceBreak takes a block from the pool,
 * aims it and gives it a callback. When the block meets somebody, that callback leads back to
 * Explode, which strikes whoever is in reach and not behind cover.
 */
#include "game/gear/sets/ice_break_gear_sub_effect.h"

#include "engine/base/log.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/gear/sets/chain_lightning.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr Vec3 heightOfIce{0, 0.5f, 0};
constexpr int blocksAtOnce = 2;

void IceBreakGearSubEffect::Setup(GearSubEffectManager& battle, float remoteValue) {
  GearSubEffect::Setup(battle, remoteValue);
  if (PrefabPoolSpawner::instance) PrefabPoolSpawner::instance->RegisterPrefab(arrowPrefab, blocksAtOnce);
}

void IceBreakGearSubEffect::OnUpdate() {
  cooldown += Time::Frame();
  // The clock goes back to 0 only once a block has flown. With nobody near it stays full, and each
  // further update tries again.
  if (cooldown >= timeSpawn && SpawnIceBreak()) cooldown = 0;
}

bool IceBreakGearSubEffect::SpawnIceBreak() {
  if (!owner || !BattleController::IsGamePlaying()) return false;
  const Vec3 place = owner->Position();
  const IDamageable* target = ChainLightning::GetClosestTarget(place, rangeAttack, *owner);
  if (!target) return false;
  auto* ice = PrefabPoolSpawner::instance->Spawn(
      arrowPrefab, place + owner->node->Forward() * radiusSpawn + heightOfIce,
      LookRotation(Flat(target->Position() - place)), blocksAtOnce, CoreBattleSceneStuff::EnvironmentRoot());
  ice->SetData(rateDmg, owner.Get(), attackData);
  ice->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  ice->SetMove(damageProjectileSpeed);
  ice->SetMaxDistanceMove(maxDistanceMove);
  // Set anew for each flight, since OnDisable clears it. The effect may be gone before the block
  // lands, hence the test.
  ice->onHit = [effect = Ref(this)](Vec3 where) {
    if (effect) effect->Explode(where);
  };
  return true;
}

void IceBreakGearSubEffect::Explode(Vec3 place) {
  PlaySound();
  VFXPoolManager::SpawnVFXSafe(vfxPrefab, place);
  if (!owner) return;
  const Vec3 center = place + heightOfIce;
  for (const auto& [volume, isBlocked] : owner->GetDictBlockedTargets(
           OverlapSphere(center, damageRadius, owner->characterAttackLogic->targetLayerMask), center))
    if (IDamageable* target = volume && !isBlocked ? volume->Get<IDamageable>() : nullptr) Hit(*target);
}

void IceBreakGearSubEffect::Hit(IDamageable& target) {
  // Without damage to deal, the target counts as hit, so that attackData can still work. With
  // damage, a blow that Strike reports as failed brings no further effect.
  const bool hasLanded = rateDmg <= 0 || Strike(*owner, target, rateDmg, true, true);
  ShowImpactVFX(target.Position());
  Node* body = target.Transform();
  if (attackData && engineRandom.Double() <= attackData->rateEffect && hasLanded && body)
    attackData->ApplyEffect(*body, *owner, impactVfxPrefab.Get(), nullptr);
}

void IceBreakGearSubEffect::ShowImpactVFX(Vec3 position) const {
  if (!impactVfxPrefab) return LogError("Missing impact vfx");
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, position);
}

// ---- the ice

void IceBreakAttackBox::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  // This must come while the callback is still set, as OnDisable drops it.
  if (onHit) onHit(dmgAble.Position());
  if (rateDmg > 0)
    ArrowAttackBox::OnHitTarget(dmgAble, contactPoint, isSkill);
  else
    Explore();
}

void IceBreakAttackBox::OnDisable() {
  ArrowAttackBox::OnDisable();
  // The block goes through a pool, and its next flight must not call back to the effect of this
  // one.
  onHit = nullptr;
  canMove = false;
}

}  // namespace Varnholt
