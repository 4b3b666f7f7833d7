/*
 * Draws each subscribed building's health, level and damage beside it on the screen. Subscribing
 * only changes the list and marks the labels as old; the next Render that can draw rebuilds them
 * once, however many changes came before.
 */
#include "game/devtools/overlays/building_data_renderer.h"

#include "engine/devgui/gui.h"
#include "engine/format/number.h"
#include "engine/graphics/camera.h"
#include "game/buildings/base_building.h"
#include "game/devtools/overlays/overlays.h"

namespace Varnholt {

constexpr Gui::Style _style{.fontSize = 32};
constexpr Vec2 besideBuilding{100, 100}, labelSize{1024, 2048};

BuildingDataRenderer::BuildingDataRenderer() { instance = this; }
BuildingDataRenderer::~BuildingDataRenderer() {
  // A newer renderer may have taken the place already, and must keep it.
  if (instance == this) instance = nullptr;
}

void BuildingDataRenderer::Subscribe(BaseBuilding& building) {
  // A building is listed once, but subscribing again still renews its label.
  if (std::ranges::find(_buildings, &building) == _buildings.end()) _buildings.push_back(&building);
  isOld = true;
}

void BuildingDataRenderer::Unsubscribe(BaseBuilding& building) {
  std::erase(_buildings, &building);
  isOld = true;
}

void BuildingDataRenderer::Rebuild() {
  isOld = false;
  _instances.clear();
  // Buildings that are gone without unsubscribing are dropped first, as the loop below reads each
  // one.
  std::erase_if(_buildings, [](const Ref<BaseBuilding>& building) { return !building; });
  for (const Ref<BaseBuilding>& building : _buildings) {
    const BuildingConfig& config = building->GetBuildingConfig();
    // Text and position are copies, and stay as they are until the next rebuild.
    _instances.push_back({Format("HP: {0}\nLevel: {1}\nDamage: {2}\n",
                                 {config.health, config.level, config.attackDamage}, Culture::invariant),
                          building->Position()});
  }
}

void BuildingDataRenderer::Render() {
  const Camera* camera = MainCamera();
  if (!camera || !AreOverlaysShown()) return;
  if (isOld) Rebuild();
  for (const RenderInstance& label : _instances) {
    const Vec3 pixel = camera->ToScreen(label.position);
    // Only what lies in front of the camera gets a label; points behind it can project onto the
    // screen too.
    if (pixel.z > 0) Gui::Label({Gui::PlaceOf(Vec2(pixel)) + besideBuilding, labelSize}, label.data, _style);
  }
}

}  // namespace Varnholt
