/// What cards and developers do to Ariel.
#include "game/heroes/classes/mage_support.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"
#include "game/heroes/kits/ariel/wings_of_flame_skill.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

// Of a signature that comes without a card.
constexpr float defaultAreaTime = 5, defaultAreaInterval = 1, defaultAreaRate = 1, defaultAreaRange = 1.5f;
// Passed to the ray as the factor on its duration.
constexpr float defaultRayTimeRate = 0.25f;
constexpr float debugBeamCooldown = 10;

// The three figures are only stored here. Shoot hands them to each later shot that is able to
// split.
void ArielHeroController::UnlockNormalAttackExtend(float rateDmg, int countSpawn, float angle) {
  UnlockSignatureAttack();
  rateDmgSpawmMoreTime = rateDmg;
  countSpawnMore = countSpawn;
  angleSpawnMore = angle;
}

// Needs the support that OnStart looks up, so it can't run before the hero has started.
void ArielHeroController::SetMageData(float atk, float radius) {
  ShowAppearVFX();
  mageSupport->SetMageData(atk, radius);
  // Her bursts strike the same layers as her ultimate. Without this the support would keep the
  // mask it had, whatever radius the card gives.
  mageSupport->SetLayerAttack(ultimateSkill->LayerAttack());
}

// ---- fire ball

void ArielHeroController::UnlockFireBall() { LearnSkill(*skill1); }

// Adds the burning ground, makes the skill ready and gives it priority. Unlike the signature cards
// of her other skills, it doesn't go through LearnSkill.
void ArielHeroController::UnlockFireBall2(float timeAttack, float timeInterval, float rate, float range) {
  ShowAppearVFX();
  skill1->AddAreaAttack(timeAttack, timeInterval, rate, range);
  skill1->InstanceReady();
  SetPrioritySkill(*skill1);
}

void ArielHeroController::UnlockFireBallAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill1, rate, additionalCardType);
}

void ArielHeroController::ActiveFireBallMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill1, additionalCooldown, customMythicDmgRate);
}

// ---- scorching ray

void ArielHeroController::UnlockScorchingRay() { LearnSkill(*skill2); }

// The longer duration is set before the ray is learned, so the skill already has it when
// LearnSkill runs.
void ArielHeroController::UnlockScorchingRay2(float valRate) {
  skill2->AddDuration(valRate);
  LearnSkill(*skill2);
}

// Unlocks the ray itself before raising it to mythic, so this card doesn't rely on an earlier ray
// card. ActiveScorchingRayMythic goes straight to the second step.
void ArielHeroController::UnlockScorchingRayMythic(float additionalCooldown, float customMythicDmgRate) {
  skill2->Unlock();
  LearnMythic(*skill2, additionalCooldown, customMythicDmgRate);
}

void ArielHeroController::UnlockScorchingRayAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill2, rate, additionalCardType);
}

void ArielHeroController::ActiveScorchingRayMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill2, additionalCooldown, customMythicDmgRate);
}

// Only the cooldown and the seconds shape the frenzy.
void ArielHeroController::ActiveUnlimitedBeamCard(float cooldown, float seconds, float, float) {
  ActiveCrazyMode(*skill2, cooldown, seconds);
}

// Takes the same path as the card, with a cooldown of 10 and the duration from the scene, 5 unless
// it is changed there.
void ArielHeroController::ActiveUnlimitedBeamForDebug() { ActiveCrazyMode(*skill2, debugBeamCooldown, testDuration); }

// ---- wings of flame

void ArielHeroController::UnlockWingsOfFlame() { LearnSkill(*skill3); }

void ArielHeroController::UnlockWingsOfFlameSignature(float scale) {
  // The cast is to a reference, so another skill in this place throws std::bad_cast instead of
  // being passed over. The scale is set before learning, as with the ray.
  dynamic_cast<WingsOfFlameSkill&>(*skill3).SetScale(scale);
  LearnSkill(*skill3);
}

void ArielHeroController::UnlockWingsOfFlameAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill3, rate, additionalCardType);
}

void ArielHeroController::ActiveWingsOfFlameMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill3, additionalCooldown, customMythicDmgRate);
}

// ---- holy flame

void ArielHeroController::UnlockHolyFlame() { LearnUltimate(); }

// Gives the ultimate its attacker first and then learns it through LearnSkill, while the plain
// card uses LearnUltimate.
void ArielHeroController::UnlockHolyFlame2(float speed, float time, float range, float rateDmg) {
  ultimateSkill->AddAttacker(speed, time, range, rateDmg);
  LearnSkill(*ultimateSkill);
}

void ArielHeroController::ActiveHolyFlameMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*ultimateSkill, additionalCooldown, customMythicDmgRate);
}

// ---- without cards

void ArielHeroController::UnlockSignatureDefaultSkill() {
  // Only fire ball and ray are candidates. If neither is returned, both conditions below fail and
  // nothing is unlocked.
  const Ref<BaseHeroSkill> chosen = AnyWithoutSignature({skill1, skill2});
  // Stands for a card with 5 of time, an interval of 1, a rate of 1 and a range of 1.5 tiles.
  if (chosen == skill1) UnlockFireBall2(defaultAreaTime, defaultAreaInterval, defaultAreaRate, defaultAreaRange);
  if (chosen == skill2) UnlockScorchingRay2(defaultRayTimeRate);
}

// Bare unlocking, without the further steps of LearnSkill that the card takes.
void ArielHeroController::UnlockEpicSkill() { skill3->Unlock(); }

void ArielHeroController::UnlockDefaultSkillToTestBoss() {
  skill1->Unlock();
  skill2->Unlock();
}

// Calls the skill directly, with no check of its cooldown here.
void ArielHeroController::UseWingFlame() { skill3->UseSkill(); }
void ArielHeroController::UseUltiamte() { ultimateSkill->UseSkill(); }

}  // namespace Varnholt
