// Which chests drop, and what is in them.
#include "engine/base/log.h"
#include "game/core/helpers/random_helper.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/chest_data_manager.h"

namespace Varnholt {

namespace {

constexpr int certainDrop = 100;  // percent

auto FindSameItem(std::vector<GameResource>& items, const GameResource& like) {
  return std::ranges::find_if(
      items, [&](const GameResource& item) { return item.itemCategory == like.itemCategory && item.id == like.id; });
}

void AddChestDrop(std::vector<GameResource>& items, const ItemDropRate& drop) {
  int amount = engineRandom.Int(drop.minAmount, drop.maxAmount + 1);
  if (auto same = FindSameItem(items, drop.item); same != items.end())
    same->amount = Holdable(int64_t(same->amount) + amount);
  else
    items.push_back({.itemCategory = drop.item.itemCategory, .id = drop.item.id, .amount = amount});
}

void AddMainDrops(std::vector<GameResource>& items, const ChestItemDropRate& chest) {
  for (const ItemDropRate& drop : chest.mainDropItems)
    if (drop.dropRate == certainDrop || float(engineRandom.Int(0, certainDrop + 1)) < drop.dropRate)
      AddChestDrop(items, drop);
}

int CountOfExtras(const ChestItemDropRate& chest) {
  std::vector<std::pair<int, float>> weights;
  for (float weight : chest.noBonusDropRates) weights.emplace_back(int(weights.size()) + 1, weight);
  return weights.empty() ? 0 : RandomHelper::RandomElementByWeight(weights, [](auto one) { return one.second; }).first;
}

void AddChestExtra(std::vector<GameResource>& items, const ChestItemDropRate& chest, int limit) {
  std::vector<ItemDropRate> candidates = chest.avaiableBonusDropItems;
  if (limit != -1 && std::ssize(items) >= limit)
    std::erase_if(candidates, [&](const ItemDropRate& one) { return FindSameItem(items, one.item) == items.end(); });
  if (candidates.empty()) return;
  AddChestDrop(items, RandomHelper::RandomElementByWeight(candidates, [](auto& one) { return one.dropRate; }));
}

}  // namespace

std::vector<ChestData> ChestDataManager::CalculateChest(int buildingLevel, GameRarity buildingRarity) {
  const DropChestInBattleConfig& config = *ServiceContainer::instance->dropChestInBattleConfig;
  auto counts =
      std::ranges::find(config.dropChestCountConfigs, buildingLevel, &GameMatchDropChestByBuildingLevelConfig::level);
  auto rarities = std::ranges::find(config.dropChestRarityConfigs, buildingRarity,
                                    &GameMatchDropChestByBuildingRarityConfig::rarity);
  if (counts == config.dropChestCountConfigs.end() || rarities == config.dropChestRarityConfigs.end()) return {};
  std::vector<std::pair<GameRarity, float>> weights;
  for (const auto& [rarity, weight] : rarities->Weights()) weights.emplace_back(rarity, weight);
  std::vector<ChestData> chests;
  for (int left = engineRandom.Int(counts->minDropChest, counts->maxDropChest + 1); left > 0; --left)
    chests.push_back({0, RandomHelper::RandomElementByWeight(weights, [](auto one) { return one.second; }).first});
  return chests;
}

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
  std::vector<GameResource> items;
  for (const ChestItemDropRate& chest : flatChestList) AddMainDrops(items, chest);
  for (const ChestItemDropRate& chest : flatChestList)
    for (int extras = CountOfExtras(chest); extras > 0; --extras) AddChestExtra(items, chest, limit);
  return items;
}

std::vector<GameResource> ChestDataManager::RandomChest(int chestId) {
  Log("RandomChest: " + std::to_string(chestId));
  const auto& tables = ServiceContainer::instance->chestItemDropRateConfig->dataChestDropItem;
  std::vector<GameResource> items;
  if (auto table = std::ranges::find(tables, chestId, &ChestItemDropRate::id); table != tables.end())
    AddMainDrops(items, *table);
  else
    LogError("there is no chest " + std::to_string(chestId));
  return items;
}

const GameGachaRateDto* ChestDataManager::GetGachaRate(ChestType chestType) {
  std::vector<GameGachaRateDto>& boxes = CacheGameConfigs::Get().gameGachaDtos;
  if (boxes.empty())
    boxes = {{.id = int(ChestType::Silver), .commonRate = 72, .rareRate = 25, .epicRate = 3},
             {.id = int(ChestType::Obsidian), .rareRate = 77, .epicRate = 20, .legendaryRate = 3}};
  auto box = std::ranges::find(boxes, int(chestType), &GameGachaRateDto::id);
  return box == boxes.end() ? nullptr : &*box;
}

}  // namespace Varnholt
