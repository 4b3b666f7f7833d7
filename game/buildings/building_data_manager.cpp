#include "game/buildings/building_data_manager.h"

#include "engine/base/log.h"
#include "engine/format/number.h"

namespace Varnholt {

const BuildingDataEntry* BuildingDataManager::GetEntryById(int id) const {
  auto entry = std::ranges::find(entries, id, &BuildingDataEntry::id);
  return entry == entries.end() ? nullptr : &*entry;
}

const BuildingConfig* BuildingDataManager::GetBuildingConfigByIdAndLevel(int id, int level) const {
  Log(Format(" GetBuildingConfigBy Id {0}  And Level {1} ", {id, level}));
  const BuildingConfig* found = nullptr;
  if (const BuildingDataEntry* entry = GetEntryById(id)) {
    auto config = std::ranges::find(entry->levelConfigs, level, &BuildingConfig::level);
    if (config != entry->levelConfigs.end()) found = &*config;
  }
  Log(Format("GetBuildingConfigBy Id {0}  And Level {1} success: ${2}", {id, level, found != nullptr}));
  return found;
}

}  // namespace Varnholt
