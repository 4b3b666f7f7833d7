/*
 * Passes a click on the button on to infoUI, which offers the next level; OnWake connects the two.
 */
#include "game/buildings/screens/upgrade_castle_button.h"

#include "engine/ui/controls/control.h"
#include "game/buildings/screens/building_info_ui.h"

namespace Varnholt {

void UpgradeCastleButton::OnWake() { _btn->clicked.Add(this, &UpgradeCastleButton::UpgradeBuilding); }

void UpgradeCastleButton::UpgradeBuilding() { infoUI->OfferNextLevel(); }

}  // namespace Varnholt
