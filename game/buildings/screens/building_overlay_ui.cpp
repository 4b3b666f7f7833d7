#include "game/buildings/screens/building_overlay_ui.h"

#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "game/buildings/base_building.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/buildings/screens/building_details_ui.h"
#include "game/buildings/screens/building_info_ui.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"

namespace Varnholt {

constexpr float sideMargin = 180;  // units, for the ways beside it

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
  Layout::Rebuild(AreaOf(*row));  // its width says how near the edge it may be
  FollowBuilding();
}

void BuildingOverlayUI::TogglePanel(bool isShown) {
  node->SetActive(isShown);
  if (!isShown && BuildMapUI::instance) BuildMapUI::instance->ToggleButtonGroup(true);
  if (_selected) infoBtn->node->SetActive(!IsCastle(*_selected));
}

void BuildingOverlayUI::HideInfoBtn() { infoBtn->node->SetActive(false); }

void BuildingOverlayUI::RefreshBuildingInfo() {
  if (!_selected) return;
  buildingName->SetText(ServiceContainer::instance->GetEntryById(_selected->buildingId)->ShownName());
  buildingLevel->SetText(Localized("LEVEL", {_selected->level}));
}

void BuildingOverlayUI::OnFrame() { FollowBuilding(); }

/// A name beside the edge of the screen stays whole.
void BuildingOverlayUI::FollowBuilding() {
  if (!canToggle || !_selected) return;
  Vec3 place = camera->ToScreen(_selected->Position()) * Vec3(1, 1, 0) + overlayOffset;
  const float half = (AreaOf(*row).Width() / 2 + sideMargin) * Canvas::Of(*node)->PixelsPerUnit();
  place.x = std::max(std::min(place.x, float(Window::Size().x) - half), half);
  node->SetPosition(place);
}

void BuildingOverlayUI::ShowBuildingInfo() {
  if (!_selected) return;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_info_click, {{EventParam::building_name, _selected->node->name}});
  const BuildingDataEntry& kind = *ServiceContainer::instance->GetEntryById(_selected->buildingId);
  IsCastle(*_selected) ? infoUI->InitPanel(true, kind, false) : detailsUI->ShowBuildingDetails(kind);
}

void BuildingOverlayUI::UpgradeBuilding() { infoUI->OfferNextLevel(); }

}  // namespace Varnholt
