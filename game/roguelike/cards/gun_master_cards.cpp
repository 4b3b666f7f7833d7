/*
 * Turns a card that the gun master takes into calls on his controller, handing over the numbers
 * that the card holds. The first card of a line opens its skill; later ones change it or start a
 * frenzy. The isShowEff flag is ignored throughout. GetDescription formats the same fields for the
 * player, often turning a factor into a gain, so a field must keep one meaning in both methods.
 */
#include "game/roguelike/cards/gun_master_cards.h"

#include "game/core/texts/localization_manager.h"
#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"

namespace Varnholt {

void GunMasterSignatureAttackCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockSignatureAttack(rateDmg, level);
}
std::string GunMasterSignatureAttackCard::GetDescription() const {
  // `level` leaves out the first bullet, so the text adds it back: level 2 reads as 3.
  return Localized(cardDescription, {level + 1, Percent(rateDmg)});
}

// ---- shotgun barrage

void ShotgunBarrageCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockShotgunBarrage();
}

void ShotgunBarrageSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockShotgunBarrageSignature(bonusNumBullet);
}
std::string ShotgunBarrageSignatureCard::GetDescription() const { return Localized(cardDescription, {bonusNumBullet}); }

void ShotgunBarrageAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockShotgunBarrageAdditional(rate, additionalCardType);
}

void ShotgunBarrageCardMythic::Apply(BaseHeroController& hero, bool) {
  // The mythic unlock reaches the kit before ApplyAllPreviousCard runs, so the earlier cards are
  // applied to a kit that already has it.
  As<GunMasterHeroController>(hero).UnlockShotgunBarrageMythic(additionalMythicCooldown, customMythicDmgRate);
  ApplyAllPreviousCard(hero);
}

void MiniGunCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).ActivateMiniGun(cooldown, duration);
}

// ---- piercing shot

void PiercingShotCard::Apply(BaseHeroController& hero, bool) { As<GunMasterHeroController>(hero).UnlockPiercingShot(); }

void PiercingShotSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockPiercingShotSignature(bonusProjectileRange);
}
std::string PiercingShotSignatureCard::GetDescription() const {
  // The field is a factor but the text promises a gain: 1.25 leaves 0.25, a quarter more range.
  return Localized("CARD_PROJECTILE_RANGE", {Percent(bonusProjectileRange - 1)});
}

void PiercingShotAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockPiercingShotAdditional(rate, additionalCardType);
}

void PiercingShotMythicCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockPiercingShotMythic(scale, additionalMythicCooldown, customMythicDmgRate);
  ApplyAllPreviousCard(hero);
}
std::string PiercingShotMythicCard::GetDescription() const {
  // Again 1 is taken off: a scale of 1.5 reads as a gain of 50 percent.
  return Localized("CARD_SKILL_SIZE", {Percent(scale - 1)});
}

void PiercingAllCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).ActivatePiercingAll(cooldown, duration);
}

// ---- wild fire

void WildFireCard::Apply(BaseHeroController& hero, bool) { As<GunMasterHeroController>(hero).UnlockWildFire(); }

void WildFireSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockWildFireSignature(bonusMinTarget, bonusMaxTarget);
}
std::string WildFireSignatureCard::GetDescription() const {
  return Localized(cardDescription, {bonusMinTarget, bonusMaxTarget});
}

void WildFireAdditionalCard::Apply(BaseHeroController& hero, bool) {
  auto& gunMaster = As<GunMasterHeroController>(hero);
  // One operation runs twice, with a rate and a type of its own each time. If the data names the
  // same type twice, both rates go to the same number.
  gunMaster.UnlockWildFireAdditional(rate, additionalCardType);
  gunMaster.UnlockWildFireAdditional(rateVal2, additionalCardTypeVal2);
}

void WildFireAdditionalCardMythic::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockWildFireMythic(additionalMythicCooldown, customMythicDmgRate);
  ApplyAllPreviousCard(hero);
}

// ---- it's show time

void ItsShowTimeCard::Apply(BaseHeroController& hero, bool) { As<GunMasterHeroController>(hero).UnlockItsShowTime(); }

void ItsShowTimeSignatureCard::Apply(BaseHeroController& hero, bool) {
  auto& gunMaster = As<GunMasterHeroController>(hero);
  // Opening the skill here lets the card work for a hero who hasn't taken ItsShowTimeCard. With
  // both cards taken the unlock runs twice, so that operation must bear repetition.
  gunMaster.UnlockItsShowTime();
  gunMaster.UnlockItsShowTimeSignature(bonusNumBomb);
}
std::string ItsShowTimeSignatureCard::GetDescription() const { return Localized("CARD_MORE_BOMBS", {bonusNumBomb}); }

void ItsShowTimeCardMythic::Apply(BaseHeroController& hero, bool) {
  As<GunMasterHeroController>(hero).UnlockItsShowTimeMythic(additionalMythicCooldown, customMythicDmgRate);
}

}  // namespace Varnholt
