#include "game/buildings/screens/upgrade_castle_button.h"

#include "engine/ui/controls/control.h"
#include "game/buildings/screens/building_info_ui.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

void UpgradeCastleButton::OnWake() { _btn->clicked.Add(this, &UpgradeCastleButton::UpgradeBuilding); }

void UpgradeCastleButton::OnEnable() { StartRoutine(WaitForIsland()); }

Routine UpgradeCastleButton::WaitForIsland() {
  _btn->SetInteractable(false);
  co_await Until([] { return PvPMapManager::Exists() && PvPMapManager::Instance()->Initialized(); });
  _btn->SetInteractable(true);
}

void UpgradeCastleButton::UpgradeBuilding() { infoUI->OfferNextLevel(); }

}  // namespace Varnholt
