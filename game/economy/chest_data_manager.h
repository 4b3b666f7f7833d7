#pragma once
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"
#include "game/data/tables/drop_configs.h"

namespace Varnholt {

struct ProcessRewardResult {
  bool isSuccess = true;
  std::vector<GameResource> rewards;  // as they were paid: equal ones are one
};

/// Pays rewards to the player, whatever they are. `location` and the event beside it tell the reports where and why.
class ChestDataManager : public Singleton<ChestDataManager> {
public:
  /// What a raided building leaves; nothing where the tables have no row for it.
  static std::vector<ChestData> CalculateChest(int buildingLevel, GameRarity buildingRarity);
  /// The table of each chest that has one in that mode.
  static std::vector<ChestItemDropRate> GetFlatListChest(const std::vector<ChestData>& chestLst, BattleMode battleMode);
  /// Opens them; equal items are one. Once there are `limit` kinds, extras bring no new one.
  static std::vector<GameResource> RandomChest(const std::vector<ChestItemDropRate>& flatChestList, int limit = -1);

  /// New gear is made by the backend. When that fails, nothing is paid.
  Task<ProcessRewardResult> ProcessAndClaimRewards(std::vector<GameResource> rewards, std::string location,
                                                   std::string eventIc);
  Task<ProcessRewardResult> PreprocessListReward(std::vector<GameResource> rewards);
  void HandleReward(const GameResource& reward, const std::string& location, const std::string& eventIc);

private:
  FIELDS(ChestDataManager)
};

}  // namespace Varnholt
