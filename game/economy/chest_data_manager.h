#pragma once
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"
#include "game/data/tables/drop_configs.h"

namespace Varnholt {

struct GameGachaRateDto;
struct ShopPackData;

/// What gacha boxes come as; their keys are currencies from `NormalGradeKey` on.
ENUM(ChestType, Silver = 1, Obsidian)

struct ProcessRewardResult {
  bool isSuccess = true;
  std::vector<GameResource> rewards;  // ready to be paid, by category and id
  std::vector<GameResource> missing;  // gear and boxes that the backend did not make: they can be asked for again
};

/// Pays rewards to the player, whatever they are. `location` and the event beside it tell the reports where and why.
class ChestDataManager : public Singleton<ChestDataManager> {
public:
  /// Both of the steps below. When the first fails, nothing is paid.
  Task<ProcessRewardResult> ProcessAndClaimRewards(std::vector<GameResource> rewards, std::string location,
                                                   std::string eventIc);
  Task<ProcessRewardResult> ProcessAndClaimReward(GameResource reward, std::string location, std::string eventIc) {
    return ProcessAndClaimRewards({std::move(reward)}, std::move(location), std::move(eventIc));
  }
  /// Draws what is left to chance, opens chests, and has the backend make gear and open boxes; only that takes time.
  /// With `concat` equal items become one. The player gets nothing yet. What needs no backend is ready even when that
  /// fails; but nothing at all once somebody else plays.
  Task<ProcessRewardResult> PreprocessListReward(std::vector<GameResource> rewards, bool concat = true,
                                                 bool showLoading = true);
  Task<ProcessRewardResult> PreprocessReward(GameResource reward) { return PreprocessListReward({std::move(reward)}); }
  /// Its first half, inside the call: what only the backend can make is missing.
  static ProcessRewardResult RollListReward(const std::vector<GameResource>& rewards);
  /// What is in the pack; afterwards it knows that as its claimed reward.
  Task<ProcessRewardResult> PreprocessListReward(std::shared_ptr<ShopPackData> pack);
  /// Pays what was made ready, all inside the call. Enough shards of a hero become that hero, unless this version has
  /// no such hero; nobody is owned twice.
  void HandleRewards(const std::vector<GameResource>& rewards, const std::string& location, const std::string& eventIc);
  void HandleReward(const GameResource& reward, const std::string& location, const std::string& eventIc);
  /// Something is still being paid; whoever shows it waits with the way out.
  bool IsHandlingRewards() const { return runsUnderWay > 0; }
  /// For callers whose rewards did not succeed.
  static void ShowNetworkErrorMessage();

  /// What a raided building leaves; nothing where the tables have no row for it.
  static std::vector<ChestData> CalculateChest(int buildingLevel, GameRarity buildingRarity);
  /// The table of each chest that has one in that mode.
  static std::vector<ChestItemDropRate> GetFlatListChest(const std::vector<ChestData>& chestLst, BattleMode battleMode);
  /// Opens them; equal items are one. Once there are `limit` kinds, extras bring no new one.
  static std::vector<GameResource> RandomChest(const std::vector<ChestItemDropRate>& flatChestList, int limit = -1);
  /// One of that kind, without extras.
  static std::vector<GameResource> RandomChest(int chestId);
  /// The chances of a gacha box, as players may read them; none for a box without any.
  static const GameGachaRateDto* GetGachaRate(ChestType chestType);

private:
  void UnlockHeroByShards(int heroId, const std::string& location, const std::string& eventIc);

  int runsUnderWay = 0;
  FIELDS(ChestDataManager)
};

}  // namespace Varnholt
