/*
 * Rebuilds the map from its own current data, with canUpdate off in the meantime.
 */
#include "game/buildings/placement_system.h"

#include "game/map/pvp_map_manager.h"
#include "game/map/themes/theme_config.h"

namespace Varnholt {

Task<> PlacementSystem::ReloadMap() {
  const Ref<PvPMapManager> map = PvPMapManager::Instance();
  canUpdate = false;
  if (map->Initialized()) _mapData = {map->GetMapData(), map->GetBuildingData()};  // buildings may have moved
  const bool stands = co_await map->LoadMap(_mapData.first, _mapData.second, false, false, ThemeConfig::firstTheme);
  // This object may be gone after the wait; if the map failed to load, canUpdate stays off.
  if (!stands || !IsAlive()) co_return;
  canUpdate = true;
  map->SetActiveCapacityTexts(true);
  map->UpdateGridMats();
}

}  // namespace Varnholt
