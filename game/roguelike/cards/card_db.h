#pragma once
#include "game/roguelike/cards/cards.h"

namespace Varnholt {

/// All cards there are.
class CardDB : public Asset {
public:
  std::vector<Ref<BaseCard>> heroLimitBreakCards;  // that limit breaks grant

  /// Those that belong to a hero: none that any squad may draw.
  std::vector<Ref<BaseCard>> HeroUpgradeCards() const { return heroLimitBreakCards; }
  /// Among all cards; none when there is none.
  BaseCard* GetCard(std::string_view slug) const;

private:
  FIELDS(CardDB, heroLimitBreakCards)
};

}  // namespace Varnholt
