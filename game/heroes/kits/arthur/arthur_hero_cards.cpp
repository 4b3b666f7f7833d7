/// What cards, the first battle's script and developers do to Arthur.
#include "game/combat/attacks/attack_box.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/heroes/kits/arthur/arthur_hero_health_component.h"
#include "game/heroes/kits/arthur/arthur_ultimate_skill_checker.h"
#include "game/heroes/kits/arthur/grand_cross_skill.h"

namespace Varnholt {

// Of a signature that comes without a card.
constexpr float defaultKnockbackDistance = 3, defaultKnockbackTime = 0.5f;
constexpr float defaultExtraRadius = 2;

// ---- power strike

void ArthurHero::UnlockPowerStrike() { LearnSkill(*skill1); }

// The knockback is added before LearnSkill, so the skill has it by the time it is learnt.
// UnlockSignatureDefaultSkill comes through here too, with 3 tiles and 0.5 seconds.
void ArthurHero::UnlockPowerStrike2(float knockbackDistance, float time) {
  skill1->AddKnockbackEffect(knockbackDistance, time);
  LearnSkill(*skill1);
}

void ArthurHero::UnlockPowerStrike3(float parameter, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill1, parameter, additionalCardType);
}

void ArthurHero::UnlockPowerStrikeMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill1, additionalCooldown, customMythicDmgRate);
}

// ---- wing slash

void ArthurHero::UnlockWingSlash() { LearnSkill(*skill2); }

void ArthurHero::UnlockWingSlash2(float extraRadius) {
  skill2->AddExtraRadius(extraRadius);
  LearnSkill(*skill2);
}

void ArthurHero::UnlockWingSlash3(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill2, rate, additionalCardType);
}

void ArthurHero::UnlockWingSlashMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill2, additionalCooldown, customMythicDmgRate);
}

// ---- grand cross

void ArthurHero::UnlockGrandCross() { LearnSkill(*skill3); }

void ArthurHero::UnlockGrandCrossSignature(float rateDmg, float seconds) {
  GetGrandCrossSkill().UnlockSignature(rateDmg, seconds);
  LearnSkill(*skill3);
}

void ArthurHero::UnlockGrandCrossAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill3, rate, additionalCardType);
}

// The scale is handed over first, so that it is in place when the mythic level is learnt.
void ArthurHero::UnlockGrandCrossMythic(float additionalCooldown, float customMythicDmgRate, float customMythicScale) {
  GetGrandCrossSkill().SetCustomScale(customMythicScale);
  LearnMythic(*skill3, additionalCooldown, customMythicDmgRate);
}

// ---- justice sword

void ArthurHero::UnlockJusticeSword() { LearnUltimate(); }

// The flag is read when ScaleUp runs in the checker: from then on, the start of his growth also
// strikes around him within ultimateAtkRange. Set after that moment, it counts from the next cast.
void ArthurHero::UnlockUltimateLv4() {
  UltimateSkillChecker().isUnlockLv4 = true;
  SetPrioritySkill(*ultimateSkill);
}

// This card brings no damage rate, so 1 is passed for it.
void ArthurHero::UnlockUltimateMythic(float additionalCooldown) { LearnMythic(*ultimateSkill, additionalCooldown, 1); }

// Both amounts add up over repeated calls: 0.2 and then 0.3 raise the layer's share of his health
// by 0.5. A layer that is already up keeps its size, because the share is only applied in
// UseUltimate, while the reflect rate counts from the next hit. LoadCharacterStats must have run
// before, since it sets heathHero.
void ArthurHero::UnlockJusticeSwordSignature(float extraHP, float reflectRate) {
  ultimateSkill->hasUnlockSignature = true;
  heathHero->AddExtraHealth(extraHP);
  heathHero->AddReflectRate(reflectRate);
  ultimateSkill->isActive ? ShowAppearVFX() : LearnSkill(*ultimateSkill);
}

// The effect and its hit box grow by the same amount, so that neither outgrows the other by
// repeated calls. It is added, not multiplied: 0.2 twice on a scale of 1 gives 1.4.
void ArthurHero::UpgradeSignatureAttack(float amount) {
  for (Node* grows : {signatureAttackVFX.Get(), attackBoxs[1]->node})
    grows->SetLocalScale(grows->LocalScale() + amount);
}

// ---- without cards

void ArthurHero::UnlockUltimate() {
  BaseHeroController::UnlockUltimate();
  ultimateSkill->ResetCooldown();
}

void ArthurHero::UnlockSignatureDefaultSkill() {
  // If the choice is neither of the two, nothing is unlocked.
  const Ref<BaseHeroSkill> chosen = AnyWithoutSignature({skill2, skill1});
  if (chosen == skill1) UnlockPowerStrike2(defaultKnockbackDistance, defaultKnockbackTime);
  if (chosen == skill2) UnlockWingSlash2(defaultExtraRadius);
}

void ArthurHero::UnlockEpicSkill() { skill3->Unlock(); }

void ArthurHero::UnlockDefaultSkillToTestBoss() {
  UnlockWingSlash();
  UnlockPowerStrike();
}

// These four call UseSkill without asking CanUseSkill first, so no lock, cooldown or chance is
// checked here.
void ArthurHero::UsePowerStrike() { skill1->UseSkill(); }
void ArthurHero::UseWingSlash() { skill2->UseSkill(); }
void ArthurHero::UseGrandCross() { skill3->UseSkill(); }
void ArthurHero::ManualUseUltiamte() { ultimateSkill->UseSkill(); }

// ---- the first battle

void ArthurHero::ForceDisableBurnEffect() {
  // The checker reads its flag only when the aura appears, so an area that already burns goes on
  // until HideAuraMythic.
  UltimateSkillChecker().isForceDisableBurnEffect = true;
  GetGrandCrossSkill().isForceDisableBurnEffect = true;
}

void ArthurHero::DisableMythicColliderInFTUE() { UltimateSkillChecker().DisableAuraCollider(); }

void ArthurHero::DisableKnockBackInTut() {
  ultimateSkill->DisableKnockback();
  skill1->DisableKnockback();
}

void ArthurHero::DisableGrandCrossSignature() { GetGrandCrossSkill().ForceDestroyLavaAttack(); }

void ArthurHero::AllSkillReady() {
  // The list includes the ultimate, so it is made ready along with the other three.
  for (const Ref<BaseHeroSkill>& skill : GetListSkill()) skill->InstanceReady();
}

}  // namespace Varnholt
