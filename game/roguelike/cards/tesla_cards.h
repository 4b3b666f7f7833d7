/// The inventor's cards: her normal attack, and a line for each of her skills.
#pragma once
#include "game/roguelike/cards/hero_card_shapes.h"

namespace Varnholt {

// Like the other cards with numbers, it keeps them as public fields with defaults. Apply reads
// them at the moment the card is applied, so a change made later doesn't reach the hero through
// this call.
class TeslaAttackCard : public BaseHeroCard {
public:
  // One target unless content says otherwise.
  int numTarget = 1;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  // Each number of a card in this file stands both in FIELDS and in CARD_PARAMS, in the same
  // order. A new one belongs in both lists and in the call that Apply makes.
  FIELDS(TeslaAttackCard, numTarget)
  CARD_PARAMS(numTarget)
};

// Carries targets that come on top, and hands them to another method of the hero than
// TeslaAttackCard does.
class TeslaAttackSignatureCard : public BaseHeroCard {
public:
  int numBonusTarget = 1;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(TeslaAttackSignatureCard, numBonusTarget)
  CARD_PARAMS(numBonusTarget)
};

// ---- electric field

class ElectricFieldCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  // A card without numbers lists only its class and has no CARD_PARAMS.
  FIELDS(ElectricFieldCard)
};

class ElectricFieldSignatureCard : public BaseHeroCard {
public:
  // A factor, so the default of 1 is the neutral value: a product with it stays as it was.
  float sizeMultiplier = 1;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ElectricFieldSignatureCard, sizeMultiplier)
  CARD_PARAMS(sizeMultiplier)
};

// Declares no fields of its own. The rate and additionalCardType that its Apply passes on come
// from BaseAdditionalCard.
class ElectricFieldAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ElectricFieldAdditionalCard)
};

/// Whoever falls in the field may send a lightning on.
class ElectricFieldMythicCard : public BaseHeroCard {
public:
  // All five start at zero, so a number that content leaves out reaches the hero as zero and not
  // as some usable default.
  float rate = 0;
  float radius = 0;  // metres
  // Two separate floats that travel side by side to UnlockElectricFieldMythic, the damage rate
  // first.
  float rateDmg = 0, dmgReductionPerUnit = 0;
  int numTarget = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ElectricFieldMythicCard, rate, radius, rateDmg, dmgReductionPerUnit, numTarget)
  CARD_PARAMS(rate, radius, rateDmg, dmgReductionPerUnit, numTarget)
};

// ---- overcharge

class OverchargeCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(OverchargeCard)
};

class OverchargeSignatureCard : public BaseHeroCard {
public:
  // Factors again, both neutral at 1, so content can change one speed and leave the other alone.
  float attackSpeedMultiplier = 1, movementSpeedMultiplier = 1;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(OverchargeSignatureCard, attackSpeedMultiplier, movementSpeedMultiplier)
  CARD_PARAMS(attackSpeedMultiplier, movementSpeedMultiplier)
};

// Built like ElectricFieldAdditionalCard, but its Apply reaches the hero's overcharge.
class OverchargeAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(OverchargeAdditionalCard)
};

class OverchargeMythicCard : public BaseHeroCard {
public:
  // Zero until content sets it, and passed to the hero as it is, without a check of its range.
  float shieldRate = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(OverchargeMythicCard, shieldRate)
  CARD_PARAMS(shieldRate)
};

// ---- static storm

class StaticStormCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(StaticStormCard)
};

class StaticStormSignatureCard : public BaseHeroCard {
public:
  // A factor on a time and not on a speed, unlike attackSpeedMultiplier of the overcharge card.
  float attackTimeMultiplier = 1;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(StaticStormSignatureCard, attackTimeMultiplier)
  CARD_PARAMS(attackTimeMultiplier)
};

class StaticStormAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(StaticStormAdditionalCard)
};

// The only mythic card here that has an Apply but no numbers: whatever it changes is settled in
// the hero.
class StaticStormMythicCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(StaticStormMythicCard)
};

// ---- titan fall

class TitanFallCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(TitanFallCard)
};

/// In the robot her other skills come more often, and are ready sooner. All are shares.
class TitanFallSignatureCard : public BaseHeroCard {
public:
  // Each skill has its own pair, and all six default to zero. Apply passes them in the order in
  // which they are declared.
  float electricFieldBuffRate = 0, electricFieldBuffCooldown = 0;
  float overchargeBuffRRate = 0, overchargeBuffRCooldown = 0;
  float staticStormBuffRRate = 0, staticStormBuffRCooldown = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(TitanFallSignatureCard, electricFieldBuffRate, electricFieldBuffCooldown, overchargeBuffRRate,
         overchargeBuffRCooldown, staticStormBuffRRate, staticStormBuffRCooldown)
  CARD_PARAMS(electricFieldBuffRate, electricFieldBuffCooldown, overchargeBuffRRate, overchargeBuffRCooldown,
              staticStormBuffRRate, staticStormBuffRCooldown)
};

/// The robot explodes at its end.
class TitanFallMythicCard : public BaseHeroCard {
public:
  // The three are passed on in this order. They are floats alike, so a reordering here has to be
  // matched with care in Apply.
  float rateDmg = 0;
  float stunDuration = 0;  // seconds
  float radius = 0;        // metres

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(TitanFallMythicCard, rateDmg, stunDuration, radius)
  CARD_PARAMS(rateDmg, stunDuration, radius)
};

/// Nothing by itself: content may mark things of that card with it.
class TeslaAttackMythicCard : public Component {
  // It derives from Component and not from BaseHeroCard, so it has no Apply and never calls the
  // hero.
  FIELDS(TeslaAttackMythicCard)
};

}  // namespace Varnholt
