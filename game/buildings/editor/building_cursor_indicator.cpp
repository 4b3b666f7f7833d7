#include "game/buildings/editor/building_cursor_indicator.h"

#include "engine/figures/figure.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/editor/preview_system.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/core/analytics/core_analytic.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

constexpr float sideMargin = 340, topMargin = 280, bottomMargin = 520;  // units; beside them are ways to elsewhere
constexpr Vec2 buttonsSize{288, 140};
constexpr float nameHeight = 130;           // above the building, in units
constexpr Vec3 signCorner{3.1f, 0, -1.4f};  // from its middle, in metres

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

/// Below the sign that tells how much room is left, where they would lie on it.
static Vec2 ClearOfSign(Vec2 place, Vec2 size, const Camera& camera, const Module& module) {
  const Vec3 sign = module.CapacitySignPlace();
  const Vec2 middle(camera.ToScreen(sign)), reach = glm::abs(Vec2(camera.ToScreen(sign + signCorner)) - middle);
  const bool isOver = std::abs(place.x - middle.x) < reach.x + size.x / 2 && place.y > middle.y - reach.y &&
                      place.y - size.y < middle.y + 2 * reach.y;  // with the name above it
  return isOver ? Vec2(place.x, middle.y - reach.y) : place;
}

static float TopOf(const BaseBuilding& building, const Camera& camera) {
  const Bounds body = building.GetRenderer()->WorldBounds();
  return camera.ToScreen({body.Center().x, body.max.y, body.max.z}).y;
}

/// Below the building, or above its name where bars lie below; and within a thumb's reach when it is beside the screen.
void BuildingCursorIndicator::OnLate() {
  const Camera* camera = MainCamera();
  if (!camera) return;
  const float unit = Canvas::Of(*buttons)->PixelsPerUnit();
  const Vec2 least = Vec2(sideMargin, bottomMargin) * unit;
  const Vec2 most = Vec2(Window::Size()) - Vec2(sideMargin, topMargin) * unit;
  Vec2 place(camera->ToScreen(canvasRect->Position()));
  if (const Module* module = PvPMapManager::Instance()->GetModuleByPos(node->Position()))
    place = ClearOfSign(place, buttonsSize * unit, *camera, *module);
  const Ref<BaseBuilding>& building = PlacementSystem::instance->GetPreviewSystem()->previewObject;
  if (building && place.y < least.y) place.y = TopOf(*building, *camera) + (nameHeight + buttonsSize.y) * unit;
  buttons->SetPosition({glm::clamp(place, least, most), 0});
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
