/*
 * Follows the target while she aims, then lets a rain fall where it was last seen, with a puddle
 * after it if she has the signature. UseSkill hands RealUseSkill to CastUltimate; that starts
 * Show, and during its wait OnFrame keeps lastTargetPos up to date. The puddle's numbers must be
 * set before it appears.
 */
#include "game/heroes/kits/lunar/lunar_ultimate_skill.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/poison_puddle.h"
#include "game/combat/projectiles/rain_particle_controller.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float rainTime = 6;  // seconds

void LunarUltimateSkill::SetPuddleData(float delay, float time, float interval, float dmgMultiplier) {
  puddleSpawnDelay = delay;
  puddleTime = time;
  puddleInterval = interval;
  puddleDmgMultiplier = dmgMultiplier;
}

void LunarUltimateSkill::ActivateMythic(float durationIncrease) {
  UnlockMythic(0, 0);
  puddleTime += durationIncrease;
}

bool LunarUltimateSkill::CanUseSkill() {
  return !BattleController::IsBlockUsingSkillAfterChooseCard() && !IsLocked() && IsCooldownReady();
}

void LunarUltimateSkill::UseSkill() {
  BaseHeroSkill::UseSkill();
  CastUltimate([this] { RealUseSkill(); });
}

void LunarUltimateSkill::OnFrame() {
  BaseHeroSkill::OnFrame();
  // If the target is lost while she aims, the last place stands.
  if (isAiming && GetCharacterAttackLogic().HasTarget())
    lastTargetPos = GetCharacterAttackLogic().GetTargetAttackPosition();
}

void LunarUltimateSkill::RealUseSkill() {
  // Under her banner.
  if (baseHeroOwner->IsDead() || BattleController::IsGameEnd()) return baseHeroOwner->SetIsAttacking(false);
  isAiming = true;
  // Her own place serves if no target is seen before the rain falls.
  lastTargetPos = node->Position();
  StartRoutine(Show());
}

Routine LunarUltimateSkill::Show() {
  const float length = baseHeroOwner->PlaySkillAnim(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);

  // From here on the place is fixed, so that her turn, the rain and the puddle agree.
  isAiming = false;
  GetCharacterAttackLogic().ResetAtkCooldown();
  baseHeroOwner->LookAt(lastTargetPos);
  SpawnUltimateArrow(rainTime, skillData->ConvertDamageRadius(), skillData->rateDamage);
  baseHeroOwner->SetIsAttacking(false);
  co_await Finish(length - timeEnableAttackCollider);
}

void LunarUltimateSkill::SpawnUltimateArrow(float timeDestroy, float ra, float rateDmg) {
  RainParticleController* rain = Copy(prefabsUltimateArrow, lastTargetPos, Quat(1, 0, 0, 0), EnvironmentRoot());
  rain->SetOwner(baseHeroOwner.Get(), ra, rateDmg, timeDestroy);
  // The place is passed by value because another cast may move lastTargetPos before the delay is
  // over.
  if (hasUnlockSignature) StartRoutine(IESpawnPuddle(puddleSpawnDelay, lastTargetPos));
}

Routine LunarUltimateSkill::IESpawnPuddle(float delay, Vec3 pos) {
  co_await Seconds(delay);
  PoisonPuddle* puddle = Copy(puddlePrefab, pos, Quat(1, 0, 0, 0), EnvironmentRoot());
  puddle->SetData(puddleDmgMultiplier, baseHeroOwner.Get(), puddleInterval);
  if (isUnlockedMythicLevel) {
    puddle->SetSlowDownSpeed(0);
    puddle->isUnlockMythic = true;
  }
  // The time counts from the puddle's appearance: a delay of 2 s and a time of 5 s end it 7 s
  // after the rain began.
  Destroy(puddle->node, puddleTime);
}

}  // namespace Varnholt
