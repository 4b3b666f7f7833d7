/*
 * Carries the numbers of Lunar's cards into the hero's controller and words them for the player.
 * The normal attack's card and DeadEyeCard test the type of the hero first; the others cast with
 * As. A card that calls ApplyAllPreviousCard does so before its own operation, so its own values
 * reach the kit last. Shares go through Percent in the texts, while counts and times are shown as
 * they stand.
 */
#include "game/roguelike/cards/lunar_cards.h"

#include "game/core/texts/localization_manager.h"
#include "game/heroes/kits/lunar/lunar_hero_controller.h"

namespace Varnholt {

void LunarAttackSignatureCard::Apply(BaseHeroController& hero, bool) {
  // A pointer cast gives null for a hero of another kind, so the card then does nothing. A
  // dynamic_cast to a reference would throw instead.
  if (auto* lunar = dynamic_cast<LunarHeroController*>(&hero))
    lunar->UnlockSignatureAttack(spreadAmount, spreadAngle, rateDmg);
}
std::string LunarAttackSignatureCard::GetDescription() const { return Localized(cardDescription, {spreadAmount}); }

// ---- avenger shot

void AvengerShotCard::Apply(BaseHeroController& hero, bool) { As<LunarHeroController>(hero).UnlockAvengerShot(); }

void AvengerShotSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<LunarHeroController>(hero).UnlockAvengerShotSignature();
}
// The share is fixed at 1, a gain of 100 percent or twice the size. The card holds no size and
// Apply passes none, so this text has to be kept in step with the kit by hand.
std::string AvengerShotSignatureCard::GetDescription() const { return Localized("CARD_SKILL_SIZE", {Percent(1)}); }

void AvengerShotAddCard::Apply(BaseHeroController& hero, bool) {
  As<LunarHeroController>(hero).ApplyAvengerShotAdd(rate, additionalCardType);
}

void AvengerShotMythicCard::Apply(BaseHeroController& hero, bool) {
  // The earlier cards must come first: run after the mythic unlock, they could overwrite what it
  // has set.
  ApplyAllPreviousCard(hero);
  As<LunarHeroController>(hero).UnlockAvengerShotMythic(num, radius, rateDmg, additionalCooldown);
}
std::string AvengerShotMythicCard::GetDescription() const { return Localized(cardDescription, {num}); }

// ---- dead eye

void DeadEyeCard::Apply(BaseHeroController& hero, bool) {
  if (auto* lunar = dynamic_cast<LunarHeroController*>(&hero)) lunar->UnlockDeadEye();
}

void DeadEyeSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<LunarHeroController>(hero).UnlockDeadEyeSignature(critIncrement, maxCritDmg);
}
std::string DeadEyeSignatureCard::GetDescription() const {
  // Both fields are shares: 0.05 and 0.5 read as 5 and 50 percent.
  return Localized(cardDescription, {Percent(critIncrement), Percent(maxCritDmg)});
}

void DeadEyeCritRateAddCard::Apply(BaseHeroController& hero, bool) {
  As<LunarHeroController>(hero).ApplyDeadEyeCritRateAdd(critRateIncrease);
}
std::string DeadEyeCritRateAddCard::GetDescription() const {
  return Localized(cardDescription, {Percent(critRateIncrease)});
}

void DeadEyeMaxCritRateCard::Apply(BaseHeroController& hero, bool) {
  As<LunarHeroController>(hero).ApplyDeadEyeMaxCritRate(maxCritRateIncrease);
}
std::string DeadEyeMaxCritRateCard::GetDescription() const {
  return Localized(cardDescription, {Percent(maxCritRateIncrease)});
}

void DeadEyeMaxCritDmgCard::Apply(BaseHeroController& hero, bool) {
  // This card brings in the earlier ones of its line as the mythic cards of other skills do,
  // though its name doesn't say so.
  ApplyAllPreviousCard(hero);
  As<LunarHeroController>(hero).ApplyDeadEyeMaxCritDmg(maxCritDmgIncrease);
}
std::string DeadEyeMaxCritDmgCard::GetDescription() const {
  return Localized(cardDescription, {Percent(maxCritDmgIncrease)});
}

// ---- ricochet arrow

void RicochetArrowCard::Apply(BaseHeroController& hero, bool) {
  // Unlike the first cards of the other skills here, this one passes a damage rate, so its data
  // needs a value before the skill opens.
  As<LunarHeroController>(hero).UnlockRicochetArrow(rateDmg);
}

void RicochetArrowSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<LunarHeroController>(hero).UnlockRicochetArrowSignature(rateDmg, radius, knockBackDistance, knockBackDuration);
}

void RicochetArrowAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<LunarHeroController>(hero).UnlockRicochetArrowAdditional(rate, additionalCardType);
}

void RicochetArrowMythicCard::Apply(BaseHeroController& hero, bool) {
  ApplyAllPreviousCard(hero);
  As<LunarHeroController>(hero).ApplyRicochetArrowMythic(num, rateDmg);
}
std::string RicochetArrowMythicCard::GetDescription() const { return Localized(cardDescription, {num}); }

// ---- rain of arrows

void RainOfArrowCard::Apply(BaseHeroController& hero, bool) { As<LunarHeroController>(hero).UnlockRainOfArrow(); }

void RainOfArrowSignatureCard::Apply(BaseHeroController& hero, bool) {
  // These four go by position. The text tells only puddleTime, so the delay, the interval and the
  // damage can be tuned without touching it.
  As<LunarHeroController>(hero).UnlockRainOfArrowSignature(puddleSpawnDelay, puddleTime, puddleInterval,
                                                           puddleDmgMultiplier);
}
std::string RainOfArrowSignatureCard::GetDescription() const { return Localized(cardDescription, {puddleTime}); }

void RainOfArrowMythicCard::Apply(BaseHeroController& hero, bool) {
  As<LunarHeroController>(hero).UnlockRainOfArrowMythic(durationIncrease);
}
// The increase is shown as a plain amount, not as a percentage, so a factor stored here would read
// wrongly.
std::string RainOfArrowMythicCard::GetDescription() const { return Localized(cardDescription, {durationIncrease}); }

}  // namespace Varnholt
