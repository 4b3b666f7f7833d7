/*
 * Turns Tesla into a robot for a limited time and back again. A cast shows the banner first; after
 * it RealUseSkill gives her the robot's health and starts the routine Show, which lands the hit,
 * ends the shield, hands out the signature buffs and waits out the active time. The form can end
 * by that timer or by the health component's event, and both lead to OnRunOutOfShield. That goes
 * through BreakOff, which undoes the form and starts the cooldown, and then adds the mythic
 * explosion.
 */
#include "game/heroes/kits/tesla/titan_fall_skill.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/tesla/tesla_health_component.h"
#include "game/heroes/kits/tesla/tesla_hero.h"

namespace Varnholt {

// The cast to a reference throws if the owner is another hero, and the owner must be bound
// already.
TeslaHero& TitanFallSkill::Tesla() const { return dynamic_cast<TeslaHero&>(*baseHeroOwner); }

TeslaHealthComponent& TitanFallSkill::HealthComponent() const {
  return dynamic_cast<TeslaHealthComponent&>(*baseHeroOwner->characterHeath);
}

void TitanFallSkill::OnStart() { HealthComponent().onRunOutOfRobotHp.Add(this, &TitanFallSkill::OnRunOutOfShield); }

void TitanFallSkill::OnFrame() {
  // Leaving out the base countdown holds the cooldown while she is in the robot. The owner is
  // tested first because Tesla() dereferences it.
  if (baseHeroOwner && !Tesla().IsInRobot()) BaseHeroSkill::OnFrame();
}

void TitanFallSkill::UnlockSignature(float electricFieldRate, float electricFieldCd, float overchargeRate,
                                     float overchargeCd, float staticStormRate, float staticStormCd) {
  hasUnlockSignature = true;
  electricFieldBuff = {electricFieldRate, electricFieldCd};
  overchargeBuff = {overchargeRate, overchargeCd};
  staticStormBuff = {staticStormRate, staticStormCd};
}

void TitanFallSkill::UnlockMythic(float rateDmg, float stunDuration, float radius) {
  isUnlockedMythicLevel = true;
  explodeRateDmg = rateDmg;
  explodeRadius = radius;
  explodeAttackData = NewAsset<AttackData>();
  explodeAttackData->effect = SkillEffect::Stun;
  // With a rate of 1 the roll in HitTargets passes for every hit that lands, so the stun does not
  // depend on luck.
  explodeAttackData->rateEffect = 1;
  explodeAttackData->duration = stunDuration;
}

// ---- into the robot

void TitanFallSkill::UseSkill() {
  // The base call starts the cooldown and marks her as attacking before the banner opens; the
  // change itself waits until it has closed.
  BaseHeroSkill::UseSkill();
  CastUltimate([this] { RealUseSkill(); });
}

void TitanFallSkill::RealUseSkill() {
  TeslaHero& tesla = Tesla();
  // She may have died, or the battle ended, while the banner was up. Show, which would end the
  // attack, does not start then, so the flag is cleared here.
  if (tesla.IsDead() || BattleController::IsGameEnd()) return tesla.SetIsAttacking(false);  // under the banner
  HealthComponent().BuffShield();
  tesla.ChangeToRobotForm(timeShowRobot);
  HealthComponent().SetRobotHealth(skillData->hpExtra);
  // A routine left from an earlier form would otherwise run on and end the new one too soon.
  form.Stop();
  form = StartRoutine(Show());
  if (SoundManager::instance) SoundManager::instance->PlayTitanFall();
}

Routine TitanFallSkill::Show() {
  co_await Seconds(timeEnableAttackCollider);
  ShakeCamera();
  SphereCheck(node->Position(), skillData->ConvertDamageRadius(), true);
  // Both times count from the start, hence the difference. With a hit at 0.5, an end at 2 and 10
  // active seconds, the waits are 0.5, 1.5 and 10, and the form lasts 12 seconds.
  co_await Seconds(timeEndAnim - timeEnableAttackCollider);
  HealthComponent().EndBuffShield();
  GetCharacterAttackLogic().EndAttack();
  if (hasUnlockSignature) BuffOtherSkills();
  co_await Seconds(skillData->timeActiveSkill);
  OnRunOutOfShield();
}

void TitanFallSkill::BuffOtherSkills() {
  // Only the shares are stored, so a cooldown already running is not shortened; the cut counts
  // from the skill's next ResetCooldown.
  baseHeroOwner->skill1->SetBuffRateCooldown(electricFieldBuff.rate, electricFieldBuff.cooldown);
  baseHeroOwner->skill2->SetBuffRateCooldown(overchargeBuff.rate, overchargeBuff.cooldown);
  baseHeroOwner->skill3->SetBuffRateCooldown(staticStormBuff.rate, staticStormBuff.cooldown);
}

// ---- and out again

void TitanFallSkill::BreakOff() {
  if (!baseHeroOwner || !Tesla().IsInRobot()) return;
  form.Stop();
  HealthComponent().EndBuffShield();
  // The cooldown starts over in full here, so what UseSkill set at the cast does not shorten the
  // wait after a long form.
  ResetCooldown();
  Tesla().ChangeToHumanForm();
  HealthComponent().RemoveRobotHealth();
  // Needed with or without the signature, since setting shares of 0 to 0 changes nothing. A
  // cooldown begun under a cut keeps its shorter time.
  for (const Ref<BaseHeroSkill>& skill : {baseHeroOwner->skill1, baseHeroOwner->skill2, baseHeroOwner->skill3})
    skill->ResetAllBuffs();
}

void TitanFallSkill::OnRunOutOfShield() {
  // The timer and the used-up health both come here; whichever is second finds her human and must
  // not set off another explosion.
  if (!Tesla().IsInRobot()) return;
  BreakOff();
  if (!isUnlockedMythicLevel) return;
  ShakeCamera();
  // Its own rate and stun replace those of the landing hit, and the dead are not knocked back
  // here.
  SphereCheck(node->Position(), explodeRadius, false, explodeRateDmg, explodeAttackData.Get());
  VFXPoolManager::SpawnVFXSafe(explosionVfxPrefab, node->Position());
  if (SoundManager::instance) SoundManager::instance->PlayTitanFallExplode();
}

}  // namespace Varnholt
