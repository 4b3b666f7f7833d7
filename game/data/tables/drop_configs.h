/// What chests hold and what battles drop.
#pragma once
#include "engine/assets/asset.h"
#include "game/data/game_resource.h"

namespace Varnholt {

// Setup files PveBattleReward under the PvE list and any other group under the PvP list, so a new
// group would land there too.
ENUM(ChestGroup, PveBattleReward, PvpBattleReward)
ENUM(ChestRewardPartType, Main, Bonus)

struct ChestRatioConfigDto : UpperCaseRecord {
  GameResource item;
  // Read as a percentage or as a weight, depending on rewardPartType.
  float rate = 0;
  int minAmount = 0, maxAmount = 0;
  ChestRewardPartType rewardPartType = ChestRewardPartType::Main;
  FIELDS(ChestRatioConfigDto, item, rate, minAmount, maxAmount, rewardPartType)
};

struct GameChestConfigDto : UpperCaseRecord {
  int id = 0;
  std::string name;
  GameRarity rarity = GameRarity::Common;
  ChestGroup group = ChestGroup::PveBattleReward;
  // Main and bonus items stand mixed here; the rewardPartType of each tells them apart.
  std::vector<ChestRatioConfigDto> ratioConfigs;
  float bonus0Rate = 0, bonus1Rate = 0, bonus2Rate = 0, bonus3Rate = 0, bonus4Rate = 0, bonus5Rate = 0;
  /// The weights of opening 0, 1, ... 5 bonus items.
  std::vector<float> BonusRate() const;
  FIELDS(GameChestConfigDto, id, name, rarity, group, ratioConfigs, bonus0Rate, bonus1Rate, bonus2Rate, bonus3Rate,
         bonus4Rate, bonus5Rate)
};

/// Of a main item the rate is a percentage, of a bonus item its weight among them.
struct ItemDropRate {
  // Only its category and id reach the reward when a chest is opened; the amount is drawn from the
  // range below.
  GameResource item;
  float dropRate = 0;
  // Filled by position in the constructor of ChestItemDropRate, so swapping the two would still
  // compile but reverse the range.
  int minAmount = 0, maxAmount = 0;
  FIELDS(ItemDropRate, item, dropRate, minAmount, maxAmount)
};

/// A kind of chest as it is opened.
struct ChestItemDropRate {
  int id = 0;
  std::string name;
  GameRarity chestRarity = GameRarity::Common;
  // Items of both parts in their configured order, without their rates.
  std::vector<GameResource> dataDropItem;
  // Main items are rolled one by one, each on its own chance. Bonus items compete in a draw by
  // weight: 30 against 10 wins three times in four.
  std::vector<ItemDropRate> mainDropItems, avaiableBonusDropItems;
  std::vector<float> noBonusDropRates;

