#include "game/buildings/editor/building_cursor_indicator.h"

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

// In units. Beyond the margins are bars, and ways to elsewhere.
constexpr float topMargin = 360, bottomMargin = 380, sideMargin = 340, nameSideMargin = 180;
constexpr Vec2 buttonsSize{288, 140};
constexpr float nameHeight = 150;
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

/// Below the sign that tells how much room is left, where it would lie on that. `place` is the middle of its upper
/// edge.
static Vec2 ClearOfSign(Vec2 place, Vec2 size, const Camera& camera, Vec3 ground) {
  const Module* module = PvPMapManager::Instance()->GetModuleByPos(ground);
  if (!module) return place;
  const Vec3 sign = module->CapacitySignPlace();
  const Vec2 middle(camera.ToScreen(sign)), reach = glm::abs(Vec2(camera.ToScreen(sign + signCorner)) - middle);
  const bool isOver = std::abs(place.x - middle.x) < reach.x + size.x / 2 && place.y > middle.y - reach.y &&
                      place.y - size.y < middle.y + 2 * reach.y;  // with the name above it
  return isOver ? Vec2(place.x, middle.y - reach.y) : place;
}

// What the bars at the top and at the bottom leave free, in pixels.
static float Lowest(float unit) { return bottomMargin * unit + Window::SafeEdges().bottom; }
static float Highest(float unit) { return float(Window::Size().y) - topMargin * unit - Window::SafeEdges().top; }
static float WithinSides(float x, float half) { return std::max(std::min(x, float(Window::Size().x) - half), half); }

/// Below the building, or above its name where bars lie below; and within a thumb's reach when it is beside the screen.
/// One that fills the screen from bar to bar has them at its foot.
Vec2 BuildingCursorIndicator::PlaceOfButtons(const Camera& camera) const {
  const float unit = Canvas::Of(*buttons)->PixelsPerUnit(), height = buttonsSize.y * unit;
  const float lowest = Lowest(unit), highest = Highest(unit);
  Vec2 place = ClearOfSign(Vec2(camera.ToScreen(canvasRect->Position())), buttonsSize * unit, camera, node->Position());
  const Ref<BaseBuilding>& building = PlacementSystem::instance->GetPreviewSystem()->previewObject;
  if (building && place.y < lowest + height) {
    const float above = std::max(building->TopOnScreen(camera), lowest) + nameHeight * unit + height;
    if (above <= highest) place.y = above;
  }
  return {WithinSides(place.x, sideMargin * unit), std::clamp(place.y, lowest + height, highest)};
}

Vec2 BuildingCursorIndicator::PlaceOfName(const BaseBuilding& building, const Camera& camera, Vec2 size) const {
  const float unit = Canvas::Of(*buttons)->PixelsPerUnit();
  const float middle = WithinSides(camera.ToScreen(building.Position()).x, size.x / 2 + nameSideMargin * unit);
  const float above = std::max(building.TopOnScreen(camera), Lowest(unit)), highest = Highest(unit) - size.y;
  if (above <= highest) return {middle, above};
  const Vec2 belowButtons(middle, PlaceOfButtons(camera).y - buttonsSize.y * unit);
  const Vec2 below = ClearOfSign(belowButtons, size, camera, node->Position()) - Vec2(0, size.y);
  return below.y >= Lowest(unit) ? below : Vec2(middle, highest);
}

void BuildingCursorIndicator::OnLate() {
  if (const Camera* camera = MainCamera()) buttons->SetPosition({PlaceOfButtons(*camera), 0});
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
