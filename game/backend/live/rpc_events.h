/// What the backend tells a connected player.
#pragma once
#include "engine/data/guid.h"
#include "game/data/profile/profile_records.h"

namespace Qov {

struct PushedCurrency : UpperCaseRecord {
  int currencyId = 0, amount = 0;
  std::optional<int> before;  // what the backend held until it changed it
  FIELDS(PushedCurrency, currencyId, amount, before)
};

/// Changed at the backend, as it stands there now. What it doesn't mention stayed as it was.
struct RpcLoadResourceEvent : UpperCaseRecord {
  std::vector<PlayerGearViewModel> characterGears;
  std::vector<PlayerHeroViewModel> playerHeros;
  std::vector<PushedCurrency> playerCurrencies;
  FIELDS(RpcLoadResourceEvent, characterGears, playerHeros, playerCurrencies)
};

/// Somebody has just come in with this account, perhaps on this very device.
struct RpcPlayerConnectedEvent : UpperCaseRecord {
  Guid sessionId;
  FIELDS(RpcPlayerConnectedEvent, sessionId)
};

struct RpcShowNotification : UpperCaseRecord {
  std::string message;
  std::string action;  // "force-quit" signs the player out
  Map<std::string, std::string> data;
  FIELDS(RpcShowNotification, message, action, data)
};

struct RpcActionEvent : UpperCaseRecord {
  std::string action;  // "reload-cloud-config"
  Map<std::string, std::string> data;
  FIELDS(RpcActionEvent, action, data)
};

}  // namespace Qov
