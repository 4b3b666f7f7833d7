/*
 * Hands the blade dancer's cards to her controller: Apply casts the hero with As and passes the
 * card's numbers to the matching unlock call. Most numbers are fields of the card, while the
 * additional, mega and mythic cards also draw on those of their bases. The descriptions only read
 * fields, and the one for the mythic attack reads its condition card as well. The cards keep no
 * record of having been applied.
 */
#include "game/roguelike/cards/blade_dancer_cards.h"

#include "game/core/texts/localization_manager.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"

namespace Varnholt {

void BladeDancerAttackCard::Apply(BaseHeroController& hero, bool) { hero.UnlockSignatureAttack(); }

void BladeDancerSignatureAttackCard::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockAoeAttack(rateDmg);
}

void BladeDancerMythicAttackCard::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockMythicAttack(rateDmg);
}
/// Of both cuts together: the first stays as it is.
std::string BladeDancerMythicAttackCard::GetDescription() const {
  // Null when the condition card is of another type; the second cut then counts as new.
  const auto* before = dynamic_cast<const BladeDancerSignatureAttackCard*>(conditionCard.Get());
  // The first cut counts as 1. If the second goes from 0.5 to 1, the total goes from 1.5 to 2, and
  // 2 / 1.5 - 1 reads "33.33". With no earlier second cut, 2 / 1 - 1 reads "100".
  return Localized("CARD_SPLASH_DAMAGE", {Percent((1 + rateDmg) / (1 + (before ? before->rateDmg : 0)) - 1)});
}

// ---- boomerang blades

void BoomerangBladeCard::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockBoomerangBlade();
}

void BoomerangBladeSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockBoomerangBladeSignature(boomerangScale);
}
std::string BoomerangBladeSignatureCard::GetDescription() const {
  // A scale of 1.5 reads "50".
  return Localized("CARD_SKILL_SIZE", {Percent(boomerangScale - 1)});
}

void BoomerangBladeAdditionalCard::Apply(BaseHeroController& hero, bool) {
  // Both values are inherited from BaseAdditionalCard.
  As<BladeDancerController>(hero).UnlockBoomerangBladeAdditional(rate, additionalCardType);
}

void BoomerangBladeCardMythic::Apply(BaseHeroController& hero, bool) {
  // The mythic unlock comes first and the skipped cards of the line follow; moon step and chakram
  // keep the same order.
  As<BladeDancerController>(hero).UnlockBoomerangBladeMythic(additionalMythicCooldown, customMythicDmgRate);
  ApplyAllPreviousCard(hero);
}

void Boomerang100::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).ActivateBoomerang100(cooldown, duration);
}

// ---- moon step

void MoonStepCard::Apply(BaseHeroController& hero, bool) {
  // Passes the full values whatever upgradeType says; that field only picks the text.
  As<BladeDancerController>(hero).UnlockMoonStep(duration, evasionRate);
}
// A value outside the enum leaves the switch and gets the text for an unknown skill.
std::string MoonStepCard::GetDescription() const {
  // clang-format off
  switch (upgradeType) {
    using enum MoonStepUpgradeType;
    // evasionRate is a share and needs Percent: 0.2 reads "20".
    case BASE:     return Localized("CARD_MOON_STEP_BASE", {Percent(evasionRate), duration});
    case DURATION: return Localized("CARD_MOON_STEP_DURATION", {durationBuff});
    // evasionBuff is in percent already, so it goes in unchanged; Percent would make 5 read "500".
    case EVASION:  return Localized("CARD_MOON_STEP_EVASION", {evasionBuff});
  }
  // clang-format on
  return Localized("CARD_SKILL_UNKNOWN");
}

void MoonStepSignatureCard::Apply(BaseHeroController& hero, bool) {
  // All three go to the hero in this order.
  As<BladeDancerController>(hero).UnlockMoonStepSignature(buffAtk, duration, maxStack);
}

void MoonStepAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockMoonStepAdditional(rate, additionalCardType);
}

void MoonStepCardMythic::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockMoonStepMythic(additionalMythicCooldown, customMythicDmgRate);
  ApplyAllPreviousCard(hero);
}

// ---- chakram

void ChakramCard::Apply(BaseHeroController& hero, bool) { As<BladeDancerController>(hero).UnlockChakram(); }

void ChakramSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockChakramSignature(delayTime);
}

void ChakramAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockChakramAdditional(rate, additionalCardType);
}

void ChakramCardMythic::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockChakramMythic(additionalMythicCooldown, customMythicDmgRate);
  ApplyAllPreviousCard(hero);
}

// ---- war dance

void WarDanceCard::Apply(BaseHeroController& hero, bool) { As<BladeDancerController>(hero).UnlockWarDance(); }

void WarDanceSignatureCard::Apply(BaseHeroController& hero, bool) {
  // The two counts are both ints, so mind their order: the lower bound comes first.
  As<BladeDancerController>(hero).UnlockWarDanceSignature(rateDmg, minIllusionNum, maxIllusionNum);
}

// Unlike the mythic cards of the other three skills, it does not apply the skipped cards of its
// line.
void WarDanceCardMythic::Apply(BaseHeroController& hero, bool) {
  As<BladeDancerController>(hero).UnlockWarDanceMythic(additionalMythicCooldown, customMythicDmgRate);
}

}  // namespace Varnholt
