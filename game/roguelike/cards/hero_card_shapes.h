/// What the cards of all heroes have in common. A hero's card is a tiny class whose `Apply` calls one operation of the
/// kit, `As<ArthurHero>(hero).UnlockWingSlash()`; a mythic one also calls `ApplyAllPreviousCard`.
#pragma once
#include "game/heroes/skills/hero_ingame_skill_manager.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

/// A frenzy: for a while the hero uses one skill again and again.
class BaseMegaCard : public BaseHeroCard {
public:
  float cooldown = 1, duration = 5;  // seconds

  /// Its own text, with the duration for {0}.
  std::string GetDescription() const override;
  FIELDS(BaseMegaCard, cooldown, duration)
  CARD_PARAMS(cooldown, duration)
};

/// Betters one number of one skill.
class BaseAdditionalCard : public BaseHeroCard {
public:
  float rate = 0;  // added to the chance; a factor on the others
  AdditionalCardType additionalCardType = AdditionalCardType::Chance;

  std::string GetDescription() const override;
  FIELDS(BaseAdditionalCard, rate, additionalCardType)
  CARD_PARAMS(rate, additionalCardType)
};

}  // namespace Varnholt
