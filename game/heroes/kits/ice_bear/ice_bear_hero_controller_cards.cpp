/// What cards and developers do to the ice bear.
#include "engine/random/random.h"
#include "game/heroes/classes/fighter_support.h"
#include "game/heroes/classes/mage_support.h"
#include "game/heroes/kits/ice_bear/ice_bear_attack_box.h"
#include "game/heroes/kits/ice_bear/ice_bear_attack_logic.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"
#include "game/heroes/kits/ice_bear/ice_burst.h"
#include "game/heroes/kits/ice_bear/ice_force_skill.h"
#include "game/heroes/kits/ice_bear/ice_meteor_skill.h"
#include "game/heroes/kits/ice_bear/ice_missiles.h"

namespace Varnholt {

// Of a signature that comes without a card.
constexpr float defaultBurstSize = 1.25f;
// As a factor on pace, 0.7 leaves a monster that would walk at 10 a pace of 7; the aura size of 1
// keeps the aura at its own scale.
constexpr float defaultSlow = 0.7f, defaultSkillGain = 1.2f, defaultAuraSize = 1;

// ---- ice force

void IceBearHeroController::UnlockIceForce() { LearnSkill(*skill1); }

// The multiplier goes to the skill's own upgrade, so the shares and the slow that the signature
// gathers here stay as they are.
void IceBearHeroController::ApplyIceForceAdd(float multiplier, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill1, multiplier, additionalCardType);
}

// For pace the smaller factor is the better one, hence min, while gain and size take max. Cards of
// 0.7 and then 0.8 leave the slow at 0.7. The fields start at 1, 0 and 0, so that a first card
// with a real slow or gain replaces them.
void IceBearHeroController::UnlockIceForceSignature(float spdMultiplier, float buffMultiplier, float radiusAura) {
  skill1->hasUnlockSignature = true;
  // SkillAttackFactor adds this share to 1 during ice force: a share of 0.3 turns 100 damage into
  // 130.
  skillAttackMultiplier = std::max(skillAttackMultiplier, buffMultiplier);
  iceForceSlow = std::min(iceForceSlow, spdMultiplier);
  iceForceRadius = std::max(iceForceRadius, radiusAura);
  // The skill gets the gathered values, not those of this card, or a weaker card would undo a
  // stronger one.
  GetIceForceSkill().SetSpeedMultiplier(iceForceSlow);
  GetIceForceSkill().SetRadiusAura(iceForceRadius);
  // From the start of a cast until the buff ends isActive is set, and then only the effect is
  // shown.
  skill1->isActive ? ShowAppearVFX() : LearnSkill(*skill1);
}

// ---- ice burst

void IceBearHeroController::UnlockIceBurst() { LearnSkill(*skill2); }

void IceBearHeroController::UnlockIceBurstSignature(float multiplier) {
  IceBurstSkill().EnlargeRadius(multiplier);
  LearnSkill(*skill2);
}

void IceBearHeroController::UnlockIceBurstMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill2, additionalCooldown, customMythicDmgRate);
}

void IceBearHeroController::ApplyIceBurstAdd(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill2, rate, additionalCardType);
}

// While the burst is free to use, IceBurst::Show takes the ice age clip and that clip's own delay.
void IceBearHeroController::ActivateIceAge(float cooldown, float duration) {
  ActiveCrazyMode(*skill2, cooldown, duration);
}

// ---- ice meteor

void IceBearHeroController::UnlockIceMeteor() { LearnSkill(*skill3); }

// The card's width and length have no effect: a signature meteor takes its size and its radius
// from the skill's own values.
void IceBearHeroController::UnlockIceMeteorSignature(float /*bonusWidth*/, float /*bonusLength*/) {
  GetIceMeteorSkill().UnlockSignature();
  LearnSkill(*skill3);
}

void IceBearHeroController::UnlockIceMeteorMythic(float additionalCooldown, float customMythicDmgRate) {
  LearnMythic(*skill3, additionalCooldown, customMythicDmgRate);
}

void IceBearHeroController::UnlockIceMeteorAdditional(float rate, AdditionalCardType additionalCardType) {
  UpgradeAdditionalSkill(*skill3, rate, additionalCardType);
}

// ---- ice missiles

void IceBearHeroController::UnlockIceMissiles() { LearnUltimate(); }

void IceBearHeroController::UnlockIceMissilesSignature(Vec3 pileScale, bool isMythicLevel, float additionalCooldown,
                                                       float customMythicDmgRate) {
  // Flag, scale and mythic values are set before the skill is learned, so that it is complete by
  // then.
  ultimateSkill->hasUnlockSignature = true;
  IceMissilesSkill().pileScale = pileScale;
  if (isMythicLevel) ultimateSkill->UnlockMythic(additionalCooldown, customMythicDmgRate);
  LearnSkill(*ultimateSkill);
}

// ---- his blows, and his classes

void IceBearHeroController::UnlockSignatureAttack(float rate, float radius, float duration, float vfxScale) {
  // SetData wants the duration before the radius, the other way round than this method. All are
  // floats, so a swap would compile unnoticed.
  GetIceBearAttackLogic().SetData(rate, duration, radius, vfxScale);
  UnlockSignatureAttack();
  attackBox->hasSignature = true;
}

// His magic aims at the same layers as his blows, so this has to run once characterAttackLogic has
// its mask.
void IceBearHeroController::SetMageData(float atk, float radius) {
  ShowAppearVFX();
  mageSupport->SetMageData(atk, radius);
  mageSupport->SetLayerAttack(characterAttackLogic->targetLayerMask);
}

void IceBearHeroController::SetFighterData(float percentHPLoss, float percentSpeedGain) {
  fighterSupport->SetFighterData(percentHPLoss, percentSpeedGain);
}

// ---- without cards

void IceBearHeroController::UnlockUltimate() {
  BaseHeroController::UnlockUltimate();
  // Without this the first ultimate wouldn't have to wait out its cooldown.
  ultimateSkill->ResetCooldown();
}

void IceBearHeroController::UnlockDefaultSkillToTestBoss() {
  skill2->Unlock();
  skill1->Unlock();
}

void IceBearHeroController::UnlockSignatureDefaultSkill() {
  // Each call grants just one of the two, with even odds. If the burst comes up again, its radius
  // grows once more.
  if (engineRandom.Chance(0.5f))
    UnlockIceBurstSignature(defaultBurstSize);
  else
    UnlockIceForceSignature(defaultSlow, defaultSkillGain, defaultAuraSize);
}

void IceBearHeroController::UnlockEpicSkill() { skill3->Unlock(); }

// These calls don't ask CanUseSkill. An ice force that still runs is ended and begun anew.
void IceBearHeroController::UseIceForce() { skill1->UseSkill(); }
void IceBearHeroController::UseIceBurst() { skill2->UseSkill(); }
void IceBearHeroController::UseIceMeteor() { skill3->UseSkill(); }

}  // namespace Varnholt
