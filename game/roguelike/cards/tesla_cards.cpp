/*
 * Hands each card of this hero over to her controller. Every Apply casts the given
 * BaseHeroController to TeslaHero and makes one Unlock call, passing on the numbers that the card
 * carries, if it has some. The cards only read their own fields here and leave the effect to the
 * hero, so a card must be applied to a TeslaHero. The bool of Apply is left unnamed because none
 * of them uses it.
 */
#include "game/roguelike/cards/tesla_cards.h"

#include "game/heroes/kits/tesla/tesla_hero.h"

namespace Varnholt {

// The calls don't follow the card names here: this one goes to UnlockSignatureAttack, and
// TeslaAttackSignatureCard goes to UnlockNormalAttackAdditional.
void TeslaAttackCard::Apply(BaseHeroController& hero, bool) { As<TeslaHero>(hero).UnlockSignatureAttack(numTarget); }

void TeslaAttackSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<TeslaHero>(hero).UnlockNormalAttackAdditional(numBonusTarget);
}

// ---- electric field

void ElectricFieldCard::Apply(BaseHeroController& hero, bool) { As<TeslaHero>(hero).UnlockElectricField(); }

void ElectricFieldSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<TeslaHero>(hero).UnlockElectricFieldSignature(sizeMultiplier);
}

void ElectricFieldAdditionalCard::Apply(BaseHeroController& hero, bool) {
  // Both arguments are inherited from BaseAdditionalCard, as in the other two additional cards.
  As<TeslaHero>(hero).UnlockElectricFieldAdditional(rate, additionalCardType);
}

void ElectricFieldMythicCard::Apply(BaseHeroController& hero, bool) {
  // The first four are all floats, so swapping two of them would still compile.
  As<TeslaHero>(hero).UnlockElectricFieldMythic(rate, radius, rateDmg, dmgReductionPerUnit, numTarget);
}

// ---- overcharge

void OverchargeCard::Apply(BaseHeroController& hero, bool) { As<TeslaHero>(hero).UnlockOvercharge(); }

void OverchargeSignatureCard::Apply(BaseHeroController& hero, bool) {
  // Attack speed goes first, movement speed second.
  As<TeslaHero>(hero).UnlockOverchargeSignature(attackSpeedMultiplier, movementSpeedMultiplier);
}

void OverchargeAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<TeslaHero>(hero).UnlockOverchargeAdditional(rate, additionalCardType);
}

void OverchargeMythicCard::Apply(BaseHeroController& hero, bool) {
  As<TeslaHero>(hero).UnlockOverchargeMythic(shieldRate);
}

// ---- static storm

void StaticStormCard::Apply(BaseHeroController& hero, bool) { As<TeslaHero>(hero).UnlockStaticStorm(); }

void StaticStormSignatureCard::Apply(BaseHeroController& hero, bool) {
  As<TeslaHero>(hero).UnlockStaticStormSignature(attackTimeMultiplier);
}

void StaticStormAdditionalCard::Apply(BaseHeroController& hero, bool) {
  As<TeslaHero>(hero).UnlockStaticStormAdditional(rate, additionalCardType);
}

void StaticStormMythicCard::Apply(BaseHeroController& hero, bool) { As<TeslaHero>(hero).UnlockStaticStormMythic(); }

// ---- titan fall

void TitanFallCard::Apply(BaseHeroController& hero, bool) { As<TeslaHero>(hero).UnlockTitanFall(); }

void TitanFallSignatureCard::Apply(BaseHeroController& hero, bool) {
  // Six floats in pairs, rate before cooldown, for electric field, overcharge and static storm in
  // turn. The compiler won't notice a changed order.
  As<TeslaHero>(hero).UnlockTitanFallSignature(electricFieldBuffRate, electricFieldBuffCooldown, overchargeBuffRRate,
                                               overchargeBuffRCooldown, staticStormBuffRRate, staticStormBuffRCooldown);
}

void TitanFallMythicCard::Apply(BaseHeroController& hero, bool) {
  // Here the stun comes before the radius, unlike in the electric field's mythic card, where the
  // radius is second.
  As<TeslaHero>(hero).UnlockTitanFallMythic(rateDmg, stunDuration, radius);
}

}  // namespace Varnholt
