/*
 * Drives the island's building editor with simulated touches and direct calls, and compares three
 * views of a building: its object in the scene, its record and the capacity of its module.
 * EditedIsland supplies the lookups, the touches and the screen geometry. A tap lifts a building
 * into the preview, MoveTo carries it, and PlaceStructure or StopPlacement ends the lift by
 * landing it, sending it back or storing it. Many steps need some frames or seconds before their
 * result can be read, hence the waits.
 */
#include "game/buildings/editor/placement_system.h"

#include "engine/figures/figure.h"
#include "engine/files/preferences.h"
#include "engine/graphics/camera.h"
#include "engine/input/touch.h"
#include "engine/physics/collider.h"
#include "engine/ui/rectangle.h"
#include "game/backend/qov_app.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/preview_system.h"
#include "game/buildings/gold_mine/gold_mine_system.h"
#include "game/buildings/screens/building_info_ui.h"
#include "game/buildings/screens/building_overlay_ui.h"
#include "game/data/service_container.h"
#include "game/map/cameras/base_camera_controller.h"
#include "tests/map/island_scene.h"

using namespace Varnholt;

namespace {

struct EditedIsland : IslandScene {
  EditedIsland() { Pass(0.5f); }

  // Null while the building is in storage; Record finds it there all the same.
  BaseBuilding* Standing(int id) const {
    for (BaseBuilding* one : FindAll<BaseBuilding>())
      if (one->id == id) return one;
    return nullptr;
  }
  BuildingPlacementViewModel& Record(int id) const {
    return *ServiceContainer::instance->mapService->GetBuildingModel(id);
  }
  Int2 CellOf(int id) const { return Int2(Vec2(Record(id).position)); }
  /// The finger moves by `way` until it lifts.
  void Tap(const BaseBuilding& building, Vec2 way = Vec2(0)) {
    // Worked out once, before the press, so the finger goes its own way even if the building or
    // the camera moves.
    const Vec2 place(MainCamera()->ToScreen(building.Get<Collider>()->WorldBounds().Center()));
    Fingers::Press(0, place);
    // With no way to go this is a plain tap of four frames; a way of 300 pixels is covered in
    // steps to 90, 180 and 300.
    for (float share : {0.3f, 0.6f, 1.0f}) {
      Frame();
      Fingers::Move(0, place + way * share);
    }
    Frame();
    Fingers::Lift(0);
    Frame(2);
  }
  /// No other building stands between that ground and the camera.
  bool IsInSight(Vec3 ground) const {
    const Vec3 back = -MainCamera()->node->Forward();
    // Walks from the ground towards the camera in steps of 0.2 m, up to 20 m, and fails at the
    // first point inside a building's box.
    for (const Ref<BaseBuilding>& other : map->allBuildings)
      for (float away = 0; away < 20; away += 0.2f)
        if (other->GetRenderer()->WorldBounds().Contains(ground + back * away)) return false;
    return true;
  }
  static Bounds BoxOf(const Node& element) {
    return {AreaOf(element).WorldPoint({0, 0}), AreaOf(element).WorldPoint({1, 1})};
  }
  /// Around that room, in pixels.
  static Bounds OnScreen(const Bounds& room) {
    // Starts inside out, so that the first corner sets both ends.
    Bounds box{Vec3(1e9f, 1e9f, 0), Vec3(-1e9f, -1e9f, 0)};
    for (int corner = 0; corner < 8; ++corner) {
      // The three bits of the number choose the corner: 5 is 101 in binary, so the maximum in x
      // and z and the minimum in y.
      const Vec3 part(corner & 1, corner >> 1 & 1, corner >> 2);
      // Depth is dropped, or boxes at different distances might not overlap although they cover
      // each other on the screen.
      const Vec3 pixel = MainCamera()->ToScreen(glm::mix(room.min, room.max, part)) * Vec3(1, 1, 0);
      box.Include({pixel, pixel});
    }
    return box;
  }
  /// A cell of that part where a kind finds room.
  Tile& FreeCell(ModuleType part, int kind) const {
    for (const Ref<Tile>& cell : Part(part).Tiles())
      if (cell->node->ActiveSelf() &&
          map->CanPlaceObjectAt(*cell, ServiceContainer::instance->GetEntryById(kind)->size))
        return *cell;
    throw std::runtime_error("it is full");
  }
  /// Bought, and never placed.
  BuildingPlacementViewModel Store(int id, int kind) {
    // The empty first part leaves the record inactive until the building lands.
    const BuildingPlacementViewModel stored{{}, id, kind};
    ServiceContainer::instance->mapService->GetListOwnedBuildings()->push_back(stored);
    return stored;
  }

