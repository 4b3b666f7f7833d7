// What a player does on the island.
#include "engine/format/number.h"
#include "engine/graphics/camera.h"
#include "engine/input/sight.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/editor/preview_system.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

// The entry isn't checked for null, so the id must be one that the building table knows.
const BuildingDataEntry& KindOf(int buildingId) { return *ServiceContainer::instance->GetEntryById(buildingId); }

/// Where a finger meets a building; "Archer Tower #2" is the second of them.
Vec2 PlaceOfBuilding(const std::string& wanted) {
  // "Archer Tower #2" gives the name "Archer Tower" and left = 2. Without a mark the whole text is
  // the name, and the first match is taken.
  const size_t mark = wanted.rfind(" #");
  const std::string name = wanted.substr(0, mark);
  int left = mark == std::string::npos ? 1 : std::atoi(wanted.c_str() + mark + 2);
  // The count goes down only for a reachable building of that name, as the tests before it fail
  // first for anything else. So #2 is the second that a finger can reach, in the order of
  // LookAtScreen. With #0 the count never meets zero, and the step fails.
  for (const Sight& sight : LookAtScreen())
    if (sight.isReachable && sight.text == name && sight.node->Get<BaseBuilding>() && --left == 0) return sight.place;
  throw Problem("a finger can't reach it");
}

// Serves as a check as well: it throws if there is no editor or if nothing has been lifted.
BaseBuilding& Hanging() {
  const auto& editor = PlacementSystem::instance;
  if (!editor || !editor->GetPreviewSystem()->previewObject) throw Problem("no building hangs in the air");
  return *editor->GetPreviewSystem()->previewObject;
}

// Takes the first module of that type.
Module& PartOfIsland(const std::string& name) {
  const auto type = Chosen<ModuleType>(name, "part of the island");
  for (const Ref<Module>& module : PvPMapManager::Instance()->GetAllModules())
    if (module->type == type) return *module;
  throw Problem("the island has no " + name);
}

/// The finger stays as far from the building as it took hold of it.
void Carry(Testbed& game, const Step& step) {
  // Needs a lifted building, and fails here if there is none.
  const BuildingDataEntry& kind = KindOf(Hanging().buildingId);
  const Tile* cell = PartOfIsland(step.texts[0]).GetTile({int(step.numbers[0]), int(step.numbers[1])});
  if (!cell) throw Problem("there is no such cell");
  const Vec3 now = PlacementSystem::instance->GetPreviewSystem()->Place();
  // The centre for the building's whole size with this cell as its place, not the centre of the
  // one cell.
  const Vec3 then = PvPMapManager::Instance()->GetCenterPosition(cell->node->Position(), kind.size);
  const Vec2 from = PlaceOfBuilding(kind.name);
  // Moves the finger by the distance between both places on the screen. Taken at (100, 200), with
  // the building at (110, 190) and bound for (300, 400), it ends at (290, 410).
  Hand::Swipe(game, from, from + Vec2(MainCamera()->ToScreen(then) - MainCamera()->ToScreen(now)));
}

// ---- whether the island is sound

std::vector<Int2> CellsUnder(const BaseBuilding& building, const Module& module) {
  // A cell refers to one building at most. Where two overlap, one of them therefore finds fewer
  // cells than its size asks for.
  std::vector<Int2> cells;
  for (const Ref<Tile>& cell : module.Tiles())
    if (cell->BuildingRef == &building) cells.push_back(cell->position);
  std::ranges::sort(cells, {}, [](Int2 cell) { return std::pair(cell.x, cell.y); });  // as footprints are listed
  return cells;
}

// Gives the first fault found, or an empty text. The record is tested first because the later
// checks read it.
std::string FaultOf(const BaseBuilding& building, const Module& module, const BuildingPlacementViewModel* record) {
  const BuildingDataEntry& kind = KindOf(building.buildingId);
  const std::vector<Int2> cells = CellsUnder(building, module);
  if (!record || !record->active) return "stands, and is not the player's";
  // A building of 2 by 2 needs 4 cells; with 3, another one holds the fourth, or there is no land.
  if (std::ssize(cells) != kind.size.x * kind.size.y) return "shares its ground, or reaches beyond the land";
  // Compares the lists cell by cell, in order, which is why CellsUnder sorts them.
  if (record->module != module.type ||
      PvPMapManager::CalculatePositions(Int2(Vec2(record->position)), kind.size) != cells)
    return "stands elsewhere than the player's records say";
  if (std::ranges::count(kind.modulesCanPlace, module.type) == 0) return "may not stand on that part of the island";
  // The cells came from this very module, so looking them up again finds them.
  if (std::ranges::any_of(cells, [&](Int2 cell) { return module.GetTile(cell)->isNearBridge; }))
    return "blocks a bridge";
  return "";
}

// Compares both ways: what stands against the records, then the records against what stands.
// Faults are gathered and thrown together, so one run shows them all.
void CheckIsland(Testbed&, const Step&) {
  std::string faults;
  std::map<int, int> standing;
  for (const Ref<Module>& module : PvPMapManager::Instance()->GetAllModules())
    for (const Ref<BaseBuilding>& building : module->Buildings()) {
      // Counts by the id of the single building, not by its kind.
      ++standing[building->id];
      const std::string fault =
          FaultOf(*building, *module, ServiceContainer::instance->mapService->GetBuildingModel(building->id));
      if (!fault.empty()) faults += Format("\n{0} {1} {2}", {KindOf(building->buildingId).name, building->id, fault});
    }
  int castles = 0;
  for (const BuildingPlacementViewModel& owned : *ServiceContainer::instance->mapService->GetListOwnedBuildings()) {
    // An active building must stand exactly once; one that isn't on the map counts as 0 here. An
    // inactive one that stands has already been told of by FaultOf.
    if (owned.active != (standing[owned.id] == 1))
      faults += Format("\nbuilding {0} is there {1} times", {owned.id, standing[owned.id]});
    castles += owned.active && owned.buildingId == castleId;
  }
  if (castles != 1) faults += Format("\nthere are {0} castles", {castles});
  if (!faults.empty()) throw Problem(faults);
}

}  // namespace

static const StepForm liftStep("lift BUILDING", "a tap on it: it hangs in the air then",
                               [](Testbed& game, const Step& step) {
                                 // The tap needs a moment to take effect. Hanging is then called
                                 // just for its exception, so a tap that lifted nothing fails in
                                 // this step and not in a later one.
                                 Hand::Tap(game, PlaceOfBuilding(step.texts[0]));
                                 game.RunFor(0.3);
                                 Hanging();
                               });
static const StepForm carryStep("carry to PART X Y",
                                "drags what hangs in the air to that column and row: carry to Outskirt 3 5", Carry);
static const StepForm soundStep("island stands",
                                "with its castle, nothing in another's way, all as the player's records say",
                                CheckIsland);

}  // namespace Varnholt
