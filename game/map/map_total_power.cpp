/*
 * Adds up the power of the player's active buildings and writes the sum to a label, anew on every
 * frame. It shows 0 while profile or services are missing.
 */
#include "game/map/map_total_power.h"

#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/buildings/building_data_manager.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/profile/profile_records.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

int64_t MapTotalPower::OfOwnIsland() {
  const auto& profile = Qov::QovApp::Instance().profile;
  const auto& services = ServiceContainer::instance;
  if (!profile || !services || !services->mapService || CacheGameConfigs::Get().dontLoadConfigInEditor) return 0;
  int64_t power = 0;
  for (const BuildingPlacementViewModel& building : *services->mapService->GetListOwnedBuildings()) {
    const BuildingDataEntry* entry = building.active ? services->GetEntryById(building.buildingId) : nullptr;
    if (!entry) continue;
    // The castle's level picks the row, not one of the building's own: at castle level 3 the row
    // of level 3 counts. A building without such a row adds nothing.
    const auto row = std::ranges::find(entry->levelConfigs, profile->castleLevel, &BuildingConfig::level);
    if (row != entry->levelConfigs.end()) power += row->power;
  }
  return power;
}

void MapTotalPower::OnUpdateBuildingTotalPower() { txtTotalBuildingPower->SetText(std::to_string(OfOwnIsland())); }

}  // namespace Varnholt
