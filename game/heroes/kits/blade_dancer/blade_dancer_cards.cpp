/// What cards and developers do to the blade dancer.
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"
#include "game/heroes/kits/blade_dancer/boomerang_blades_skill.h"
#include "game/heroes/kits/blade_dancer/chakram_skill.h"
#include "game/heroes/kits/blade_dancer/moon_step_skill.h"
#include "game/heroes/kits/blade_dancer/war_dance_skill.h"

namespace Varnholt {

// Of a signature that comes without a card.
constexpr float defaultBoomerangScale = 2;
constexpr float defaultBuffAtk = 0.05f, defaultBuffDuration = 5;

// Callers write the new values into the skill first. A skill that is running gets just the effect
// here and goes on with those values; any other is learned in the usual way.
void BladeDancerController::OpenUnlessActive(BaseHeroSkill& skill) {
  skill.isActive ? ShowAppearVFX() : LearnSkill(skill);
}

// ---- her blows

void BladeDancerController::UnlockSignatureAttack(float rateDmg) {
  BaseHeroController::UnlockSignatureAttack();
  // Used by CastExtraAttack, which strikes nothing until isAoeAttack is set as well.
  extraAttackRateDmg = rateDmg;
}

void BladeDancerController::UnlockAoeAttack(float rateDmg) {
  UnlockSignatureAttack(rateDmg);
  // Turns her first cut from a blow at one target into a box, and lets the second cut land.
  isAoeAttack = true;
}

// ---- boomerang blades

void BladeDancerController::UnlockBoomerangBlade() { LearnSkill(*skill1); }

void BladeDancerController::UnlockBoomerangBladeMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill1, additionalCooldown, customMythicDmgRate);
}

void BladeDancerController::UnlockBoomerangBladeSignature(float boomerangScale) {
  // Set before the skill is learned, so that its first throw already has the new scale.
  GetBoomerangBladesSkill().SetBoomerangScale(boomerangScale);
  LearnSkill(*skill1);
}

void BladeDancerController::UnlockBoomerangBladeAdditional(float bonus, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill1, bonus, additionalCardType);
}

// ---- moon step

void BladeDancerController::UnlockMoonStep(float duration, float evasionRate) {
  GetMoonStepSkill().SetData(duration, evasionRate);
  OpenUnlessActive(*skill2);
}

void BladeDancerController::UnlockMoonStepMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill2, additionalCooldown, customMythicDmgRate);
}

// The last parameter, maxStack in the header, is ignored.
void BladeDancerController::UnlockMoonStepSignature(float buffAtk, float duration, int) {
  GetMoonStepSkill().EnableBuff(buffAtk, duration);
  OpenUnlessActive(*skill2);
}

void BladeDancerController::UnlockMoonStepAdditional(float bonus, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill2, bonus, additionalCardType);
}

// ---- chakram

void BladeDancerController::UnlockChakram() { LearnSkill(*skill3); }

/// The only mythic card that leaves the next skill as it is.
void BladeDancerController::UnlockChakramMythic(float additionalCooldown, float customMythicDmgRate) {
  // LearnMythic is passed by here, so the effect has to be shown separately.
  ShowAppearVFX();
  skill3->UnlockMythic(additionalCooldown, customMythicDmgRate);
}

void BladeDancerController::UnlockChakramSignature(float delayTime) {
  GetChakramSkill().UnlockSignature(delayTime);
  LearnSkill(*skill3);
}

void BladeDancerController::UnlockChakramAdditional(float bonus, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill3, bonus, additionalCardType);
}

// ---- war dance

void BladeDancerController::UnlockWarDanceMythic(float additionalCooldown, float customMythicDmgRate) {
  ultimateSkill->UnlockMythic(additionalCooldown, customMythicDmgRate);
  // UnlockMythic is called directly, as for the chakram, but the dance is then put forward as the
  // next skill.
  SetPrioritySkill(*ultimateSkill);
}

void BladeDancerController::UnlockWarDanceSignature(float rateDmg, int minIllusionNum, int maxIllusionNum) {
  // The illusions borrow the clip name and strike time of the boomerang skill, so skill1 must have
  // its skillData by now, even if no card has unlocked it.
  GetWarDanceSkill().EnableIllusion(rateDmg, minIllusionNum, maxIllusionNum, skill1->skillData->skillName,
                                    skill1->timeEnableAttackCollider);
  OpenUnlessActive(*ultimateSkill);
}

// ---- without cards

void BladeDancerController::UnlockUltimate() {
  BaseHeroController::UnlockUltimate();
  // Comes after the base has opened the skill, so that the wait starts from there. The war dance
  // card takes another way, through LearnUltimate.
  ultimateSkill->ResetCooldown();
}

void BladeDancerController::UnlockSignatureDefaultSkill() {
  // An empty pick matches neither line below, and then nothing is unlocked.
  const Ref<BaseHeroSkill> chosen = AnyWithoutSignature({skill1, skill2});
  if (chosen == skill1) UnlockBoomerangBladeSignature(defaultBoomerangScale);
  // The closing 0 fills the parameter that UnlockMoonStepSignature ignores.
  if (chosen == skill2) UnlockMoonStepSignature(defaultBuffAtk, defaultBuffDuration, 0);
}

// Unlocks the skill itself, without the LearnSkill step that the chakram card takes; the boss test
// below does the same for the first two skills.
void BladeDancerController::UnlockEpicSkill() { skill3->Unlock(); }

void BladeDancerController::UnlockDefaultSkillToTestBoss() {
  skill1->Unlock();
  skill2->Unlock();
}

}  // namespace Varnholt
