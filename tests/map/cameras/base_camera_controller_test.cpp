/*
 * Touches the island with simulated fingers and checks what the camera, the clicks and a carried
 * building make of it. The fixture records clicks and drag offsets through handlers on the input
 * manager, and frames must run between touches for these to be noticed. Positions on screen are
 * turned into points on the ground, so that a test can tell whether the view has moved.
 */
#include "game/map/cameras/base_camera_controller.h"

#include "engine/input/touch.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/buildings/building_data_manager.h"
#include "game/buildings/editor/input_manager.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/editor/ray_cast_object_detector.h"
#include "game/data/profile/profile_records.h"
#include "game/data/service_container.h"
#include "game/map/load_text_repair_castle.h"
#include "tests/map/island_scene.h"

using namespace Varnholt;

namespace {

struct TouchedIsland : IslandScene {
  TouchedIsland() {
    PlacementSystem::instance->SetEnabled(false);
    input.AddOnClick(&input, [this] { ++clicks; });
    // The comma stores the offset first and then returns true. As carried is optional, a test can
    // tell a zero offset from a handler that was never called.
    input.AddMouseDragHandlerForBuildingPlacement(&input, [this](Vec2 offset) { return carried = offset, true; });
  }
  void Press(Vec2 place) { Fingers::Press(0, place), Frame(3); }
  void Move(Vec2 place) { Fingers::Move(0, place), Pass(0.5f); }
  void Lift() { Fingers::Lift(0), Frame(2); }
  /// Both leave in one frame.
  void Pinch(float from, float to) {
    for (int step = 0; step <= 20; ++step, Frame())
      for (int id : {0, 1}) {
        const Vec2 place = middle + Vec2((id ? 1 : -1) * Lerp(from, to, float(step) / 20), 0);
        step ? Fingers::Move(id, place) : Fingers::Press(id, place);
      }
    Fingers::Lift(1), Lift();
  }
  Vec3 GroundAt(Vec2 pixel) const {
    const Ray ray = MainCamera()->ToRay(pixel);
    // Follows the ray to height 0: from a height of 20 with a direction of -0.5 in y that is 20 /
    // 0.5 = 40 along it. The ray must not run level.
    return ray.At(-ray.origin.y / ray.direction.y);
  }

  // Half of the 1080 by 1920 window that IslandScene sets up.
  const Vec2 middle{540, 960};
  InputManager& input = *InputManager::instance;
  BaseCameraController& camera = *BaseCameraController::instance;
  int clicks = 0;
  std::optional<Vec2> carried;
};

}  // namespace

TEST_CASE_FIXTURE(TouchedIsland, "the ground stays under a dragging finger at any zoom, up to the island's end") {
  for (float apart : {200.0f, 400.0f, 60.0f}) {
    Pinch(200, apart);
    const Vec3 held = GroundAt(middle);
    Press(middle);
    Move(middle + Vec2(40, 200));
    CHECK(glm::distance(GroundAt(middle + Vec2(40, 200)), held) < 0.05f);
    Lift();
  }
  for (int swipes = 0; swipes < 6; ++swipes) Press({100, 400}), Move({1000, 1600}), Lift();
  // The height is set to 0, so that just x and z decide whether the view is still over the island.
  CHECK(map->IslandBounds()->Contains(GroundAt(middle) * Vec3(1, 0, 1)));
  CHECK(clicks == 0);
}

TEST_CASE_FIXTURE(TouchedIsland, "pinches zoom within the limits, and leave the grid where it is") {
  const Node& grid = *camera.node->FindChild("Grid");
  const Vec3 place = grid.Position();
  // One pinch may not reach the end of the range, and further ones must not go beyond it.
  for (int i = 0; i < 3; ++i) Pinch(50, 500);
  CHECK(camera.GetPercentZoom() == 1);
  for (int i = 0; i < 3; ++i) Pinch(500, 50);
  CHECK(camera.GetPercentZoom() == 0);
  CHECK(glm::distance(grid.Position(), place) < 0.01f);

  Fingers::Press(1, middle + Vec2(100, 0)), Press(middle);
  Fingers::Lift(1), Frame(2), Lift();
  CHECK(clicks == 0);
  // A plain tap counts again right after the pair, so the second finger leaves nothing behind.
  Press(middle), Lift();
  CHECK(clicks == 1);
}

TEST_CASE_FIXTURE(TouchedIsland, "a finger taps, holds or carries; the interface and lost touches don't confuse that") {
  const Vec3 looked = GroundAt(middle);
  CHECK(RayCastObjectDetector::CastFirstObjAtPos(middle, *MainCamera(), LayerMask{"Ground"}, 500)->Get<Tile>() ==
        RayCastObjectDetector::CastAllAtPos(middle, *MainCamera(), LayerMask{"Ground"}, 500)[0].collider->Get<Tile>());
  Press(middle), Lift();
  CHECK(clicks == 1);
  CHECK(carried == Vec2(0));

  Press(middle);
  // With this flag set the same movement goes to the building's handler and the camera stays,
  // which the comparison with looked proves further down.
  input.isDraggingBuilding = true;
  Fingers::Move(0, middle + Vec2(200, 0)), Frame();
  CHECK(carried->x > 3);
  Pass(1);
  // A lost touch ends the carrying but is no click: the count goes from 1 to 2 with the next tap
  // alone.
  Fingers::Cancel(0), Frame(2);
  CHECK(GroundAt(middle) == looked);
  CHECK_FALSE(input.isDraggingBuilding);
  Press(middle), Lift();
  CHECK(clicks == 2);

  Node& button = *Find<TrialIsland>()->node->GetInChildren<Button>()->node;
  Press(Vec2(AreaOf(button).WorldPoint({0.5f, 1})) + Vec2(0, 5));  // beside it, where a thumb hits it all the same
  CHECK(InputManager::IsPointerOverUIObject());
  button.tag = Tag("UIAllowRaycast");
  CHECK_FALSE(InputManager::IsPointerOverUIObject());
}

TEST_CASE_FIXTURE(TouchedIsland, "the power counts what is placed, and the castle's sign follows it") {
  map->SetActiveCapacityTexts(true);
  auto powerOf = [](int kind) { return ServiceContainer::instance->GetBuildingConfigByIdAndLevel(kind, 1)->power; };
  // The 2 is the id of one building, whereas powerOf takes a kind, so kind 2 still belongs in the
  // expected sum.
  ServiceContainer::instance->mapService->GetBuildingModel(2)->active = false;
  Frame(2);
  CHECK(FindNode("Total")->Get<Label>()->Text() == std::to_string(powerOf(1) + powerOf(2) + powerOf(3)));

  auto* sign = NewNode("Repair")->Add<LoadTextRepairCastle>();
  sign->target = Part(ModuleType::Castle).node;
  sign->cameraZoomVariable = NewAsset<FloatVariable>();
  sign->cameraZoomVariable->SetValue(-1);
  Frame(2);
  CHECK(glm::distance(Vec2(sign->node->Position()), middle) < 1);
  CHECK(sign->node->LocalScale() == Vec3(0.5f));
}
