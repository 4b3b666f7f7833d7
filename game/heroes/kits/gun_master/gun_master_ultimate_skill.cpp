/*
 * Throws rings of bombs around the hero. UseSkill hands RealUseSkill to CastUltimate as a
 * callback, and that starts Show if he still lives and the battle goes on. Show waits for the
 * wind-up of a ring but not for its bombs, which leave in a routine of their own. The cooldown
 * restarts at the very end, after onSkillDone.
 */
#include "game/heroes/kits/gun_master/gun_master_ultimate_skill.h"

#include "game/battle/battle_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/kits/gun_master/gun_master_ultimate_bomb.h"

namespace Varnholt {

constexpr float secondsBetweenBombs = 0.1f;

void GunMasterUltimateSkill::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  GunMasterSkill::SetData(data, hero, atkType);
  ApplyLimitBreakStas();
}

bool GunMasterUltimateSkill::CanUseSkill() {
  return !BattleController::IsBlockUsingSkillAfterChooseCard() && !IsLocked() && IsCooldownReady();
}

void GunMasterUltimateSkill::UseSkill() {
  BaseHeroSkill::UseSkill();
  CastUltimate([this] { RealUseSkill(); });
}

void GunMasterUltimateSkill::RealUseSkill() {
  // Under his banner he may have fallen, or won.
  if (baseHeroOwner->IsDead() || BattleController::IsGameEnd()) return baseHeroOwner->SetIsAttacking(false);
  BreakOff();
  StartRoutine(Show());
}

Routine GunMasterUltimateSkill::Show() {
  co_await Cast();
  // With the default fields a mythic cast makes 1 + 3 rings, the hero being turned by 0, 15, 30
  // and 45 degrees from where he first faced.
  for (int i = 0; isUnlockedMythicLevel && i < maxCountCastMythic; ++i) {
    Node& hero = *baseHeroOwner->node;
    hero.SetRotation(TurnAbout(up, angeRotateMythic) * hero.Rotation());
    co_await Cast();
  }
  baseHeroOwner->SetIsAttacking(false);
  co_await Seconds(timeEndSkillAfterFrameAttack * (isUnlockedMythicLevel ? 2 : 1));
  if (onSkillDone) onSkillDone();
  ResetCooldown();
}

Routine GunMasterUltimateSkill::Cast() {
  baseHeroOwner->PlaySkillAnim(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);
  ShowCastVfx();
  StartRoutine(IESpawnUltimateBomb());
}

Routine GunMasterUltimateSkill::IESpawnUltimateBomb() {
  const int count = skillData->unitSpawnNo;
  // Read once, before the first wait, so the ring keeps its angles if the node turns while bombs
  // are still leaving.
  const Vec3 ahead = node->Forward();
  for (int i = 0; i < count; ++i) {
    // A unitSpawnNo of 8 gives steps of 45 degrees, from 0 to 315; with 0 the loop is skipped, and
    // the division with it.
    Throw(TurnAbout(up, 360.0f / float(count) * float(i)) * ahead);
    co_await Seconds(secondsBetweenBombs);
  }
}

void GunMasterUltimateSkill::Throw(Vec3 direction) {
  GunMasterUltimateBomb* bomb = Copy(ultimateBombPrefab, node->Position(), LookRotation(direction), EnvironmentRoot());
  const float damage = baseHeroOwner->characterStasController->generalConfig.dmg * skillData->rateDamage;
  bomb->SetBombData(*baseHeroOwner, damage, skillData->ConvertDamageRadius(), Normalized(direction));
}

}  // namespace Varnholt
