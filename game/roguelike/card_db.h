#pragma once
#include "game/roguelike/cards.h"

namespace Varnholt {

/// All cards there are.
class CardDB : public Asset {
public:
  std::vector<Ref<BaseCard>> heroLimitBreakCards;  // that limit breaks grant

  const std::vector<Ref<BaseCard>>& HeroUpgradeCards() const { return heroLimitBreakCards; }

private:
  FIELDS(CardDB, heroLimitBreakCards)
};

}  // namespace Varnholt
