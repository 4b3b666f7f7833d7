/// What cards and developers do to the gun master.
#include "game/combat/character/character_visual.h"
#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"
#include "game/heroes/kits/gun_master/gun_master_skill1.h"
#include "game/heroes/kits/gun_master/gun_master_skill2.h"
#include "game/heroes/kits/gun_master/guns_master_attack_logic.h"
#include "game/heroes/kits/gun_master/wild_fire_skill.h"

namespace Varnholt {

// Of a signature that comes without a card.
constexpr int defaultBonusNumBullet = 3;
// Goes to the skill exactly as a card's value would.
constexpr float defaultBonusRange = 1.5f;

// A cast to a reference throws if another kind of skill sits in the slot, and never gives null.
// This and the two accessors below therefore fix which skill belongs in `skill1`, `skill2` and
// `skill3`.
GunMasterSkill1& GunMasterHeroController::ShotgunBarrage() const { return dynamic_cast<GunMasterSkill1&>(*skill1); }

GunMasterSkill2& GunMasterHeroController::PiercingShot() const { return dynamic_cast<GunMasterSkill2&>(*skill2); }

WildFireSkill& GunMasterHeroController::GetWildFireSkill() const { return dynamic_cast<WildFireSkill&>(*skill3); }

// The call without arguments goes to another overload, so this does not call itself. `rateDmg` is
// used by ProcessLogicNormalAttack for each shot after the first of an upgraded attack; the first
// keeps a rate of 1.
void GunMasterHeroController::UnlockSignatureAttack(float rateDmg, int level) {
  UnlockSignatureAttack();
  GetGunsMasterAttackLogic().UnlockSignatureAttackEpic(level);
  extraAttackRateDmg = rateDmg;
  characterVisual->SetBool("IsUpgraded", true);
}

// ---- shotgun barrage

void GunMasterHeroController::UnlockShotgunBarrage() { LearnSkill(*skill1); }

// The only mythic card here that goes through LearnMythic; the other three take
// LearnMythicQuietly.
void GunMasterHeroController::UnlockShotgunBarrageMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill1, additionalCooldown, customMythicDmgRate);
}

void GunMasterHeroController::UnlockShotgunBarrageSignature(int bonusNumBullet) {
  // The bonus is set before the skill is learned, so it already holds for whatever learning sets
  // off. As the skill is learned here too, the signature does not need UnlockShotgunBarrage to
  // come first.
  ShotgunBarrage().SetBonusNumBullet(bonusNumBullet);
  LearnSkill(*skill1);
}

void GunMasterHeroController::UnlockShotgunBarrageAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill1, rate, additionalCardType);
}

void GunMasterHeroController::ActivateMiniGun(float, float duration) { ActiveCrazyMode(*skill1, duration); }

// ---- piercing shot

void GunMasterHeroController::UnlockPiercingShot() { LearnSkill(*skill2); }

void GunMasterHeroController::UnlockPiercingShotSignature(float bonusRange) {
  // The bonus goes through the base skill, so no cast to the concrete type is needed, unlike the
  // scale of the mythic card.
  skill2->AddBonusProjectileRange(bonusRange);
  LearnSkill(*skill2);
}

void GunMasterHeroController::UnlockPiercingShotAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill2, rate, additionalCardType);
}

void GunMasterHeroController::UnlockPiercingShotMythic(float scale, float additionalCooldown,
                                                       float customMythicDmgRate) {
  // The scale is in place before the skill becomes mythic and gets priority, so the first mythic
  // use already has it.
  PiercingShot().SetScale(scale);
  LearnMythicQuietly(*skill2, additionalCooldown, customMythicDmgRate);
}

void GunMasterHeroController::ActivatePiercingAll(float, float duration) {
  // Both calls get the same number: a card of 5 s gives 5 s of free use and 5 s of crazy mode. The
  // skill has its time before the mode starts.
  PiercingShot().timeFreeUse = duration;
  ActiveCrazyMode(*skill2, duration);
}

// ---- wild fire

void GunMasterHeroController::UnlockWildFire() { LearnSkill(*skill3); }

void GunMasterHeroController::UnlockWildFireSignature(int bonusMinTarget, int bonusMaxTarget) {
  // As with the other signatures, the bonuses come first and the learning second.
  GetWildFireSkill().UnlockSignature(bonusMinTarget, bonusMaxTarget);
  LearnSkill(*skill3);
}

void GunMasterHeroController::UnlockWildFireAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill3, rate, additionalCardType);
}

void GunMasterHeroController::UnlockWildFireMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythicQuietly(*skill3, additionalCooldown, customMythicDmgRate);
}

// ---- it's show time

void GunMasterHeroController::UnlockItsShowTime() { LearnUltimate(); }

void GunMasterHeroController::UnlockItsShowTimeMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythicQuietly(*ultimateSkill, additionalCooldown, customMythicDmgRate);
}

void GunMasterHeroController::UnlockItsShowTimeSignature(int bonusNumBomb) {
  // The bombs are counted as spawned units of the ultimate, so the base skill can take them. The
  // next line learns it through LearnSkill, while the plain card uses LearnUltimate.
  ultimateSkill->AddNumSpawnUnit(bonusNumBomb);
  LearnSkill(*ultimateSkill);
}

/// Without the effect that tells of a card: the first use shows what has changed.
void GunMasterHeroController::LearnMythicQuietly(BaseHeroSkill& skill, float additionalCooldown,
                                                 float customMythicDmgRate) {
  skill.UnlockMythic(additionalCooldown, customMythicDmgRate);
  // Priority comes after the unlock, so that the skill put first is already mythic when its turn
  // comes.
  SetPrioritySkill(skill);
}

// ---- without a card

void GunMasterHeroController::UnlockUltimate() {
  BaseHeroController::UnlockUltimate();
  // Done after the base unlock, so whatever cooldown that leaves behind is replaced.
  ultimateSkill->ResetCooldown();
}

void GunMasterHeroController::UnlockSignatureDefaultSkill() {
  // Only the first two skills are candidates; wild fire and the ultimate never get their signature
  // this way. If the result is neither of the two, nothing is unlocked.
  const Ref<BaseHeroSkill> chosen = AnyWithoutSignature({skill1, skill2});
  if (chosen == skill1) UnlockShotgunBarrageSignature(defaultBonusNumBullet);
  if (chosen == skill2) UnlockPiercingShotSignature(defaultBonusRange);
}

// The epic skill is wild fire, which sits in the third slot.
void GunMasterHeroController::UnlockEpicSkill() { UnlockSkill3(); }

// Gives the plain forms of shotgun barrage and piercing shot; the third skill and the ultimate
// stay as they are.
void GunMasterHeroController::UnlockDefaultSkillToTestBoss() {
  UnlockSkill1();
  UnlockSkill2();
}

// Uses the skill directly, without asking CanUseSkill, so neither cooldown nor chance is tested
// here. The same goes for the ultimate below; OnFrame ties them to F1 and U.
void GunMasterHeroController::UseWildFireSkill() { skill3->UseSkill(); }

void GunMasterHeroController::ManualUseUltimate() { ultimateSkill->UseSkill(); }

}  // namespace Varnholt
