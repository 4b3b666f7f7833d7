/// The blade dancer's cards: her blows, and a line for each of her skills.
#pragma once
#include "game/roguelike/cards/hero_card_shapes.h"

namespace Varnholt {

// Chooses which sentence MoonStepCard shows; its Apply does not read it.
ENUM(MoonStepUpgradeType, BASE, DURATION, EVASION)

class BladeDancerAttackCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(BladeDancerAttackCard)
};

// BladeDancerMythicAttackCard looks for exactly this type, or one derived from it, in its
// conditionCard to learn how strong the second cut was before.
class BladeDancerSignatureAttackCard : public BaseHeroCard {
public:
  float rateDmg = 0;  // of the second cut

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(BladeDancerSignatureAttackCard, rateDmg)
  CARD_PARAMS(rateDmg)
};

class BladeDancerMythicAttackCard : public BaseHeroCard {
public:
  // The whole strength of the second cut, not what it gains over the signature card: the
  // description works out the gain by comparing the two.
  float rateDmg = 0;  // of the second cut

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(BladeDancerMythicAttackCard, rateDmg)
  CARD_PARAMS(rateDmg)
};

// ---- boomerang blades

class BoomerangBladeCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(BoomerangBladeCard)
};

class BoomerangBladeSignatureCard : public BaseHeroCard {
public:
  // A factor whose neutral value is 1. Left at 0 it would read "-100", so the card's data has to
  // set it.
  float boomerangScale = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(BoomerangBladeSignatureCard, boomerangScale)
  CARD_PARAMS(boomerangScale)
};

// Declares no numbers, since rate and additionalCardType come from BaseAdditionalCard.
class BoomerangBladeAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(BoomerangBladeAdditionalCard)
};

class BoomerangBladeCardMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(BoomerangBladeCardMythic)
};

// Its cooldown and duration come from BaseMegaCard.
class Boomerang100 : public BaseMegaCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(Boomerang100)
};

// ---- moon step

/// Brings all of the moon step's numbers; its face tells of those that are new.
class MoonStepCard : public BaseHeroCard {
public:
  // The total after this card, not the increase. A card that takes the moon step from 3 to 4
  // seconds holds 4 here and 1 in durationBuff.
  float duration = 0;  // seconds
  float evasionRate = 0;
  // Must fit the numbers beside it: DURATION shows durationBuff, EVASION shows evasionBuff, and
  // BASE shows the two totals.
  MoonStepUpgradeType upgradeType = MoonStepUpgradeType::BASE;
  // Entered by hand: nothing in this class works them out from the totals, so a change of duration
  // or evasionRate calls for a matching change here.
  float durationBuff = 0, evasionBuff = 0;  // only for its face: seconds, and percent

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(MoonStepCard, duration, evasionRate, upgradeType, durationBuff, evasionBuff)
};

class MoonStepSignatureCard : public BaseHeroCard {
public:
  float buffAtk = 0;   // only for the card sheet
  // Separate from MoonStepCard's duration; it goes to UnlockMoonStepSignature between the attack
  // buff and the stack limit.
  float duration = 0;  // seconds
  int maxStack = 0;    // only for the card sheet

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(MoonStepSignatureCard, buffAtk, duration, maxStack)
  CARD_PARAMS(buffAtk, duration, maxStack)
};

class MoonStepAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(MoonStepAdditionalCard)
};

// Uses the cooldown, damage factor and list of earlier cards that BaseHeroCard already has, so it
// declares nothing.
class MoonStepCardMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(MoonStepCardMythic)
};

// ---- chakram

class ChakramCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ChakramCard)
};

class ChakramSignatureCard : public BaseHeroCard {
public:
  // The only number that Apply passes to UnlockChakramSignature.
  float delayTime = 0;  // seconds until the second ring

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ChakramSignatureCard, delayTime)
  CARD_PARAMS(delayTime)
};

class ChakramAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ChakramAdditionalCard)
};

class ChakramCardMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ChakramCardMythic)
};

// ---- war dance

class WarDanceCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WarDanceCard)
};

class WarDanceSignatureCard : public BaseHeroCard {
public:
  float rateDmg = 0;                           // of each image's blade
  // The lower bound is included and the upper is not: 2 and 5 allow 2, 3 or 4 images. For a fixed
  // count of 3, set 3 and 4.
  int minIllusionNum = 0, maxIllusionNum = 0;  // the upper one never comes

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WarDanceSignatureCard, rateDmg, minIllusionNum, maxIllusionNum)
  CARD_PARAMS(rateDmg, minIllusionNum, maxIllusionNum)
};

// Takes its cooldown and damage factor from BaseHeroCard; its Apply does not use listPreviousCard.
class WarDanceCardMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WarDanceCardMythic)
};

}  // namespace Varnholt
