/*
 * Fires one arrow part of the way into the cast animation and, at the mythic level, sends a rain
 * after it. UseSkill starts Show, which waits and calls SpawnArrow; that in turn starts the
 * delayed rain. The arrow carries its own damage, while the rain only reports where its particles
 * land, and ScanEnemies works out the damage there.
 */
#include "game/heroes/kits/lunar/lunar_avenger_shot_skill.h"

#include "engine/particles/particles.h"
#include "engine/physics/physics.h"
#include "game/battle/particle_collision_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/lunar/lunar_hero_controller.h"

namespace Varnholt {

constexpr float mythicRange = 2;  // a factor
constexpr int arrowsAtOnce = 2;

LunarHeroController& LunarAvengerShotSkill::Lunar() const { return dynamic_cast<LunarHeroController&>(*baseHeroOwner); }

void LunarAvengerShotSkill::ActivateMythic(int num, float radius, float rateDmg, float additionalCooldown) {
  UnlockMythic(additionalCooldown, 0);
  numRain = num;
  rainRadius = radius;
  rainRateDmg = rateDmg;
}

void LunarAvengerShotSkill::OnStart() {
  if (!PrefabPoolSpawner::instance) return;
  PrefabPoolSpawner::instance->RegisterPrefab(arrowPrefab, arrowsAtOnce);
  PrefabPoolSpawner::instance->RegisterPrefab(signatureArrowPrefab, arrowsAtOnce);
}

void LunarAvengerShotSkill::UseSkill() {
  BaseHeroSkill::UseSkill();
  StartRoutine(Show());
}

Routine LunarAvengerShotSkill::Show() {
  const float length = baseHeroOwner->PlaySkillAnim(skillData->skillName);
  if (SoundManager::instance) SoundManager::instance->PlayAvengerShot();
  co_await Seconds(timeEnableAttackCollider);

  ShakeCamera();
  SpawnArrow();
  baseHeroOwner->SetIsAttacking(false);
  // The time already waited is taken off: of an animation of 1.2 s with 0.4 s gone, 0.8 s are
  // left.
  co_await Finish(length - timeEnableAttackCollider);
}

void LunarAvengerShotSkill::SpawnArrow() {
  const float range = skillData->ConvertProjectileRange() * (isUnlockedMythicLevel ? mythicRange : 1);
  ArrowAttackBox* arrow = Lunar().SpawnArrow(
      hasUnlockSignature ? signatureArrowPrefab : arrowPrefab, Lunar().node->Rotation(), skillData->rateDamage,
      skillData->damageProjectileSpeed, range, impactVfxPrefab, impactVfxPrefab, false);
  if (arrow) arrow->hasKnockedBackAfterDeath = true;
  // The rotation is taken now and kept through the delay, while her position is read only when the
  // rain appears.
  if (isUnlockedMythicLevel) StartRoutine(SpawnArrowRainCoroutine(node->Rotation()));
}

// ---- the rain

Routine LunarAvengerShotSkill::SpawnArrowRainCoroutine(Quat rotation) {
  co_await Seconds(delaySpawnRainArrow);
  SpawnArrowRain(rotation);
}

void LunarAvengerShotSkill::SpawnArrowRain(Quat rotation) {
  Node* rain = VFXPoolManager::SpawnVFXSafe(arrowRainVfxPrefab, Lunar().Position(), rotation);
  if (!rain) return;
  if (auto* relay = rain->GetInChildren<ParticleCollisionController>())
    relay->onCollision.Add(this, &LunarAvengerShotSkill::ScanEnemies);
  if (auto* arrows = rain->GetInChildren<Particles>()) {
    arrows->Clear();
    // The effect drops arrows by distance travelled: with numRain 9 and a range of 5 it gets (9 +
    // 1) / 5 = 2 per metre. This is the plain range, not the one doubled for the arrow.
    arrows->SetRatePerMetre(float(numRain + 1) / skillData->ConvertProjectileRange());
  }
}

void LunarAvengerShotSkill::ScanEnemies(Vec3 position) {
  bool isCrit = false;
  // Rolled once for each landing place, so all within the circle take the same hit. No target is
  // passed, so marks and critDmgExtra do not count here.
  const float damage = Lunar().GetFinalDamage(rainRateDmg, true, isCrit);
  for (Collider* volume : OverlapSphere(position, rainRadius, LayerAttack())) {
    auto* target = volume->Get<IDamageable>();
    if (!target) continue;
    target->CheckTakeDamage(damage, true, isCrit, &Lunar());
    if (target->IsDead()) Lunar().CallLastHitEffect(target->Position());
  }
}

}  // namespace Varnholt