  PlacementSystem& editor = *PlacementSystem::instance;
  PreviewSystem& preview = *editor.GetPreviewSystem();
};

// Kinds. The island has buildings 1 to 4: castle, two towers, barracks.
constexpr int tower = 2, barracks = 3, mortar = 4, fountain = 19, griffinHouse = 16;

}  // namespace

TEST_CASE_FIXTURE(EditedIsland, "a lifted building is where it was, until it lands or goes into storage") {
  const Int2 before = CellOf(2);
  Tap(*Standing(2));
  REQUIRE(preview.previewObject == Standing(2));
  CHECK(editor.GetCurrentNum(tower) == 1);
  editor.Save();  // whatever else is saved meanwhile
  CHECK((Record(2).active && CellOf(2) == before));

  // The castle's own cell, so there is no room: PlaceStructure has to send the tower home, and the
  // second that follows covers its flight.
  Tile& taken = *Part(ModuleType::Castle).GetTile(CellOf(1));
  editor.MoveTo(taken);
  CHECK_FALSE(preview.canPlace);
  editor.PlaceStructure(true);
  Pass(1);
  CHECK((Record(2).active && CellOf(2) == before));
  CHECK(editor.GetCurrentNum(tower) == 2);

  Tap(*Standing(2));
  Tile& free = FreeCell(ModuleType::Outskirt, tower);
  editor.MoveTo(free);
  Tap(*Standing(3));  // puts it down
  CHECK((Record(2).module == ModuleType::Outskirt && CellOf(2) == free.position));
  CHECK(preview.previewObject == Standing(3));

  // Collecting leaves a time under the tower's id, which storing the tower must erase.
  GoldMineSystem::CollectGold(3);
  const int used = Part(ModuleType::Castle).UsedCapacity();
  editor.StopPlacement();
  Frame();
  CHECK((!Record(3).active && !Standing(3) && editor.GetCurrentNum(tower) == 1));
  CHECK(Part(ModuleType::Castle).UsedCapacity() == used - ServiceContainer::instance->GetEntryById(tower)->spacePoints);
  CHECK(Qov::QovApp::Instance().GetString("LastCollectTime3") == "");
}

TEST_CASE_FIXTURE(EditedIsland, "a building that is lifted again while it flies back still knows where it stood") {
  const Int2 before = CellOf(2);
  Tap(*Standing(2));
  for (const Ref<Tile>& cell : Part(ModuleType::Castle).Tiles())
    if (cell->isNearBridge) editor.MoveTo(*cell);
  REQUIRE_FALSE(preview.canPlace);
  editor.PlaceStructure(true);

  // Not through Tap, which holds for four frames: a press of one frame catches the tower while it
  // is still on its way back.
  Fingers::Press(0, Vec2(MainCamera()->ToScreen(Standing(2)->Get<Collider>()->WorldBounds().Center())));
  Frame();
  Fingers::Lift(0);
  Frame(2);
  REQUIRE(preview.previewObject == Standing(2));
  // Sent back once more, it must reach the cell it had at the start and not the spot where it was
  // caught.
  editor.PlaceStructure(true);
  CHECK(CellOf(2) == before);
}

TEST_CASE_FIXTURE(EditedIsland, "the name of a chosen building is whole at once, also beside the edge of the screen") {
  auto& overlay = *Find<BuildingOverlayUI>(true);
  const Rectangle& row = AreaOf(*overlay.node->FindChild("Row"));
  const Vec3 place = Standing(2)->Position();
  for (float side : {-40.0f, 40.0f}) {
    Standing(2)->node->SetPosition(place + MainCamera()->node->Right() * side);
    overlay.SelectBuilding(*Standing(2));
    Frame();
    CHECK(row.WorldPoint({0, 0}).x > 0);
    CHECK(row.WorldPoint({1, 0}).x < float(Window::Size().x));
  }
}

TEST_CASE_FIXTURE(EditedIsland, "a flick moves the island along, and neither lifts nor drops a building") {
  Tap(*Standing(3), {0, 300});
  CHECK_FALSE(preview.previewObject);
  Tap(*Standing(2));
  // A tap here would put the tower down and lift building 3; a flick of 300 pixels must leave the
  // tower in hand.
  Tap(*Standing(3), {0, -300});
  CHECK(preview.previewObject == Standing(2));
}

