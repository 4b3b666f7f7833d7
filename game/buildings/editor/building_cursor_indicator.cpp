#include "game/buildings/editor/building_cursor_indicator.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/ui/controls/control.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/core/analytics/core_analytic.h"

namespace Varnholt {

void BuildingCursorIndicator::OnStart() {
  confirmButton->clicked.Add(this, &BuildingCursorIndicator::OnClickedConfirmButton);
  removeButton->clicked.Add(this, &BuildingCursorIndicator::OnClickedRemoveButton);
}

void BuildingCursorIndicator::PrepareCursor(Int2 size, Int2 tileSize, const std::string& name) {
  node->SetActive(true);
  curemtBuilding = name;
  SetActiveAllButtons(true);
  const Vec3 before = canvasRect->LocalPosition();
  canvasRect->SetLocalPosition({before.x, before.y, float(-size.y - 1)});
  footprint->node->SetLocalScale({Vec2(size * tileSize), 1});
}

void BuildingCursorIndicator::SetColor(Color color) {
  ParameterValues values;
  values.SetColor("_Color", color);
  footprint->SetValues(values);
}

void BuildingCursorIndicator::SetActiveAllButtons(bool isActive) {
  SetActiveConfirmButton(isActive);
  SetActiveRemoveButton(isActive);
}
void BuildingCursorIndicator::SetActiveConfirmButton(bool isActive) { confirmButton->node->SetActive(isActive); }
void BuildingCursorIndicator::SetActiveRemoveButton(bool isActive) { removeButton->node->SetActive(isActive); }

void BuildingCursorIndicator::OnLate() {
  if (const Camera* camera = MainCamera()) buttons->SetPosition({Vec2(camera->ToScreen(canvasRect->Position())), 0});
}

void BuildingCursorIndicator::OnClickedConfirmButton() {
  SetActiveAllButtons(false);
  PlacementSystem::instance->PlaceStructure(true);
}

void BuildingCursorIndicator::OnClickedRemoveButton() {
  SetActiveAllButtons(false);
  PlacementSystem::instance->StopPlacement();
  BuildMapUI::instance->RefreshCurrentTab();
  CoreAnalytic::SafeLogEvent(false, EventName::building_remove, {{EventParam::building_name, curemtBuilding}});
}

}  // namespace Varnholt
