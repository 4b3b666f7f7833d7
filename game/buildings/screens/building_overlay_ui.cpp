#include "game/buildings/screens/building_overlay_ui.h"

#include "engine/ui/label.h"
#include "game/buildings/base_building.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"

namespace Varnholt {

void BuildingOverlayUI::SelectBuilding(BaseBuilding& building) {
  if (!canToggle) return;
  _selected = &building;
  RefreshBuildingInfo();
  TogglePanel(true);
}

void BuildingOverlayUI::TogglePanel(bool isShown) { node->SetActive(isShown); }

void BuildingOverlayUI::RefreshBuildingInfo() {
  if (!_selected) return;
  buildingName->SetText(ServiceContainer::instance->GetEntryById(_selected->buildingId)->name);
  buildingLevel->SetText(Localized("LEVEL", {_selected->level}));
}

void BuildingOverlayUI::OnFrame() {
  if (canToggle && _selected)
    node->SetPosition(camera->ToScreen(_selected->Position()) * Vec3(1, 1, 0) + overlayOffset);
}

}  // namespace Varnholt
