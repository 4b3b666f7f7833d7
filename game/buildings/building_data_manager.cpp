/*
 * Answers questions about the building catalogue: entries by id, stats by level, names to show,
 * and which unit to spawn. Lookups return pointers into the catalogue's own vectors, so they hold
 * only while those vectors stay unchanged.
 */
#include "game/buildings/building_data_manager.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/graphics/textures/texture.h"
#include "engine/random/random.h"
#include "engine/scenes/node.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

std::string BuildingConfig::GetRandomUnitSpawnId() const {
  return unitSpawnPrefabs.empty() ? "" : unitSpawnPrefabs[size_t(engineRandom.Below(int(unitSpawnPrefabs.size())))];
}

std::string BuildingConfig::GetRandomUnitSpawnId(const Map<std::string, int>& dictRateSpawn) const {
  // The given weights are used whole only when the building lists no prefabs; otherwise just its
  // own are taken, and one without a weight ends the search with an empty result.
  Map<std::string, int> candidates = unitSpawnPrefabs.empty() ? dictRateSpawn : Map<std::string, int>();
  for (const std::string& key : unitSpawnPrefabs) {
    const int* weight = dictRateSpawn.Find(key);
    if (!weight) return LogError("The spawn rates have no weight for " + key), "";
    candidates[key] = *weight;
  }
  int total = 0;
  for (const auto& [key, weight] : candidates) total += weight;
  int rest = RandomSource().Below(total);
  for (const auto& [key, weight] : candidates)
    if ((rest -= weight) < 0) return key;
  return "";
}

std::string BuildingDataEntry::ShownName() const { return Localized(TextKey("BUILDING_", name)); }

std::string BuildingDataEntry::ShownParts() const {
  const Type& all = TypeOf<ModuleType>();
  if (modulesCanPlace.size() == all.names.size()) return Localized("BUILDINGS_ANYWHERE");
  std::string parts;
  for (ModuleType part : modulesCanPlace)
    parts += (parts.empty() ? "" : ", ") + Localized("ISLAND_PART_" + EnumToText(all, int(part)));
  return parts;
}

const BuildingConfig* BuildingDataEntry::NearestLevel(int level) const {
  // Goes by place in the list, so the levels must be stored in order from 1. With five levels, 0
  // gives the first and 9 the fifth.
  return levelConfigs.empty() ? nullptr : &levelConfigs[size_t(std::clamp(level, 1, int(levelConfigs.size())) - 1)];
}

const BuildingDataEntry* BuildingDataManager::GetEntryById(int id) const {
  auto entry = std::ranges::find(entries, id, &BuildingDataEntry::id);
  return entry == entries.end() ? nullptr : &*entry;
}

const BuildingConfig* BuildingDataManager::GetBuildingConfigByIdAndLevel(int id, int level) const {
  Log(Format(" GetBuildingConfigBy Id {0}  And Level {1} ", {id, level}));
  const BuildingConfig* found = nullptr;
  if (const BuildingDataEntry* entry = GetEntryById(id)) {
    // Matches the stored level exactly, unlike NearestLevel, and finds nothing for a level out of
    // range.
    auto config = std::ranges::find(entry->levelConfigs, level, &BuildingConfig::level);
    if (config != entry->levelConfigs.end()) found = &*config;
  }
  Log(Format("GetBuildingConfigBy Id {0}  And Level {1} success: ${2}", {id, level, found != nullptr}));
  return found;
}

int BuildingDataManager::CastleLevelFor(const BuildingDataEntry& kind) const {
  const std::vector<BuildingConfig>& levels = GetEntryById(castleId)->levelConfigs;
  auto hasRoom = [&](const BuildingConfig& castle) {
    return std::ranges::any_of(kind.modulesCanPlace, [&](ModuleType part) {
      return castle.listModuleSpacePoints.at(size_t(part)) >= kind.spacePoints;
    });
  };
  // The index becomes a level by adding 1: room first found at index 2 means level 3. If no level
  // has room, the result is one above the highest.
  return int(std::ranges::find_if(levels, hasRoom) - levels.begin()) + 1;
}

}  // namespace Varnholt
