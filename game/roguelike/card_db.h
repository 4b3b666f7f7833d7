#pragma once
#include "game/roguelike/cards.h"

namespace Varnholt {

/// All cards there are.
class CardDB : public Asset {
public:
  std::vector<Ref<BaseCard>> heroLimitBreakCards;  // that limit breaks grant

  /// None when there is none.
  BaseCard* GetCard(std::string_view slug) const;

private:
  FIELDS(CardDB, heroLimitBreakCards)
};

}  // namespace Varnholt
