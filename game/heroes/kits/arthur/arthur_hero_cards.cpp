/// What cards, the first battle's script and developers do to Arthur.
#include "engine/random/random.h"
#include "game/battle/hero_util_skill_action_panel.h"
#include "game/combat/attacks/attack_box.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/heroes/kits/arthur/arthur_hero_health_component.h"
#include "game/heroes/kits/arthur/arthur_ultimate_skill_checker.h"
#include "game/heroes/kits/arthur/grand_cross_skill.h"

namespace Varnholt {

// Of a signature that comes without a card.
constexpr float defaultKnockbackDistance = 3, defaultKnockbackTime = 0.5f;
constexpr float defaultExtraRadius = 2;

void ArthurHero::Learn(BaseHeroSkill& skill) {
  ShowAppearVFX();
  skill.Unlock();
  SetPrioritySkill(skill);
}

// ---- power strike

void ArthurHero::UnlockPowerStrike() { Learn(*skill1); }

void ArthurHero::UnlockPowerStrike2(float knockbackDistance, float time) {
  skill1->AddKnockbackEffect(knockbackDistance, time);
  Learn(*skill1);
}

void ArthurHero::UnlockPowerStrike3(float parameter, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill1, parameter, additionalCardType);
}

void ArthurHero::UnlockPowerStrikeMythic(float additionalCooldown, float customMythicDmgRate) {
  skill1->UnlockMythic(additionalCooldown, customMythicDmgRate);
  SetPrioritySkill(*skill1);
}

// ---- wing slash

void ArthurHero::UnlockWingSlash() { Learn(*skill2); }

void ArthurHero::UnlockWingSlash2(float extraRadius) {
  skill2->AddExtraRadius(extraRadius);
  Learn(*skill2);
}

void ArthurHero::UnlockWingSlash3(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill2, rate, additionalCardType);
}

void ArthurHero::UnlockWingSlashMythic(float additionalCooldown, float customMythicDmgRate) {
  skill2->UnlockMythic(additionalCooldown, customMythicDmgRate);
  SetPrioritySkill(*skill2);
}

// ---- grand cross

void ArthurHero::UnlockGrandCross() { Learn(*skill3); }

void ArthurHero::UnlockGrandCrossSignature(float rateDmg, float seconds) {
  GetGrandCrossSkill().UnlockSignature(rateDmg, seconds);
  Learn(*skill3);
}

void ArthurHero::UnlockGrandCrossAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill3, rate, additionalCardType);
}

void ArthurHero::UnlockGrandCrossMythic(float additionalCooldown, float customMythicDmgRate, float customMythicScale) {
  skill3->UnlockMythic(additionalCooldown, customMythicDmgRate);
  GetGrandCrossSkill().SetCustomScale(customMythicScale);
  SetPrioritySkill(*skill3);
}

// ---- justice sword

void ArthurHero::UnlockJusticeSword() {
  ultimateSkill->Unlock();
  SetPrioritySkill(*ultimateSkill);
  HeroUtilSkillActionPanel::UnlockUltimate(id);
  ShowUnlockUltimateVFX();
}

void ArthurHero::UnlockUltimateLv4() {
  UltimateSkillChecker().isUnlockLv4 = true;
  SetPrioritySkill(*ultimateSkill);
}

void ArthurHero::UnlockUltimateMythic(float additionalCooldown) {
  ultimateSkill->UnlockMythic(additionalCooldown, 1);
  SetPrioritySkill(*ultimateSkill);
}

void ArthurHero::UnlockJusticeSwordSignature(float extraHP, float reflectRate) {
  ultimateSkill->hasUnlockSignature = true;
  heathHero->AddExtraHealth(extraHP);
  heathHero->AddReflectRate(reflectRate);
  ultimateSkill->isActive ? ShowAppearVFX() : Learn(*ultimateSkill);
}

void ArthurHero::UpgradeSignatureAttack(float amount) {
  for (Node* grows : {signatureAttackVFX.Get(), attackBoxs[1]->node})
    grows->SetLocalScale(grows->LocalScale() + amount);
}

// ---- without cards

void ArthurHero::UnlockUltimate() {
  ultimateSkill->Unlock();
  BaseHeroController::UnlockUltimate();
  ultimateSkill->ResetCooldown();
}

void ArthurHero::UnlockSignatureDefaultSkill() {
  Skills candidates = {skill2, skill1};
  std::erase_if(candidates, [](const Ref<BaseHeroSkill>& skill) { return skill->hasUnlockSignature; });
  if (candidates.empty()) return;
  if (candidates[size_t(engineRandom.Below(int(candidates.size())))] == skill1)
    UnlockPowerStrike2(defaultKnockbackDistance, defaultKnockbackTime);
  else
    UnlockWingSlash2(defaultExtraRadius);
}

void ArthurHero::UnlockEpicSkill() { skill3->Unlock(); }

void ArthurHero::UnlockDefaultSkillToTestBoss() {
  UnlockWingSlash();
  UnlockPowerStrike();
}

void ArthurHero::UsePowerStrike() { skill1->UseSkill(); }
void ArthurHero::UseWingSlash() { skill2->UseSkill(); }
void ArthurHero::UseGrandCross() { skill3->UseSkill(); }
void ArthurHero::ManualUseUltiamte() { ultimateSkill->UseSkill(); }

// ---- the first battle

void ArthurHero::ForceDisableBurnEffect() {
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
  for (const Ref<BaseHeroSkill>& skill : GetListSkill()) skill->InstanceReady();
}

}  // namespace Varnholt
