/// The archer's cards: her normal attack, and a line for each of her skills.
#pragma once
#include "game/roguelike/cards/hero_card_shapes.h"

namespace Varnholt {

/// The last one taken decides: a second card of this class carries both gains.
class LunarAttackSignatureCard : public BaseHeroCard {
public:
  // This and spreadAngle are in both FIELDS and CARD_PARAMS.
  int spreadAmount = 0;
  float spreadAngle = 0;  // degrees from one arrow to the next
  // In FIELDS but not in CARD_PARAMS, unlike the two spread values.
  float rateDmg = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(LunarAttackSignatureCard, spreadAmount, spreadAngle, rateDmg)
  CARD_PARAMS(spreadAmount, spreadAngle)
};

// ---- avenger shot

class AvengerShotCard : public BaseHeroCard {
public:
  // The class has no values of its own and keeps the inherited GetDescription.
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(AvengerShotCard)
};

// Unlike AvengerShotCard it overrides GetDescription, though it has no field of its own to put
// into the text.
class AvengerShotSignatureCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(AvengerShotSignatureCard)
};

// Derives from BaseAdditionalCard where its neighbours derive from BaseHeroCard, so everything
// except Apply comes from that other base.
class AvengerShotAddCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(AvengerShotAddCard)
};

class AvengerShotMythicCard : public BaseHeroCard {
public:
  int num = 0;       // of arrows that rain behind it
  float radius = 0;  // metres around each
  float rateDmg = 0;
  // Starts at 1 where the other fields start at 0, and is the one field here that CARD_PARAMS
  // leaves out.
  float additionalCooldown = 1;  // seconds

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(AvengerShotMythicCard, num, radius, rateDmg, additionalCooldown)
  CARD_PARAMS(num, radius, rateDmg)
};

// ---- dead eye

class DeadEyeCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(DeadEyeCard)
};

class DeadEyeSignatureCard : public BaseHeroCard {
public:
  // Both values are in FIELDS and in CARD_PARAMS; a value added here needs an entry in both lists
  // to be treated the same way.
  float critIncrement = 0, maxCritDmg = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(DeadEyeSignatureCard, critIncrement, maxCritDmg)
  CARD_PARAMS(critIncrement, maxCritDmg)
};

// Despite its name this is a plain BaseHeroCard, unlike AvengerShotAddCard and
// RicochetArrowAdditionalCard. Code that tells additional cards by their C++ type won't count it
// among them.
class DeadEyeCritRateAddCard : public BaseHeroCard {
public:
  float critRateIncrease = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(DeadEyeCritRateAddCard, critRateIncrease)
  CARD_PARAMS(critRateIncrease)
};

class DeadEyeMaxCritRateCard : public BaseHeroCard {
public:
  // An increase of a maximum, kept apart from critRateIncrease of DeadEyeCritRateAddCard, so the
  // two can be tuned separately.
  float maxCritRateIncrease = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(DeadEyeMaxCritRateCard, maxCritRateIncrease)
  CARD_PARAMS(maxCritRateIncrease)
};

class DeadEyeMaxCritDmgCard : public BaseHeroCard {
public:
  float maxCritDmgIncrease = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(DeadEyeMaxCritDmgCard, maxCritDmgIncrease)
  CARD_PARAMS(maxCritDmgIncrease)
};

// ---- ricochet arrow

class RicochetArrowCard : public BaseHeroCard {
public:
  // 0 is a marker here and not a multiplier: code that reads the field has to test for it before
  // it multiplies, or the damage would vanish.
  float rateDmg = 0;  // none: that of the skill

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(RicochetArrowCard, rateDmg)
};

class RicochetArrowSignatureCard : public BaseHeroCard {
public:
  float rateDmg = 0;
  // In tiles, while the radius of AvengerShotMythicCard is in metres, so numbers can't be copied
  // from one card to the other.
  float radius = 0, knockBackDistance = 0;  // tiles
  float knockBackDuration = 0;              // seconds

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  // All four values are card parameters, yet GetDescription isn't overridden; a text that shows
  // them has to come from the base class.
  FIELDS(RicochetArrowSignatureCard, rateDmg, radius, knockBackDistance, knockBackDuration)
  CARD_PARAMS(rateDmg, radius, knockBackDistance, knockBackDuration)
};

class RicochetArrowAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(RicochetArrowAdditionalCard)
};

class RicochetArrowMythicCard : public BaseHeroCard {
public:
  int num = 0;  // of those it hits
  float rateDmg = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(RicochetArrowMythicCard, num, rateDmg)
  CARD_PARAMS(num, rateDmg)
};

// ---- rain of arrows

class RainOfArrowCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(RainOfArrowCard)
};

class RainOfArrowSignatureCard : public BaseHeroCard {
public:
  float puddleSpawnDelay = 0, puddleTime = 0, puddleInterval = 0;  // seconds
  float puddleDmgMultiplier = 0;
  // Listed in FIELDS and CARD_PARAMS like the values beside it, so removing it means changing both
  // lists.
  float puddleRadius = 0;  // only for the card sheet

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(RainOfArrowSignatureCard, puddleSpawnDelay, puddleTime, puddleInterval, puddleDmgMultiplier, puddleRadius)
  CARD_PARAMS(puddleSpawnDelay, puddleTime, puddleInterval, puddleDmgMultiplier, puddleRadius)
};

class RainOfArrowMythicCard : public BaseHeroCard {
public:
  // A length of time to add, not a share: 2 stands for two more seconds, not for 200 %.
  float durationIncrease = 0;  // seconds

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(RainOfArrowMythicCard, durationIncrease)
  CARD_PARAMS(durationIncrease)
};

}  // namespace Varnholt
