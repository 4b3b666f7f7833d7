/*
 * Decides whether local configuration applies: the tables' switch alone suffices, while the
 * setting's own counts only once an instance exists.
 */
#include "game/data/global_game_setting.h"

#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

bool GlobalGameSetting::UsesLocalConfig() {
  if (CacheGameConfigs::Get().dontLoadConfigInEditor) return true;
  return Exists() && Instance()->isUseLocalConfigForTesting && Instance()->isUseLocalConfigForTesting->value;
}

}  // namespace Varnholt
