/// What cards do to Tesla.
#include "game/heroes/classes/fighter_support.h"
#include "game/heroes/classes/mage_support.h"
#include "game/heroes/kits/tesla/electric_field_skill.h"
#include "game/heroes/kits/tesla/overcharge_skill.h"
#include "game/heroes/kits/tesla/static_storm_skill.h"
#include "game/heroes/kits/tesla/tesla_hero.h"
#include "game/heroes/kits/tesla/titan_fall_skill.h"

namespace Varnholt {

// The count is set here, while UnlockNormalAttackAdditional adds to it: a signature of 3 and then
// a bonus of 1 make 4. The call without an argument reaches the base class, whose overloads the
// using-declaration in the header keeps visible beside this one.
void TeslaHero::UnlockSignatureAttack(int numTarget) {
  UnlockSignatureAttack();
  numNormalAttackTarget = numTarget;
}

void TeslaHero::UnlockNormalAttackAdditional(int numBonusTarget) {
  ShowAppearVFX();
  numNormalAttackTarget += numBonusTarget;
}

// ---- electric field

void TeslaHero::UnlockElectricField() { LearnSkill(*skill1); }

// LearnSkill runs here as it does for the plain card, so the upgrade does not count on that card
// having come first. The mythic cards below do the same.
void TeslaHero::UnlockElectricFieldSignature(float sizeMultiplier) {
  LearnSkill(*skill1);
  GetElectricFieldSkill().UnlockSignature(sizeMultiplier);
}

void TeslaHero::UnlockElectricFieldMythic(float rate, float radius, float rateDmg, float dmgReductionPerUnit,
                                          int numTarget) {
  LearnSkill(*skill1);
  GetElectricFieldSkill().UnlockMythic(rate, radius, rateDmg, dmgReductionPerUnit, numTarget);
}

// Unlike the cards above, this one does not call LearnSkill; it hands the skill, the rate and the
// kind of upgrade to the hero's shared path.
void TeslaHero::UnlockElectricFieldAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill1, rate, additionalCardType);
}

// ---- overcharge

void TeslaHero::UnlockOvercharge() { LearnSkill(*skill2); }

void TeslaHero::UnlockOverchargeSignature(float asMultiplier, float msMultiplier) {
  LearnSkill(*skill2);
  GetOverchargeSkill().UnlockSignature(asMultiplier, msMultiplier);
}

void TeslaHero::UnlockOverchargeMythic(float shieldRate) {
  LearnSkill(*skill2);
  GetOverchargeSkill().UnlockMythic(shieldRate);
}

void TeslaHero::UnlockOverchargeAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill2, rate, additionalCardType);
}

// ---- static storm

void TeslaHero::UnlockStaticStorm() { LearnSkill(*skill3); }

void TeslaHero::UnlockStaticStormSignature(float attackTimeMultiplier) {
  LearnSkill(*skill3);
  GetStaticStormSkill().UnlockSignature(attackTimeMultiplier);
}

void TeslaHero::UnlockStaticStormMythic() {
  LearnSkill(*skill3);
  GetStaticStormSkill().UnlockMythic();
}

void TeslaHero::UnlockStaticStormAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill3, rate, additionalCardType);
}

// ---- titan fall

void TeslaHero::UnlockTitanFall() { LearnUltimate(); }

/// Without its button, which its first card brings.
void TeslaHero::LearnTitanFall() {
  // Unlock writes to the skill's row and may call its hero, so SetData must have bound the skill
  // before. It also clears the cooldown, so she can transform at once.
  ultimateSkill->Unlock();
  SetPrioritySkill(*ultimateSkill);
  ShowUnlockUltimateVFX();
}

// The shares come in pairs, chance and then cooldown cut, for skill1, skill2 and skill3. They are
// only stored here and take effect while she is in the robot. A pair of 0.2 and 0.25 turns a
// chance of 0.5 into 0.6 and a cooldown of 8 seconds into 6.
void TeslaHero::UnlockTitanFallSignature(float electricFieldBuffRate, float electricFieldBuffCd,
                                         float overchargeBuffRate, float overchargeBuffCd, float staticStormBuffRate,
                                         float staticStormBuffCd) {
  LearnTitanFall();
  GetTitanFallSkill().UnlockSignature(electricFieldBuffRate, electricFieldBuffCd, overchargeBuffRate, overchargeBuffCd,
                                      staticStormBuffRate, staticStormBuffCd);
}

void TeslaHero::UnlockTitanFallMythic(float rateDmg, float stunDuration, float radius) {
  LearnTitanFall();
  GetTitanFallSkill().UnlockMythic(rateDmg, stunDuration, radius);
}

// ---- her classes

void TeslaHero::SetMageData(float atk, float radius) {
  ShowAppearVFX();
  MageSupport& support = *Get<MageSupport>();
  support.SetMageData(atk, radius);
  // The support gets the same target layers as her normal attack, read at this moment; a later
  // change of that mask is not passed on from here.
  support.SetLayerAttack(characterAttackLogic->targetLayerMask);
}

void TeslaHero::SetFighterData(float percentHPLoss, float percentSpeedGain) {
  // The component is used without a test, so it must be there before the card comes.
  Get<FighterSupport>()->SetFighterData(percentHPLoss, percentSpeedGain);
}

}  // namespace Varnholt
