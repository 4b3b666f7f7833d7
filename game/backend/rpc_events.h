/// What the backend tells a connected player.
#pragma once
#include "game/data/profile_records.h"

namespace Qov {

/// Changed at the backend, as it stands there now. What it doesn't mention stayed as it was.
struct RpcLoadResourceEvent : UpperCaseRecord {
  std::vector<PlayerGearViewModel> characterGears;
  std::vector<PlayerHeroViewModel> playerHeros;
  std::vector<PlayerCurrencyViewModel> playerCurrencies;
  FIELDS(RpcLoadResourceEvent, characterGears, playerHeros, playerCurrencies)
};

}  // namespace Qov
