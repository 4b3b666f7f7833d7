#pragma once
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"
#include "game/data/tables/drop_configs.h"

namespace Varnholt {

struct ProcessRewardResult {
  bool isSuccess = true;
  std::vector<GameResource> rewards;  // ready to be paid, by category and id
  std::vector<GameResource> missing;  // gear and boxes that the backend did not make: they can be asked for again
};

/// Pays rewards to the player, whatever they are. `location` and the event beside it tell the reports where and why.
class ChestDataManager : public Singleton<ChestDataManager> {
public:
  /// Both of the steps below. When the first fails, or somebody else plays by its end, nothing is paid.
  Task<ProcessRewardResult> ProcessAndClaimRewards(std::vector<GameResource> rewards, std::string location,
                                                   std::string eventIc);
  /// Draws what is left to chance, opens chests, and has the backend make gear and open boxes; only that takes time.
  /// With `concat` equal items become one. The player gets nothing yet.
  Task<ProcessRewardResult> PreprocessListReward(std::vector<GameResource> rewards, bool concat = true);
  /// Pays what was made ready, all inside the call. Enough shards of a hero become that hero; nobody is owned twice.
  void HandleRewards(const std::vector<GameResource>& rewards, const std::string& location, const std::string& eventIc);
  void HandleReward(const GameResource& reward, const std::string& location, const std::string& eventIc);

  /// What a raided building leaves; nothing where the tables have no row for it.
  static std::vector<ChestData> CalculateChest(int buildingLevel, GameRarity buildingRarity);
  /// The table of each chest that has one in that mode.
  static std::vector<ChestItemDropRate> GetFlatListChest(const std::vector<ChestData>& chestLst, BattleMode battleMode);
  /// Opens them; equal items are one. Once there are `limit` kinds, extras bring no new one.
  static std::vector<GameResource> RandomChest(const std::vector<ChestItemDropRate>& flatChestList, int limit = -1);
  /// One of that kind, without extras.
  static std::vector<GameResource> RandomChest(int chestId);

private:
  void UnlockHeroByShards(int heroId, const std::string& location, const std::string& eventIc);
  FIELDS(ChestDataManager)
};

}  // namespace Varnholt
