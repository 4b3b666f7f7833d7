/*
 * Keeps a small panel at the selected building and opens the fitting screen for it. SelectBuilding
 * stores the building, fills and shows the panel and places it, and OnLate then keeps it in place.
 * Both selecting and following need canToggle. The castle goes its own way: it gets the upgrade
 * button and leads to infoUI, while other buildings get the info button and lead to detailsUI.
 */
#include "game/buildings/screens/building_overlay_ui.h"

#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/building_cursor_indicator.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/editor/preview_system.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/buildings/screens/building_details_ui.h"
#include "game/buildings/screens/building_info_ui.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"

namespace Varnholt {

static bool IsCastle(const BaseBuilding& building) { return building.buildingId == castleId; }

void BuildingOverlayUI::OnWake() {
  infoBtn->clicked.Add(this, &BuildingOverlayUI::ShowBuildingInfo);
  upgradeBtn->clicked.Add(this, &BuildingOverlayUI::UpgradeBuilding);
}

void BuildingOverlayUI::SelectBuilding(BaseBuilding& building) {
  if (!canToggle) return;
  _selected = &building;
  RefreshBuildingInfo();
  upgradeBtn->node->SetActive(IsCastle(building));
  TogglePanel(true);
  // Comes after the texts are set and before FollowBuilding, which reads the row's size.
  Layout::Rebuild(AreaOf(*row));  // its width says how near the edge it may be
  FollowBuilding();
}

void BuildingOverlayUI::TogglePanel(bool isShown) {
  node->SetActive(isShown);
  // Only hiding touches the map's buttons; showing the panel leaves them as they are.
  if (!isShown && BuildMapUI::instance) BuildMapUI::instance->ToggleButtonGroup(true);
  if (_selected) infoBtn->node->SetActive(!IsCastle(*_selected));
}

void BuildingOverlayUI::HideInfoBtn() { infoBtn->node->SetActive(false); }

void BuildingOverlayUI::RefreshBuildingInfo() {
  if (!_selected) return;
  buildingName->SetText(ServiceContainer::instance->GetEntryById(_selected->buildingId)->ShownName());
  buildingLevel->SetText(Localized("LEVEL", {_selected->level}));
}

void BuildingOverlayUI::OnLate() { FollowBuilding(); }

void BuildingOverlayUI::FollowBuilding() {
  if (!canToggle || !_selected) return;
  const float unit = Canvas::Of(*node)->PixelsPerUnit();
  const Vec3 offset = overlayOffset * unit;
  // The row's size is turned from units into pixels, with the offset added twice to the height: at
  // 2 pixels a unit, a row 60 high and an offset of 10 need 120 + 40 = 160.
  const Vec2 room = AreaOf(*row).Size() * unit + Vec2(0, 2 * offset.y);
  const BuildingCursorIndicator& cursor = PlacementSystem::instance->GetPreviewSystem()->Cursor();
  node->SetPosition(Vec3(cursor.PlaceOfName(*_selected, *camera, room), 0) + offset);
}

void BuildingOverlayUI::ShowBuildingInfo() {
  if (!_selected) return;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_info_click, {{EventParam::building_name, _selected->node->name}});
  const BuildingDataEntry& kind = *ServiceContainer::instance->GetEntryById(_selected->buildingId);
  IsCastle(*_selected) ? infoUI->InitPanel(true, kind, false) : detailsUI->ShowBuildingDetails(kind);
}

void BuildingOverlayUI::UpgradeBuilding() { infoUI->OfferNextLevel(); }

}  // namespace Varnholt
