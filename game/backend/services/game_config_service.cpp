/*
 * The version check says yes to everybody; the proxy logs whatever the check throws and answers
 * false instead.
 */
#include "game/backend/services/game_config_service.h"

#include "engine/base/log.h"

namespace Qov {

Task<bool> GameConfigService::CheckGameVersion() { co_return true; }

Task<bool> GameConfigServiceProxy::CheckGameVersion() {
  try {
    co_return co_await service.CheckGameVersion();
  } catch (...) {
    LogError("checking the version of the game", std::current_exception());
  }
  co_return false;
}

}  // namespace Qov
