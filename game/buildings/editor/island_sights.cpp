// What is seen of the player's island besides its interface: the buildings by their names, and each cell over which one
// that hangs in the air could be let go: "Outskirt 3 5".
#include "engine/format/number.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "engine/physics/collider.h"
#include "engine/ui/hits.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/editor/preview_system.h"
#include "game/buildings/editor/ray_cast_object_detector.h"
#include "game/data/service_container.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

// Tells of one building at the middle of its collider, if its kind is known and that point lies
// within the window.
static void TellBuilding(std::vector<Sight>& sights, const Ref<BaseBuilding>& building) {
  const BuildingDataEntry* kind = building ? ServiceContainer::instance->GetEntryById(building->buildingId) : nullptr;
  const auto* body = kind ? building->Get<Collider>() : nullptr;
  const Camera* camera = MainCamera();
  if (!body || !camera) return;
  const Vec2 pixel(camera->ToScreen(body->WorldBounds().Center()));
  if (!Rect{Vec2(0), Vec2(Window::Size())}.Contains(pixel)) return;
  // The ray goes through the very pixel that is told, so another building in front is met instead
  // of this one. The last value below is true only when this body is met first and nothing of the
  // interface covers the pixel.
  const Node* met = RayCastObjectDetector::CastFirstObjAtPos(pixel, *camera, LayerMask{"Building"}, camera->far);
  sights.push_back({building->node, kind->name, pixel, met == body->node && !FrontAt(pixel)});
}

static void TellCells(std::vector<Sight>& sights, const Module& module, Int2 size) {
  const Camera* camera = MainCamera();
  for (const Ref<Tile>& cell : module.Tiles()) {
    // Switched-off cells and those without room for the size are left out. The kinds of module
    // that a building accepts and the space points left aren't asked here, unlike in
    // PlacementSystem.
    if (!cell->node->ActiveSelf() || !PvPMapManager::CanPlaceObjectAt(*cell, size)) continue;
    const Vec2 pixel(camera->ToScreen(cell->node->Position()));
    if (!Rect{Vec2(0), Vec2(Window::Size())}.Contains(pixel)) continue;
    const std::string name =
        Format("{0} {1} {2}", {EnumToText(TypeOf<ModuleType>(), int(module.type)), cell->position.x, cell->position.y});
    sights.push_back({cell->node, name, pixel, !FrontAt(pixel)});
  }
}

static void TellIsland(std::vector<Sight>& sights) {
  const auto& editor = PlacementSystem::instance;
  // False while the island is loaded or rebuilt, when its modules may be about to change.
  if (!editor || !editor->canUpdate) return;
  const Ref<BaseBuilding>& hanging = editor->GetPreviewSystem()->previewObject;
  TellBuilding(sights, hanging);
  for (const Ref<Module>& module : PvPMapManager::Instance()->GetAllModules()) {
    for (const Ref<BaseBuilding>& building : module->Buildings()) TellBuilding(sights, building);
    // Cells matter only while something hangs, and are tested with the size of its kind.
    if (hanging) TellCells(sights, *module, ServiceContainer::instance->GetEntryById(hanging->buildingId)->size);
  }
}

// Hands TellIsland over during static initialization. It isn't bound to a scene, which is why
// TellIsland looks for an editor itself.
static const SightSource island(10, &TellIsland);

}  // namespace Varnholt
