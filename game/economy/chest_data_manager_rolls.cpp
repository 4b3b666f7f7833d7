// Which chests drop, and what is in them.
#include "engine/base/log.h"
#include "game/core/helpers/random_helper.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/chest_rolls.h"
#include "game/economy/chest_data_manager.h"

namespace Varnholt {

// Level and rarity are each looked up by exact match. If either has no row, nothing drops and the
// list is empty.
std::vector<ChestData> ChestDataManager::CalculateChest(int buildingLevel, GameRarity buildingRarity) {
  const DropChestInBattleConfig& config = *ServiceContainer::instance->dropChestInBattleConfig;
  auto counts =
      std::ranges::find(config.dropChestCountConfigs, buildingLevel, &GameMatchDropChestByBuildingLevelConfig::level);
  auto rarities = std::ranges::find(config.dropChestRarityConfigs, buildingRarity,
                                    &GameMatchDropChestByBuildingRarityConfig::rarity);
  if (counts == config.dropChestCountConfigs.end() || rarities == config.dropChestRarityConfigs.end()) return {};
  std::vector<std::pair<GameRarity, float>> weights;
  // The weights are copied into pairs because the draw below needs a list it can pick from by
  // `second`; only `first`, the rarity, is kept.
  for (const auto& [rarity, weight] : rarities->Weights()) weights.emplace_back(rarity, weight);
  std::vector<ChestData> chests;
  // The number of chests is drawn once, before the loop, and each chest then draws its rarity on
  // its own, so one rarity can come several times. The leading 0 stays as it is:
  // `GetFlatListChest` finds the contents by rarity.
  for (int left = engineRandom.Int(counts->minDropChest, counts->maxDropChest + 1); left > 0; --left)
    chests.push_back({0, RandomHelper::RandomElementByWeight(weights, [](auto one) { return one.second; }).first});
  return chests;
}

// Two chests of one rarity give two copies of the same table. A chest whose rarity has no table is
// skipped, so the result can be shorter than `chestLst` and its indexes need not match.
std::vector<ChestItemDropRate> ChestDataManager::GetFlatListChest(const std::vector<ChestData>& chestLst,
                                                                  BattleMode battleMode) {
  std::vector<ChestItemDropRate> flat;
  for (const ChestData& chest : chestLst) {
    const ChestItemDropRateConfig& config = *ServiceContainer::instance->chestItemDropRateConfig;
    const auto& tables = battleMode == BattleMode::Pvp ? config.pvpDataChestDropItem : config.pveDataChestDropItem;
    auto table = std::ranges::find(tables, chest.chestRarity, &ChestItemDropRate::chestRarity);
    if (table != tables.end()) flat.push_back(*table);
  }
  return flat;
}

std::vector<GameResource> ChestDataManager::RandomChest(const std::vector<ChestItemDropRate>& flatChestList,
                                                        int limit) {
  RandomSource picks;
  return ChestRolls::Open(flatChestList, limit, engineRandom, picks);
}

// Looks in `dataChestDropItem`, not in the battle tables of `GetFlatListChest`, and adds main
// drops only. An unknown id is logged and gives an empty list.
std::vector<GameResource> ChestDataManager::RandomChest(int chestId) {
  Log("RandomChest: " + std::to_string(chestId));
  const auto& tables = ServiceContainer::instance->chestItemDropRateConfig->dataChestDropItem;
  std::vector<GameResource> items;
  if (auto table = std::ranges::find(tables, chestId, &ChestItemDropRate::id); table != tables.end())
    ChestRolls::AddMainDrops(items, *table, engineRandom);
  else
    LogError("there is no chest " + std::to_string(chestId));
  return items;
}

const GameGachaRateDto* ChestDataManager::GetGachaRate(ChestType chestType) {
  // A reference to the cache, so the rates filled in below stay there for later calls. Each
  // default box sums to 100: 72 + 25 + 3 and 77 + 20 + 3.
  std::vector<GameGachaRateDto>& boxes = CacheGameConfigs::Get().gameGachaDtos;
  if (boxes.empty())
    boxes = {{.id = int(ChestType::Silver), .commonRate = 72, .rareRate = 25, .epicRate = 3},
             {.id = int(ChestType::Obsidian), .rareRate = 77, .epicRate = 20, .legendaryRate = 3}};
  auto box = std::ranges::find(boxes, int(chestType), &GameGachaRateDto::id);
  // The pointer leads into the cached vector and is good only until that vector is refilled or
  // grows. A type without a row gives null.
  return box == boxes.end() ? nullptr : &*box;
}

}  // namespace Varnholt
