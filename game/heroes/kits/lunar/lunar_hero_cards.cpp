/// What cards and developers do to Lunar.
#include "engine/random/random.h"
#include "game/heroes/kits/lunar/lunar_avenger_shot_skill.h"
#include "game/heroes/kits/lunar/lunar_hero_controller.h"
#include "game/heroes/kits/lunar/lunar_ultimate_skill.h"
#include "game/heroes/kits/lunar/ricochet_arrow_skill.h"

namespace Varnholt {

// Of a signature that comes without a card.
constexpr float defaultCritIncrement = 0.01f, defaultMaxCritDmg = 0.4f;

// ---- avenger shot

void LunarHeroController::UnlockAvengerShot() { LearnSkill(*skill1); }

void LunarHeroController::ApplyAvengerShotAdd(float multiplier, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill1, multiplier, additionalCardType);
}

void LunarHeroController::UnlockAvengerShotSignature() {
  skill1->hasUnlockSignature = true;
  LearnSkill(*skill1);
}

void LunarHeroController::UnlockAvengerShotMythic(int num, float radius, float rateDmg, float additionalCooldown) {
  ShowAppearVFX();
  AvengerSkill().ActivateMythic(num, radius, rateDmg, additionalCooldown);
  SetPrioritySkill(*skill1);
}

// ---- dead eye

void LunarHeroController::UnlockDeadEye() { LearnSkill(*skill2); }

void LunarHeroController::ApplyDeadEyeCritRateAdd(float increment) { skill2->skillData->critRateExtra += increment; }

// This is the ceiling of a single mark. One that had reached the old ceiling grows again with the
// next hit.
void LunarHeroController::ApplyDeadEyeMaxCritRate(float increment) { skill2->skillData->maxCritRateExtra += increment; }

void LunarHeroController::UnlockDeadEyeSignature(float increment, float maxCritDmg) {
  ShowAppearVFX();
  skill2->hasUnlockSignature = true;
  // The step for each kill is replaced, but the ceiling adds up: a second call with 0.02 and 0.4
  // leaves a step of 0.02 and turns a ceiling of 0.4 into 0.8.
  critIncrement = increment;
  maxCritDmgExtra += maxCritDmg;
}

// Has no effect on damage until the signature is unlocked, because CallLastHitEffect returns early
// before that.
void LunarHeroController::ApplyDeadEyeMaxCritDmg(float increment) { maxCritDmgExtra += increment; }

// ---- ricochet arrow

void LunarHeroController::UnlockRicochetArrow(float rateDmg) {
  // Zero or less keeps the rate the skill already has.
  if (rateDmg > 0) skill3->skillData->rateDamage = rateDmg;
  LearnSkill(*skill3);
}

void LunarHeroController::UnlockRicochetArrowSignature(float rateDmg, float radius, float knockBackDistance,
                                                       float knockBackDuration) {
  GetRicochetArrowSkill().UnlockSignature(rateDmg, radius, knockBackDistance, knockBackDuration);
  LearnSkill(*skill3);
}

void LunarHeroController::UnlockRicochetArrowAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill3, rate, additionalCardType);
}

void LunarHeroController::ApplyRicochetArrowMythic(int num, float) {
  LearnMythic(*skill3, 0, 0);
  // The number is replaced, not added to, so num must be the whole count.
  skill3->skillData->minTarget = num;
}

// ---- rain of arrows

void LunarHeroController::UnlockRainOfArrow() { LearnUltimate(); }

void LunarHeroController::UnlockRainOfArrowSignature(float delay, float time, float interval, float dmgMultiplier) {
  // This overwrites puddleTime, to which the mythic level adds, so it has to come first: 5 s and
  // then 2 more make 7, but in the other order the 2 are lost.
  UltimateSkill().SetPuddleData(delay, time, interval, dmgMultiplier);
  ultimateSkill->hasUnlockSignature = true;
  LearnSkill(*ultimateSkill);
}

void LunarHeroController::UnlockRainOfArrowMythic(float increment) {
  ShowAppearVFX();
  // The longer time shows only with the signature, as no puddle is spawned without it.
  UltimateSkill().ActivateMythic(increment);
  SetPrioritySkill(*ultimateSkill);
}

// ---- her bow

void LunarHeroController::UnlockSignatureAttack(int amount, float angle, float rateDmg) {
  spreadAmount = amount;
  spreadAngle = angle;
  rateDmgNormalAtk = rateDmg;
  // SpawnNormalArrows reads only the finished list, so a new amount or angle changes nothing until
  // this has run.
  CalculateSpreadRotations();
  UnlockSignatureAttack();
}

// ---- without cards

void LunarHeroController::UnlockUltimate() {
  BaseHeroController::UnlockUltimate();
  ultimateSkill->ResetCooldown();
}

void LunarHeroController::UnlockDefaultSkillToTestBoss() {
  skill1->Unlock();
  skill2->Unlock();
}

void LunarHeroController::UnlockSignatureDefaultSkill() {
  // Even odds. Only the first branch also learns its skill; the other sets the signature and its
  // numbers.
  engineRandom.Below(2) == 0 ? UnlockAvengerShotSignature()
                             : UnlockDeadEyeSignature(defaultCritIncrement, defaultMaxCritDmg);
}

void LunarHeroController::UnlockEpicSkill() { skill3->Unlock(); }

void LunarHeroController::UseRicochet() { skill3->UseSkill(); }

}  // namespace Varnholt
