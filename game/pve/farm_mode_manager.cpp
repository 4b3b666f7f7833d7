/*
 * Picks the cached level that belongs to the rush being played.
 */
#include "game/pve/farm_mode_manager.h"

#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

int FarmModeManager::Level() const {
  return IsCoin() ? CacheGameConfigs::Get().currentFarmCoinLevel : CacheGameConfigs::Get().currentFarmSoulLevel;
}

}  // namespace Varnholt
