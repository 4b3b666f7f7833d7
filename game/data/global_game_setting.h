#pragma once
#include "game/core/singleton.h"
#include "game/data/bool_value.h"

namespace Varnholt {

/// Switches that are set when the game is assembled.
class GlobalGameSetting : public Singleton<GlobalGameSetting> {
public:
  /// Heroes in battle take their stats from the tables by level, not from the player's collection.
  Ref<BoolValue> isUseLocalConfigForTesting;
  std::vector<int> mapUseFtueConfigs{0, 1, 2, 3};

  /// By that switch, or by the one of the tables for development.
  static bool UsesLocalConfig();

private:
  FIELDS(GlobalGameSetting, isUseLocalConfigForTesting, mapUseFtueConfigs)
};

}  // namespace Varnholt
