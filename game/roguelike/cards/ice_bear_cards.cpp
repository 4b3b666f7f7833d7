/*
 * Passes the numbers of the ice bear's cards to his controller and words them for the player. Some
 * classes serve two levels of a skill: a mythic flag in the data then picks the kit call, the
 * text, or whether the earlier cards are applied too. Factors are handed over as they are and
 * become gains or losses only in the texts.
 */
#include "game/roguelike/cards/ice_bear_cards.h"

#include "game/core/texts/localization_manager.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"

namespace Varnholt {

// The meteor's text reads this constant and not bonusWidth or bonusLength, so it promises 50
// percent whatever those two hold.
constexpr float meteorGain = 0.5f;  // of the signature's size

void GlacierAttackSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<IceBearHeroController>(hero).UnlockSignatureAttack(rate, radius, duration, vfxScale);
}
std::string GlacierAttackSignatureCard::GetDescription() const {
  // A `vfxScale` other than 1 marks the card as one about size; its text then leaves the chance
  // out, though Apply still passes `rate`.
  if (vfxScale != 1) return Localized("CARD_FREEZE_SIZE", {Percent(buffScaleInDescription)});
  return Localized("CARD_FREEZE_CHANCE", {Percent(rate)});
}

// ---- ice force

void IceForceCard::Apply(BaseHeroController& hero, bool) { As<IceBearHeroController>(hero).UnlockIceForce(); }

void IceForceSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<IceBearHeroController>(hero).UnlockIceForceSignature(speedMultiplier, buffMultiplier, radiusAura);
  if (isMythicCard) ApplyAllPreviousCard(hero);
}
std::string IceForceSignatureCard::GetDescription() const {
  // The first number is a slowdown, so a multiplier of 0.7 reads as 30 percent. The second is a
  // share already and goes in unchanged.
  return Localized(cardDescription, {Percent(1 - speedMultiplier), Percent(buffMultiplier)});
}

void IceForceAddCard::Apply(BaseHeroController& hero, bool) {
  As<IceBearHeroController>(hero).ApplyIceForceAdd(rate, additionalCardType);
}

// ---- ice burst

void IceBurstCard::Apply(BaseHeroController& hero, bool) { As<IceBearHeroController>(hero).UnlockIceBurst(); }

void IceBurstSignatureCard::Apply(BaseHeroController& hero, bool) {
  auto& bear = As<IceBearHeroController>(hero);
  // The plain level ends here, so the cooldown and damage numbers count only for the mythic one.
  // That level in turn doesn't use radiusMultiplier.
  if (!isMythicLevel) return bear.UnlockIceBurstSignature(radiusMultiplier);
  bear.UnlockIceBurstMythic(additionalMythicCooldown, customMythicDmgRate);
  ApplyAllPreviousCard(hero);
}
std::string IceBurstSignatureCard::GetDescription() const {
  if (isMythicLevel) return Localized("CARD_ICE_BURST_TWICE");
  return Localized("CARD_SKILL_SIZE", {Percent(radiusMultiplier - 1)});
}

void IceBurstAddCard::Apply(BaseHeroController& hero, bool) {
  As<IceBearHeroController>(hero).ApplyIceBurstAdd(rate, additionalCardType);
}

void IceAgeCard::Apply(BaseHeroController& hero, bool) {
  As<IceBearHeroController>(hero).ActivateIceAge(cooldown, duration);
}

// ---- ice meteor

void IceMeteorCard::Apply(BaseHeroController& hero, bool) { As<IceBearHeroController>(hero).UnlockIceMeteor(); }

void IceMeteorSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<IceBearHeroController>(hero).UnlockIceMeteorSignature(bonusWidth, bonusLength);
}
std::string IceMeteorSignatureCard::GetDescription() const {
  return Localized("CARD_SKILL_SIZE", {Percent(meteorGain)});
}

void IceMeteorAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<IceBearHeroController>(hero).UnlockIceMeteorAdditional(rate, additionalCardType);
}

void IceMeteorMythicCard::Apply(BaseHeroController& hero, bool) {
  As<IceBearHeroController>(hero).UnlockIceMeteorMythic(additionalMythicCooldown, customMythicDmgRate);
  ApplyAllPreviousCard(hero);
}

// ---- ice missiles

void IceMissilesCard::Apply(BaseHeroController& hero, bool) { As<IceBearHeroController>(hero).UnlockIceMissiles(); }

void IceMissilesSignatureCard::Apply(BaseHeroController& hero, bool) {
  // Both levels make the same call and the kit gets the flag, unlike the ice burst, where the card
  // itself chooses the operation.
  As<IceBearHeroController>(hero).UnlockIceMissilesSignature(pileScale, isMythicLevel, additionalMythicCooldown,
                                                             customMythicDmgRate);
}
std::string IceMissilesSignatureCard::GetDescription() const {
  // Only the x side speaks for the size: an x of 1.4 reads as 40 percent, so y and z can differ
  // from it without the player reading so.
  return isMythicLevel ? Localized(cardDescription) : Localized("CARD_SKILL_SIZE", {Percent(pileScale.x - 1)});
}

}  // namespace Varnholt