TEST_CASE_FIXTURE(EditedIsland,
                  "of two that are taken out at once the later hangs there, and without room it goes back") {
  const auto first = Store(21, mortar), second = Store(22, barracks);
  // Not awaited, so the second request comes in while the first may still be loading.
  editor.StartPlacement(first);
  Await(editor.StartPlacement(second));
  Frame(3);
  CHECK((preview.previewObject->id == 22 && !Standing(21)));

  CHECK(preview.canPlace);  // from the start, and in sight
  CHECK(glm::distance(Vec2(MainCamera()->ToScreen(preview.Place())), Vec2(Window::Size()) / 2.0f) < 300);

  Module& castle = Part(ModuleType::Castle);
  // The cells are free but the castle's capacity isn't enough, so the building hangs there and is
  // refused only when it is put down.
  editor.MoveTo(FreeCell(ModuleType::Castle, barracks));
  CHECK(castle.UsedCapacity() > castle.TotalCapacity());
  editor.PlaceStructure(true);
  Frame();
  CHECK((!Standing(22) && !Record(22).active));
  CHECK(FindNode("Toast"));
  CHECK(castle.UsedCapacity() <= castle.TotalCapacity());
}

TEST_CASE_FIXTURE(EditedIsland, "a new building is offered in full sight, also one that fits nowhere yet") {
  for (int kind : {fountain, griffinHouse}) {
    CAPTURE(kind);
    // The kind serves as the id too; 16 and 19 are clear of the island's 1 to 4.
    Await(editor.StartPlacement(Store(kind, kind)));
    Pass(1);
    CHECK(preview.canPlace == (kind == fountain));
    CHECK(IsInSight(preview.Place()));
    editor.StopPlacement();
    Frame();
  }
}

TEST_CASE_FIXTURE(EditedIsland, "the name of a building and what to do with it cover nothing else that matters") {
  for (const char* edge : {"island_ways", "island_power"})
    Copy(GetAsset<Node>("map/" + std::string(edge)), FindNode("BuildMap")->Parent());
  auto& camera = *BaseCameraController::instance;
  SUBCASE("from afar") {}
  // Far more than the zoom allows, so the camera stops at its nearest distance.
  SUBCASE("from nearby") { camera.ZoomCamera(-1e6f); }
  for (int id : {1, 2}) {
    camera.LookAt(Standing(id)->Position());
    Pass(0.5f);
    Tap(*Standing(id));
    if (id == 2) editor.MoveTo(FreeCell(ModuleType::Outskirt, tower));
    const Vec3 place = preview.Place();
    // Five columns by 15 rows of camera offsets carry the building across the screen, 75 views for
    // each building and zoom.
    for (int column = -14; column <= 14; column += 7)
      for (int row = -35; row <= 35; row += 5) {
        INFO(id << " at " << column << ", " << row);
        camera.LookAt(place - Vec3(column, 0, row));
        Pass(0.4f);
        const Bounds name = BoxOf(*Find<BuildingOverlayUI>()->node->FindChild("Row"));
        // The third is no node's name: it stands for the overlay's row, whose box was taken above.
        for (const std::string button : {"Confirm", "Store", "the name"}) {
          const Node* node = FindNode(button);
          const bool isName = button == "the name";
          if (!node && !isName) continue;  // no castle goes into storage
          const Bounds box = isName ? name : BoxOf(*node);
          CAPTURE(button);
          CHECK((isName || !box.Overlaps(name)));
          CHECK_FALSE(box.Overlaps(OnScreen(Standing(id)->GetRenderer()->WorldBounds())));
          for (const char* way : {"Home", "LeagueBtn", "Raid", "Theme", "Build", "Total"})
            CHECK_FALSE(box.Overlaps(BoxOf(*FindNode(way))));
          CHECK(box.max.y < BoxOf(*FindNode("Total")).min.y);  // above that are the bars of the home screen
        }
      }
  }
}

TEST_CASE_FIXTURE(EditedIsland, "a new theme finds everything where it was put last") {
  Tap(*Standing(2));
  Tile& free = FreeCell(ModuleType::Frontier, tower);
  const Int2 cell = free.position;
  editor.MoveTo(free);
  // Left running, so that the panel is asked for in mid-change and the second theme overtakes the
  // first.
  map->SelectTheme(3, true);
  Find<BuildingInfoUI>(true)->OfferNextLevel();
  CHECK_FALSE(FindNode("CastlePanel"));  // half an island can't rise
  Await(map->SelectTheme(2, true));
  REQUIRE(editor.canUpdate);
  // Two overlapping changes must not leave a building twice or missing.
  CHECK(FindAll<BaseBuilding>().size() == TrialIsland::FirstBuildings().buildingDatas.size());
  CHECK((editor.GetCurrentNum(tower) == 2 && CellOf(2) == cell));
  CHECK(map->GetModuleByPos(Standing(2)->Position())->type == ModuleType::Frontier);
}