  // Declared because the constructor below would otherwise suppress it. A chest made this way
  // opens to nothing.
  ChestItemDropRate() = default;
  explicit ChestItemDropRate(const GameChestConfigDto& config);
  FIELDS(ChestItemDropRate, id, name, chestRarity, dataDropItem, mainDropItems, avaiableBonusDropItems,
         noBonusDropRates)
};

class ChestItemDropRateConfig : public Asset {
public:
  // The first holds copies of the other two. Setup rebuilds all three; a change made to one alone
  // doesn't show in the others.
  std::vector<ChestItemDropRate> dataChestDropItem, pveDataChestDropItem, pvpDataChestDropItem;
  void Setup(const std::vector<GameChestConfigDto>& chests);
  FIELDS(ChestItemDropRateConfig, dataChestDropItem, pveDataChestDropItem, pvpDataChestDropItem)
};

struct ChestData {
  int chestId = 0;
  GameRarity chestRarity = GameRarity::Common;
  FIELDS(ChestData, chestId, chestRarity)
};

struct GameMatchDropChestByBuildingLevelConfig {
  int level = 0, minDropChest = 0, maxDropChest = 0;
  FIELDS(GameMatchDropChestByBuildingLevelConfig, level, minDropChest, maxDropChest)
};
struct GameMatchDropChestByBuildingRarityConfig {
  GameRarity rarity = GameRarity::Common;
  float dropRateLegendaryChest = 0, dropRateEpicChest = 0, dropRateRareChest = 0, dropRateCommonChest = 0;
  // Covers Common to Legendary only; the row's own rarity takes no part in the result.
  Map<GameRarity, float> Weights() const;
  // Only rarity gets another name here; the rates are left as they are.
  static void Mark(FieldMarks& marks) { marks.Name("rarity", "Rarity"); }
  FIELDS(GameMatchDropChestByBuildingRarityConfig, rarity, dropRateLegendaryChest, dropRateEpicChest, dropRateRareChest,
         dropRateCommonChest)
};
/// The table "match_drop_chest_configs".
struct GameMatchDropChestConfig : UpperCaseRecord {
  std::vector<GameMatchDropChestByBuildingRarityConfig> dropChestRarityConfigs;
  std::vector<GameMatchDropChestByBuildingLevelConfig> dropChestCountConfigs;
  FIELDS(GameMatchDropChestConfig, dropChestRarityConfigs, dropChestCountConfigs)
};

class DropChestInBattleConfig : public Asset {
public:
  int maxChestLegend = 0, maxChestEpic = 0, maxChestRare = 0;
  float dropRateLegendaryChest = 0, dropRateEpicChest = 0, dropRateRareChest = 0;
  std::vector<GameMatchDropChestByBuildingLevelConfig> dropChestCountConfigs;
  std::vector<GameMatchDropChestByBuildingRarityConfig> dropChestRarityConfigs;
  FIELDS(DropChestInBattleConfig, maxChestLegend, maxChestEpic, maxChestRare, dropRateLegendaryChest, dropRateEpicChest,
         dropRateRareChest, dropChestCountConfigs, dropChestRarityConfigs)
};

/// One candidate of a draw.
struct DropRateItemDto {
  GameResource item;
  int rate = 0;  // weight
  int minAmount = 0, maxAmount = 0;
  GameRarity rarity = GameRarity::Common;  // of the gear in a gear box
  // Such a candidate still has a weight: at 60 beside an item at 40, the draw yields nothing in 60
  // of 100 cases.
  bool isNoting = false;                   // nothing drops
  FIELDS(DropRateItemDto, item, rate, minAmount, maxAmount, rarity, isNoting)
};
/// For all levels from one to the other, both included.
struct DropRateItemInLevelDto {
  int fromLevel = 0, toLevel = 0;
  int minCountDrop = 0, maxCountDrop = 0;
  std::vector<DropRateItemDto> dropRateItems;
  FIELDS(DropRateItemInLevelDto, fromLevel, toLevel, minCountDrop, maxCountDrop, dropRateItems)
};
// Repeats the fields of DropRateItemInLevelDto for one character, without a common base, so a
// field added there doesn't appear here.
struct DropCharacterRateItemInLevelDto {
  int characterId = 0;
  std::string characterName;
  int fromLevel = 0, toLevel = 0;
  int minCountDrop = 0, maxCountDrop = 0;
  std::vector<DropRateItemDto> dropRateItems;
  FIELDS(DropCharacterRateItemInLevelDto, characterId, characterName, fromLevel, toLevel, minCountDrop, maxCountDrop,
         dropRateItems)
};
/// The table "game_drop_config".
struct GameDropConfigs : UpperCaseRecord {
  std::vector<DropRateItemInLevelDto> buildingDrops;
  std::vector<DropCharacterRateItemInLevelDto> characterDrops, towerCharacterDrops;
  FIELDS(GameDropConfigs, buildingDrops, characterDrops, towerCharacterDrops)
};

}  // namespace Varnholt
