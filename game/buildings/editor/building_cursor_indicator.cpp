#include "game/buildings/editor/building_cursor_indicator.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/core/analytics/core_analytic.h"

namespace Varnholt {

constexpr float sideMargin = 160, topMargin = 280, bottomMargin = 520;  // units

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

/// Below the building, and within a thumb's reach where that is beside the screen or behind its bars.
void BuildingCursorIndicator::OnLate() {
  const Camera* camera = MainCamera();
  if (!camera) return;
  const float unit = Canvas::Of(*buttons)->PixelsPerUnit();
  const Vec2 least = Vec2(sideMargin, bottomMargin) * unit;
  const Vec2 most = Vec2(Window::Size()) - Vec2(sideMargin, topMargin) * unit;
  buttons->SetPosition({glm::clamp(Vec2(camera->ToScreen(canvasRect->Position())), least, most), 0});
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
