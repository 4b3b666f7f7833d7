/*
 * Finds themes by id and fills each theme with one skinless entry per building id. Both searches
 * run front to back, so where an id occurs twice the first holder is used.
 */
#include "game/map/themes/theme_config.h"

#include "engine/base/log.h"
#include "game/buildings/building_data_manager.h"

namespace Varnholt {

void ThemeData::InitData(const BuildingDataManager& dataManager) {
  // Starting from empty means that skins set on the old entries are dropped as well.
  entries.clear();
  for (const BuildingDataEntry& building : dataManager.entries)
    if (std::ranges::find(entries, building.id, &BuildingSkinEntry::id) == entries.end())
      entries.push_back({building.id, building.name, {}});
}

const ThemeData* ThemeConfig::GetThemeByID(int id) const {
  auto found = std::ranges::find(data, id, &ThemeData::id);
  return found == data.end() ? nullptr : &*found;
}

const ThemeData& ThemeConfig::GetThemeOrFirst(int id) const {
  if (const ThemeData* theme = GetThemeByID(id)) return *theme;
  LogError("there is no theme " + std::to_string(id));
  const ThemeData* first = GetThemeByID(firstTheme);
  // With no themes at all, `at` throws instead of giving a reference to nothing.
  return first ? *first : data.at(0);
}

void ThemeConfig::InitData() {
  if (dataManager.IsEmpty()) return;
  for (ThemeData& theme : data) theme.InitData(GetAsset<BuildingDataManager>(dataManager.Key()));
}

}  // namespace Varnholt
