#include "game/buildings/screens/upgrade_castle_button.h"

#include "engine/ui/controls/control.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/screens/building_info_ui.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/service_container.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

void UpgradeCastleButton::OnWake() { _btn->clicked.Add(this, &UpgradeCastleButton::UpgradeBuilding); }

void UpgradeCastleButton::OnEnable() { StartRoutine(WaitForIsland()); }

Routine UpgradeCastleButton::WaitForIsland() {
  _btn->SetInteractable(false);
  co_await Until([] { return PvPMapManager::Exists() && PvPMapManager::Instance()->Initialized(); });
  _btn->SetInteractable(true);
}

void UpgradeCastleButton::UpgradeBuilding() {
  PlacementSystem::instance->PlaceStructure(true);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_castle_upgrade_click);
  infoUI->InitPanel(true, *ServiceContainer::instance->GetEntryById(BuildingInfoUI::castleId), true);
}

}  // namespace Varnholt
