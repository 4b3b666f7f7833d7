/*
 * Takes over the reward rows and works out their highest level, 0 for an empty table.
 */
#include "game/home/afk_collect_controller.h"

namespace Varnholt {

void AfkCollectController::Setup(std::vector<GameAfkCollectConfig> newConfigs) {
  configs = std::move(newConfigs);
  // Starts over, since a later table may end at a lower level.
  maxLevel = 0;
  for (const GameAfkCollectConfig& config : configs) maxLevel = std::max(maxLevel, config.level);
}

}  // namespace Varnholt
