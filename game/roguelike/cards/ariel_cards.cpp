/*
 * Passes the numbers set on Ariel's cards to her controller, which carries out the effects; the
 * cards themselves keep no state of the battle. Each Apply expects the hero to be an
 * ArielHeroController and ignores its second argument. Where a description shows a number, it
 * comes from a field that Apply also hands over, so text and effect change together.
 */
#include "game/roguelike/cards/ariel_cards.h"

#include "game/core/texts/localization_manager.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"

namespace Varnholt {

void ArielNormalAttackExtendCard::Apply(BaseHeroController& hero, bool) {
  // The values are told apart by position alone, so their order has to match the controller's.
  As<ArielHeroController>(hero).UnlockNormalAttackExtend(rateDmgSpawnMore, countSpawnMore, angleSpawn);
}
std::string ArielNormalAttackExtendCard::GetDescription() const { return Localized(cardDescription, {countSpawnMore}); }

// ---- fire ball

void FireBallBasicCard::Apply(BaseHeroController& hero, bool) { As<ArielHeroController>(hero).UnlockFireBall(); }

void FireBall2Card::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).UnlockFireBall2(timeAreaAttack, timeAreaAttackInterval, rateDmgAreaAttack,
                                                rangeAreaAttack);
}
// Of the four values only the duration is put into the text.
std::string FireBall2Card::GetDescription() const { return Localized(cardDescription, {timeAreaAttack}); }

void FireBallAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).UnlockFireBallAdditional(rate, additionalCardType);
}

void FireBallMythicCard::Apply(BaseHeroController& hero, bool) {
  // The earlier cards are applied first, so the mythic upgrade comes on top of them.
  ApplyAllPreviousCard(hero);
  As<ArielHeroController>(hero).ActiveFireBallMythic(additionalMythicCooldown, customMythicDmgRate);
}

void FireAllCard::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).ActiveFireAll(cooldown, duration);
}

// ---- scorching ray

void ScorchingRayBasicCard::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).UnlockScorchingRay();
}

void ScorchingRay2Card::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).UnlockScorchingRay2(valRate);
}
std::string ScorchingRay2Card::GetDescription() const {
  // Turns the rate into a gain: a valRate of 0.8 gives 1 / 0.8 - 1 = 0.25, a quarter more. valRate
  // must not be zero, and 1 means no gain.
  return Localized("CARD_SKILL_DAMAGE", {Percent(1 / valRate - 1)});
}

void ScorchingRay3Card::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).UnlockScorchingRayAdditional(rate, additionalCardType);
}

void ScorchingRayMythic::Apply(BaseHeroController& hero, bool) {
  ApplyAllPreviousCard(hero);
  As<ArielHeroController>(hero).ActiveScorchingRayMythic(additionalMythicCooldown, customMythicDmgRate);
}

void UnlimitedBeamCard::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).ActiveUnlimitedBeamCard(cooldown, duration, rateDmg, rotateSpeed);
}

// ---- wings of flame

void WingsOfFlameCard::Apply(BaseHeroController& hero, bool) { As<ArielHeroController>(hero).UnlockWingsOfFlame(); }

void WingsOfFlameSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).UnlockWingsOfFlameSignature(scale);
}
// Here the field is itself the share that is shown: a scale of 0.3 goes to Percent as 0.3, without
// the conversion that ScorchingRay2Card needs.
std::string WingsOfFlameSignatureCard::GetDescription() const { return Localized("CARD_SKILL_SIZE", {Percent(scale)}); }

void WingsOfFlameAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).UnlockWingsOfFlameAdditional(rate, additionalCardType);
}

void WingOfFlameMythic::Apply(BaseHeroController& hero, bool) {
  // Same order as for the fire ball: earlier cards, then the mythic step.
  ApplyAllPreviousCard(hero);
  As<ArielHeroController>(hero).ActiveWingsOfFlameMythic(additionalMythicCooldown, customMythicDmgRate);
}

// ---- holy flame

void HolyFlameBasicCard::Apply(BaseHeroController& hero, bool) { As<ArielHeroController>(hero).UnlockHolyFlame(); }

void HolyFlame2Card::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).UnlockHolyFlame2(asp, time, range, rateDmg);
}
// Only time is put into the text; the other three values reach the controller unseen by the
// player.
std::string HolyFlame2Card::GetDescription() const { return Localized(cardDescription, {time}); }

void HolyFlameMythicCard::Apply(BaseHeroController& hero, bool) {
  As<ArielHeroController>(hero).ActiveHolyFlameMythic(additionalMythicCooldown, customMythicDmgRate);
}

}  // namespace Varnholt
