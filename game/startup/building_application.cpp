/*
 * Brings the loaded building table into the entries that the building data manager already holds.
 * The list overload of ApplyBuildingData waits for the characters, then hands each entry with a
 * matching row to Apply. Apply has LevelsOf build the levels, which calls the other overload once
 * per level row. That one looks up the asset keys of spawned and defending units through KeyOf. An
 * exception in Apply ends only the building it belongs to.
 */
#include "engine/base/log.h"
#include "engine/base/strings.h"
#include "game/buildings/building_data_manager.h"
#include "game/combat/attacks/skill_effect.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/startup/common_fields.h"
#include "game/startup/data_loader.h"

namespace Varnholt {

namespace {

/// The asset key of a character; none when there is no such character.
std::optional<std::string> KeyOf(int characterId, const std::vector<GameCharacterConfig>& characters) {
  auto found = std::ranges::find(characters, characterId, &GameCharacterConfig::id);
  return found == characters.end() ? std::nullopt : std::optional<std::string>(Trimmed(found->prefabKey));
}

std::vector<BuildingConfig> LevelsOf(const GameBuildingConfig& config, bool canBeDamaged) {
  if (config.levels.empty()) throw std::runtime_error("it has no levels");
  std::vector<BuildingConfig> levels;
  for (const GameBuildingLevelConfig& row : config.levels) {
    BuildingConfig& level = levels.emplace_back();
    level.canBeDamaged = canBeDamaged;
    DataLoader::ApplyBuildingData(level, row, CacheGameConfigs::Get().characters);
    level.expDrop = config.expDrop;
  }
  return levels;
}

/// One that can't be used leaves the building as it was.
void Apply(const GameBuildingConfig& config, BuildingDataEntry& entry) try {
  // The whole list is built before it is assigned, and this comes first, so a throw in LevelsOf
  // reaches the catch with nothing in the entry changed.
  entry.levelConfigs = LevelsOf(config, entry.config.canBeDamaged);
  entry.name = config.name;
  entry.description = config.description;
  entry.purchaseable = config.purchaseable;
  entry.size = {int(config.width), int(config.height)};
  entry.buildingType = config.buildingType;
  entry.subBuildingType = config.subBuildingType;
  entry.gameResourceType = config.gameResourceType;
  entry.maxNum = config.maxNum;
  entry.spacePoints = config.spacePoint;
  entry.buyCost = config.buyCost;
  entry.buyCostCurrencyType = CurrencyType(config.buyCostCurrencyId);
  entry.unlockLevel = config.unlockLevel;
} catch (const std::exception& error) {
  LogError("BuildingId " + std::to_string(entry.id) + ": " + error.what());
}

}  // namespace

// The table is taken by value, because the coroutine may still be waiting when the caller's own is
// gone or replaced.
Task<> DataLoader::ApplyBuildingData(std::vector<GameBuildingConfig> builds) {
  co_await Until([] { return !CacheGameConfigs::Get().characters.empty(); });
  std::vector<BuildingDataEntry>& entries = ServiceContainer::instance->buildingDataManager->entries;
  Log("buildings: " + std::to_string(entries.size()));
  // The entries lead, not the table: a row whose id no entry has is ignored, and of two rows with
  // the same id the first counts.
  for (BuildingDataEntry& entry : entries)
    if (auto config = std::ranges::find(builds, entry.id, &GameBuildingConfig::id); config != builds.end())
      Apply(*config, entry);
    else
      Log("null config roi BuildingId :" + std::to_string(entry.id));
}

void DataLoader::ApplyBuildingData(BuildingConfig& level, const GameBuildingLevelConfig& remoteLevelConfig,
                                   const std::vector<GameCharacterConfig>& characters) {
  const GameBuildingLevelConfig& row = remoteLevelConfig;
  CopyCommonFields(level, row);
  level.health = int(row.hp);
  level.listModuleSpacePoints = {row.castleSpacePoint, row.outskirtSpacePoint, row.frontierSpacePoint};
  for (const SpawnUnitConfig& unit : row.unitSpawns)
    if (auto key = KeyOf(unit.characterId, characters)) {
      level.unitSpawnPrefabs.push_back(*key);
      // Two spawns with the same key are listed twice above but share one weight here: 2 and 3
      // make 5.
      level.unitSpawns[*key] += int(unit.weight);
    }

  // Works on a copy, as the row is const: attackers only, by siblingIndex, and in table order
  // where that is equal.
  std::vector<ExtendCharacterConfig> defenders = row.unitExtends;
  std::erase_if(defenders, [](auto& unit) { return unit.extendType != BuildingExtendCharacterType::Attack; });
  std::ranges::stable_sort(defenders, {}, &ExtendCharacterConfig::siblingIndex);
  for (const ExtendCharacterConfig& unit : defenders) {
    // The id is kept even when no character has it, the key only when one does, so the two lists
    // can differ in length.
    level.unitExtendAttackIds.push_back(unit.characterId);
    if (auto key = KeyOf(unit.characterId, characters)) level.unitExtendAttackPrefabs.push_back(*key);
  }
}

}  // namespace Varnholt
