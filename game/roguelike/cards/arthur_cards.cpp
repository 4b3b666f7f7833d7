/*
 * Carries the knight's cards over to his controller. Except for the first card, Apply casts the
 * hero to ArthurHero with As and passes on the card's numbers; the hero does the rest, and the
 * card itself stays unchanged. As throws for any other kit, which ApplyToSquad catches and logs. A
 * card with its own GetDescription fills the text with a number that its Apply uses too. None of
 * these cards looks at isShowEff.
 */
#include "game/roguelike/cards/arthur_cards.h"

#include "game/core/texts/localization_manager.h"
#include "game/heroes/kits/arthur/arthur_hero.h"

namespace Varnholt {

// Needs no cast, since UnlockSignatureAttack belongs to BaseHeroController.
void ArthurSignatureAttackCard::Apply(BaseHeroController& hero, bool) { hero.UnlockSignatureAttack(); }

void ArthurSignatureAttackCardUpgrade::Apply(BaseHeroController& hero, bool) {
  As<ArthurHero>(hero).UpgradeSignatureAttack(amount);
}
std::string ArthurSignatureAttackCardUpgrade::GetDescription() const {
  return Localized(cardDescription, {Percent(amount)});
}

// ---- power strike

void PowerStrikeCard::Apply(BaseHeroController& hero, bool) { As<ArthurHero>(hero).UnlockPowerStrike(); }

void PowerStrike2Card::Apply(BaseHeroController& hero, bool) {
  As<ArthurHero>(hero).UnlockPowerStrike2(knockbackDistance, time);
}

void PowerStrikeAdditionalCard::Apply(BaseHeroController& hero, bool) {
  // Both values are inherited from BaseAdditionalCard.
  As<ArthurHero>(hero).UnlockPowerStrike3(rate, additionalCardType);
}

void PowerStrikeMythicCard::Apply(BaseHeroController& hero, bool) {
  // Skipped cards of the line take effect first, so the mythic unlock comes on top of them.
  ApplyAllPreviousCard(hero);
  // additionalCooldown is this class's own field, not the additionalMythicCooldown that the grand
  // cross and the justice sword pass.
  As<ArthurHero>(hero).UnlockPowerStrikeMythic(additionalCooldown, customMythicDmgRate);
}
std::string PowerStrikeMythicCard::GetDescription() const {
  // The rate is a factor and the text tells the gain: 1.5 gives 0.5, which reads "50".
  return Localized(cardDescription, {Percent(customMythicDmgRate - 1)});
}

void FreeStrike::Apply(BaseHeroController& hero, bool) { As<ArthurHero>(hero).ActiveFreeStrike(cooldown, duration); }

// ---- wing slash

void WingSlashCard::Apply(BaseHeroController& hero, bool) { As<ArthurHero>(hero).UnlockWingSlash(); }

void WingSlash2Card::Apply(BaseHeroController& hero, bool) { As<ArthurHero>(hero).UnlockWingSlash2(extraRadius); }
std::string WingSlash2Card::GetDescription() const { return Localized("CARD_SKILL_SIZE", {Percent(extraRadius - 1)}); }

void WingSlashAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<ArthurHero>(hero).UnlockWingSlash3(rate, additionalCardType);
}

void WingSlashMythicCard::Apply(BaseHeroController& hero, bool) {
  ApplyAllPreviousCard(hero);
  As<ArthurHero>(hero).UnlockWingSlashMythic(additionalCooldown, customMythicDmgRate);
}
std::string WingSlashMythicCard::GetDescription() const {
  return Localized(cardDescription, {Percent(customMythicDmgRate - 1)});
}

void MegaSlash::Apply(BaseHeroController& hero, bool) { As<ArthurHero>(hero).ActiveMegaSlash(cooldown, duration); }

// ---- grand cross

void GrandCrossCard::Apply(BaseHeroController& hero, bool) { As<ArthurHero>(hero).UnlockGrandCross(); }

void GrandCrossSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<ArthurHero>(hero).UnlockGrandCrossSignature(rateDmg, duration);
}
// Seconds go in as they are, without Percent.
std::string GrandCrossSignatureCard::GetDescription() const { return Localized(cardDescription, {duration}); }

void GrandCrossAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<ArthurHero>(hero).UnlockGrandCrossAdditional(rate, additionalCardType);
}

void GrandCrossMythicCard::Apply(BaseHeroController& hero, bool) {
  // The order is the reverse of power strike and wing slash: what the skipped cards set comes
  // after the mythic unlock.
  As<ArthurHero>(hero).UnlockGrandCrossMythic(additionalMythicCooldown, customMythicDmgRate, customMythicScale);
  ApplyAllPreviousCard(hero);
}
std::string GrandCrossMythicCard::GetDescription() const {
  return Localized("CARD_SKILL_SIZE", {Percent(customMythicScale - 1)});
}

// ---- justice sword

void JusticeSwordCard::Apply(BaseHeroController& hero, bool) { As<ArthurHero>(hero).UnlockJusticeSword(); }

void JusticeSwordSignatureCard::Apply(BaseHeroController& hero, bool) { As<ArthurHero>(hero).UnlockUltimateLv4(); }

// Does not bring the skipped cards of its line along, and passes a cooldown but no damage factor.
void JusticeSwordMythicCard::Apply(BaseHeroController& hero, bool) {
  As<ArthurHero>(hero).UnlockUltimateMythic(additionalMythicCooldown);
}

}  // namespace Varnholt
