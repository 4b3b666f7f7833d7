/*
 * Builds islands from records, generated, exported, opponents' or damaged ones, and checks that
 * what stands agrees with what the records say. Most cases take an IslandScene, read or change its
 * records, load them into the same map manager again and look at cells, buildings, bridges and
 * paths. The services and the app profile are shared state, so several cases put their own data
 * there and check that a load leaves the player's records alone. Errors that a load will cause are
 * announced before it runs.
 */
#include "engine/assets/text_asset.h"
#include "engine/data/json.h"
#include "engine/navigation/navigation.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/editor/preview_system.h"
#include "game/combat/character/health_ui.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/profile/island_ground.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/map/cameras/base_camera_controller.h"
#include "game/map/home_map_loader.h"
#include "game/map/module_reference.h"
#include "game/map/neutral_spawner.h"
#include "game/map/themes/prop_manager.h"
#include "game/startup/cloud_manager.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/few_or_many.h"
#include "tests/map/island_scene.h"

using namespace Varnholt;

namespace {

/// All that one sees of the cells, and what stands on them.
std::string PictureOf(const PvPMapManager& map) {
  std::string picture;
  for (const Ref<Module>& module : map.GetAllModules())
    for (const Ref<Tile>& cell : module->Tiles()) {
      if (!cell->node->IsActive()) continue;
      picture += ToJson(cell->node->Position()) + cell->filter->GetMesh()->key + (cell->isNearBridge ? " kept" : "");
      for (const Ref<Node>& wall : {cell->frontWall, cell->behindWall, cell->leftWall, cell->rightWall})
        picture += wall->ActiveSelf() ? '|' : '.';
      if (cell->Tree()) picture += cell->Tree()->name;
      if (cell->BuildingRef) picture += std::to_string(cell->BuildingRef->id);
      picture += '\n';
    }
  for (Node* group : map.GetPropManager()->node->FindChild("Outer")->Children())
    for (Node* prop : group->Children()) picture += ToJson(glm::round(prop->Position()));
  return picture;
}

// The last point of the way is measured against the castle, since a way may end before its goal.
// The allowance of 7 leaves room for the castle itself, whose middle nobody can stand on. Without
// a castle the answer is false.
bool RaidersReachCastle(const PvPMapManager& map) {
  const auto castle = std::ranges::find(map.allBuildings, castleId, [](auto& one) { return one->buildingId; });
  if (castle == map.allBuildings.end()) return false;
  const Found<Vec3> way = FindPath(map.playerSpawnPos, (*castle)->Position());
  return !way.empty() && glm::distance(way.back(), (*castle)->Position()) < 7;
}

/// What is made of such records without building them.
IslandGround GroundOf(const IslandMap& island) {
  // Being static, the table is read at the first call and kept for the later ones.
  static const auto variants = ReadTable<std::vector<IslandModule>>("island_modules");
  return IslandGround(variants, MapDataManagementService::ToFormation(island));
}

std::shared_ptr<PlacedBuildings> OwnedBuildings() {
  return ServiceContainer::instance->mapService->GetListOwnedBuildings();
}

}  // namespace

TEST_CASE("a new island is one way from the ship to the castle, and its records build the same again") {
  for (int seed = 1; seed <= FewOrMany(4, 60); ++seed) {
    CAPTURE(seed);
    IslandScene scene("island", seed);
    const IslandMap stored = scene.Records();
    REQUIRE(stored.first.moduleDatas.size() == 3);
    REQUIRE(stored.first.bridgePositions.size() == 3);
    CHECK(scene.map->playerSpawnPos.z < scene.Part(ModuleType::Frontier).GetBounds().min.z);
    CHECK(RaidersReachCastle(*scene.map));
    CHECK(GroundOf(stored).CanBeRaided());
    CHECK(GroundOf(stored).HasWayThrough());
    IslandMap inland = stored;
    // The same modules with their bridges moved away must have no way through, which proves that
    // the check before did not pass by itself.
    inland.first.bridgePositions = {{0, 0}, {0, 0}, {-1, 0}};
    CHECK_FALSE(GroundOf(inland).HasWayThrough());
    const std::vector<BuildingData> owned = TrialIsland::FirstBuildings().buildingDatas;
    REQUIRE(stored.second.buildingDatas.size() == owned.size());
    for (const BuildingData& one : owned) {
      CAPTURE(one.ID);
      const BuildingDataEntry& kind = *ServiceContainer::instance->GetEntryById(one.buildingId);
      const Int2 size = kind.size;
      const BuildingConfig& level = kind.levelConfigs.at(0);
      if (one.module != int(ModuleType::Castle))  // there it only adorns: room, power and raids are as without it
        CHECK((kind.spacePoints == 0 && level.power == 0 && !level.canBeDamaged));
      const auto& cells = scene.Part(ModuleType(one.module)).Tiles();
      auto isUnder = [&](const Ref<Tile>& cell) { return cell->BuildingRef && cell->BuildingRef->id == one.ID; };
      // A building has to hold its full footprint: one of 2 by 3 must be found under exactly 6
      // cells of its module.
      CHECK(std::ranges::count_if(cells, isUnder) == size.x * size.y);
      if (Int2(one.position) != Int2(0)) CHECK(isUnder(scene.Part(ModuleType(one.module)).GetTile(one.position)));
    }

    // Taken before the reload, which replaces the cells it describes.
    const std::string picture = PictureOf(*scene.map);
    // The ground goes through JSON and back, so this also proves that nothing the build needs is
    // lost in the stored form.
    REQUIRE(
        scene.Await(scene.map->LoadMap(FromJson<MapData>(ToJson(stored.first)), stored.second, false, seed % 2, 1)));
    CHECK(PictureOf(*scene.map) == picture);
    CHECK(ToJson(scene.Records().first) == ToJson(stored.first));
    CHECK(scene.map->allBuildings.size() == owned.size());
    // Three and not six: the modules of the first build are gone.
    CHECK(FindAll<Module>().size() == 3);
    CHECK_FALSE(Find<NeutralSpawner>());
  }
}

TEST_CASE_FIXTURE(IslandScene, "every opponent's base loads whole, within its room, and can be walked") {
  const std::vector<TrialOpponent> opponents = TrialOpponent::All();
  REQUIRE(opponents.size() == 40);
  for (const TrialOpponent& one : opponents) {
    CAPTURE(one.name);
    REQUIRE(Load(one.island, one.themeId));
    CHECK(ToJson(Records().second) == ToJson(one.island.second));
    for (const Ref<Module>& module : map->GetAllModules()) CHECK(module->CheckCapacity());
    Frame(2);
    // The goal lies 4 units past the bridge on the side away from the ship, so the way has to
    // cross the other bridges first.
    const Vec3 behindLastBridge = map->SpawnedBridges()[0]->Position() + Vec3(0, 0, 4);
    CHECK(glm::distance(FindPath(map->playerSpawnPos, behindLastBridge).back(), behindLastBridge) < 0.5f);
  }
}

TEST_CASE_FIXTURE(IslandScene, "what a record names and the game lacks is left out, and the rest stands") {
  IslandMap island = TrialOpponent::All()[0].island;
  auto& [ground, buildings] = island;
  const size_t all = buildings.buildingDatas.size();
  // Of these four just one 2 survives: the second is a repeat, and 999 and -1 name no cell.
  ground.moduleDatas[0].removedIndices = {2, 2, 999, -1};
  ground.moduleDatas[1].variantId = "outskirt_99";
  // Repeats a module that is already there, and the next line adds a fourth bridge far outside;
  // neither may replace a good one.
  ground.moduleDatas.push_back(ground.moduleDatas[2]);
  ground.bridgePositions.push_back({0, -1e30f});
  buildings.buildingDatas[0].buildingId = 777;
  buildings.buildingDatas[1].position = {99, 99};
  buildings.buildingDatas[2].level = 9999;
  buildings.buildingDatas[3].level = -4;
  buildings.buildingDatas.push_back(buildings.buildingDatas.back());
  for (const char* error : {"no optional cell", "no module \"outskirt_99\"", "second module", "too far out",
                            "of no known kind, or on no module", "stands in another one", "there is no theme 42"})
    ExpectError(error);
  REQUIRE(Load(island, 42));
  CHECK(map->GetAllModules().size() == 2);
  CHECK(map->GetMapData().moduleDatas[0].removedIndices == std::vector{2});
  CHECK(map->SpawnedBridges().size() == 3);
  // With the repeated record there are all + 1. The unknown kind, the place 99, 99, the repeat and
  // the two on the lost module go, which leaves all - 4.
  CHECK(map->allBuildings.size() == all - 4);  // two stood on the outskirt
  // The first two records are left out, so the first building here is record 2, its level brought
  // down from 9999, and the next is record 3, raised from -4 to 1.
  CHECK(map->allBuildings[0]->level < 9999);
  CHECK(map->allBuildings[1]->level == 1);
}

TEST_CASE_FIXTURE(IslandScene, "an island without modules or bridges fails, leaves nothing, and the next one loads") {
  const IslandMap good = Records();
  IslandMap noModules = good, noBridges = good;
  noModules.first.moduleDatas.clear();
  noBridges.first.bridgePositions.clear();
  ExpectError("has no module");
  ExpectError("has no bridge");
  for (const IslandMap& bad : {noModules, noBridges}) {
    // Loading is shown beforehand, so a failed load that forgot to hide it would be noticed below.
    LoadingFX::Instance()->ToggleLoading(true);
    CHECK_FALSE(Load(bad));
    CHECK_FALSE((map->Initialized() || map->isInitializing || LoadingFX::Instance()->IsLoading()));
    CHECK_FALSE(Find<Tile>());
  }
  // The map must be usable after two failures, with nothing of them left in the way.
  CHECK(Load(good));
}

TEST_CASE_FIXTURE(IslandScene, "a castle stands whole and leaves the bridge free, wherever its record has it") {
  AllowError("stands in another one");
  IslandMap island = Records();
  auto& buildings = island.second.buildingDatas;
  BuildingData& record = *std::ranges::find(buildings, castleId, &BuildingData::buildingId);
  for (SerializedVector2Int place : {record.position, {-1, -1}, {0, 7}, {9, 1}, {9, 11}, {12, 3}}) {
    CAPTURE(ToJson(place));
    record.position = place;
    REQUIRE(Load(island));
    const auto castle = std::ranges::find(map->allBuildings, castleId, [](auto& one) { return one->buildingId; });
    REQUIRE(castle != map->allBuildings.end());
    const Int2 size = ServiceContainer::instance->GetEntryById(castleId)->size;
    // Cells near the bridge are not counted, so a castle that covered even one of them would come
    // out too small.
    CHECK(std::ranges::count_if(Part(ModuleType::Castle).Tiles(), [&](auto& cell) {
            return cell->BuildingRef == *castle && !cell->isNearBridge;
          }) == size.x * size.y);
  }
}

TEST_CASE("damaged records end in an island or an error, and a raid never touches the player's own base") {
  IslandScene raid("raid");
  auto own = std::make_shared<MapDataManagementService>();
  PlacedBuildings mine;
  for (int id = 1; id <= 20; ++id) mine.push_back({{}, id, 2, {5, 5}, ModuleType::Frontier, id % 2 == 0});
  // The service gets its own copy, so mine stays as it was even if a raid were to write into the
  // service's list.
  own->Setup(std::make_shared<PlacedBuildings>(mine));
  ServiceContainer::instance->mapService = own;
  for (const char* error : {"optional cell", "no module", "second module", "too far out", "no bridge", "many bridges",
                            "stands in another one"})
    AllowError(error);
  const std::vector<TrialOpponent> opponents = TrialOpponent::All();
  for (int seed = 0; seed < FewOrMany(24, 2500); ++seed) {
    CAPTURE(seed);
    const auto& [ground, buildings] = opponents[size_t(seed) % opponents.size()].island;
    Damager damager(seed);
    // The buildings are damaged for each seed and the ground by turns: seed % 4 gives 0 for sound
    // ground, 1 for all of it, 2 for one module and 3 for the bridges.
    IslandMap island{ground, damager.Readable(buildings)};
    // The module changes every four seeds: 0 to 3 take the first, 4 to 7 the second, 8 to 11 the
    // third. The reference points into island.first, so it must not be used once that has been
    // replaced as a whole.
    ModuleData& one = island.first.moduleDatas[size_t(seed / 4 % 3)];
    one.removedIndices = {0, 3, 5};
    if (seed % 4 == 1) island.first = damager.Readable(ground);
    if (seed % 4 == 2) one = damager.Readable(one);
    if (seed % 4 == 3) island.first.bridgePositions = damager.Readable(ground.bridgePositions);
    const bool stands = raid.Load(island);
    CHECK(stands == raid.map->Initialized());
    CHECK_FALSE(raid.map->isInitializing);
    // Even seeds leave the ground sound or damage a single module, and an island must still come
    // of that. Odd ones may fail, as long as the result and Initialized agree.
    if (seed % 2 == 0) CHECK(stands);
    REQUIRE(ToJson(*OwnedBuildings()) == ToJson(mine));
  }
}

TEST_CASE("whoever is sent to a damaged base lands there, and gets to the castle") {
  IslandScene raid("raid");
  for (const char* error : {"optional cell", "no module", "second module", "too far out", "no bridge", "many bridges",
                            "stands in another one", "no known kind"})
    AllowError(error);
  const std::vector<TrialOpponent> opponents = TrialOpponent::All();
  int sent = 0;
  for (int seed = 0; seed < FewOrMany(36, 900); ++seed) {
    CAPTURE(seed);
    IslandMap island = opponents[size_t(seed) % opponents.size()].island;
    ModuleData& module = island.first.moduleDatas[size_t(seed / 3 % 3)];
    std::vector<SerializedVector2>& bridges = island.first.bridgePositions;
    Damager damager(seed);
    // The shifts below come from the shared random source, so it is seeded anew to make a captured
    // seed repeat its case.
    SeedRandom(uint64_t(seed));
    if (seed % 3 == 0) module = damager.Readable(module);
    if (seed % 3 == 1) bridges = damager.Readable(bridges);
    if (seed % 3 == 2) {
      // Odd seeds shift a bridge and even ones a module. Seed 5 gives 5 / 3 = 1 and moves the
      // second bridge, seed 8 gives 2 and moves the third module.
      SerializedVector2& moved = seed % 2 ? bridges[size_t(seed / 3 % 3)] : module.position;
      moved.x += engineRandom.Float(-12, 12), moved.y += engineRandom.Float(-4, 4);
    }
    // The records alone decide who may be sent here, before anything is built. Whatever passes has
    // to load and be walkable, so a check that is too generous shows up below.
    if (!GroundOf(island).CanBeRaided()) continue;
    REQUIRE(raid.Load(island));
    raid.Frame(2);
    CHECK(RaidersReachCastle(*raid.map));
    ++sent;
  }
  // Keeps the case from passing because nearly every base was turned away.
  CHECK(sent > 10);
}

TEST_CASE_FIXTURE(IslandScene, "a scene that closes while its island is built leaves no error") {
  const IslandMap island = Records();
  for (int frames : {0, 1, 2, 4, 7, 8}) {
    // The task is kept and not awaited, so the island is still being built when its scene goes
    // away. The frame counts stop it at different stages.
    Task<bool> load = map->LoadMap(island.first, island.second, true, true, 2 + frames % 4);
    Frame(frames);
    Node* model = &GetAsset<Node>("map/base_island");
    Destroy(map->node->Parent());
    // The load has to run to its end although its map is gone; only then can it be seen whether it
    // left cells behind.
    Await(std::move(load));
    Frame();
    CHECK_FALSE(Find<Tile>());
    // The old map was destroyed with its parent, so the next round gets a fresh copy.
    map = Copy(*model)->GetInChildren<PvPMapManager>();
  }
}

TEST_CASE("in a raid the ship docks, the heroes appear at the last bridge, and the fight begins") {
  IslandScene raid("raid");
  CHECK_FALSE(BattleController::IsGamePlaying());
  REQUIRE(raid.Within(2, [] { return !BattleController::ListHeroesAll().empty(); }));
  raid.Pass(0.5f);
  // The bar is found while the heroes have appeared but the fight has not begun, which is the one
  // moment when it must still be hidden.
  const Node& bar = *BattleController::ListHeroesAll()[0]->node->GetInChildren<HealthUI>(true)->node;
  CHECK_FALSE(bar.IsActive());
  REQUIRE(raid.Within(8, BattleController::IsGamePlaying));
  raid.Pass(0.5f);
  CHECK(bar.IsActive());
  CHECK(raid.map->UI());
  CHECK(glm::distance(BattleController::ListHeroesAll().at(0)->Position(), raid.map->playerSpawnPos) < 1);
  std::vector<float> times;
  for (const Ref<Module>& module : raid.map->GetAllModules())
    times.push_back(module->node->GetInChildren<NeutralSpawner>()->timeBeforeAutoStart);
  // The list runs from the castle to the frontier, so the module nearest the ship wakes first,
  // after 120, and the castle last, after 240.
  CHECK(times == std::vector<float>{240, 180, 120});

  std::vector<ModuleType> entered;
  raid.map->OnModuleEntered.Add([&](Module& module) { entered.push_back(module.type); });
  // A bare collider with the tag and layer of a player is enough to enter a module, and three
  // frames inside it must report the entry once.
  NewNode("Scout")->Add<SphereCollider>()->node->tag = Tag("Player");
  FindNode("Scout")->SetLayer(Layer("Player"));
  FindNode("Scout")->SetPosition(raid.Part(ModuleType::Outskirt).GetBounds().Center() + up);
  raid.Frame(3);
  CHECK(entered == std::vector{ModuleType::Outskirt});
}

TEST_CASE_FIXTURE(IslandScene, "a building is lifted and put down: cells, room and the player's record follow") {
  Module &castle = Part(ModuleType::Castle), &outskirt = Part(ModuleType::Outskirt);
  BaseBuilding& tower = *map->allBuildings[1];
  const BuildingDataEntry& kind = *ServiceContainer::instance->GetEntryById(tower.buildingId);
  const BuildingPlacementViewModel& model = *ServiceContainer::instance->mapService->GetBuildingModel(tower.id);
  // Looked up before the tower moves, because it is derived from where the tower stands.
  const Tile& before = *castle.GetLeftBottomTile(tower.Position(), kind.size);
  const int used = castle.UsedCapacity();
  CHECK(castle.TotalCapacity() == map->GetBuildingConfigFromRemote(1, 1)->listModuleSpacePoints[0]);
  CHECK_FALSE(map->CanPlaceObjectAt(before, kind.size));

  map->MoveObject(kind, tower);
  // Lifting gives back the room and the cells at once, while the player's record waits for the
  // tower to be put down.
  CHECK(castle.UsedCapacity() == used - kind.spacePoints);
  CHECK(map->CanPlaceObjectAt(before, kind.size));
  CHECK(model.active);  // until it is stored

  Tile& target = *outskirt.GetCenterTile();
  tower.node->SetPosition(target.node->Position());
  map->PlaceObject(tower, target);
  map->RefreshAllMapSpacePoint();
  // The target is the lowest cell of the footprint, and the tower's own position is its middle, 1
  // further on in x and z.
  CHECK(tower.Position() == target.node->Position() + Vec3(1, 0, 1));
  CHECK(outskirt.GetTile(target.position + 1)->BuildingRef == &tower);
  CHECK(outskirt.UsedCapacity() == kind.spacePoints);
  CHECK((model.active && model.module == ModuleType::Outskirt && Int2(Vec2(model.position)) == target.position));
  PlacementSystem::instance->GetPreviewSystem()->previewObject = &tower;
  // Asked about the middle of the previewed building, the map answers with the cell that its
  // footprint starts from, not the one under that point.
  CHECK(map->GetTileAtPosition(tower.Position()) == &target);

  map->UpdateAllCapacity({0, 1, 0}, {0, outskirt.TotalCapacity(), 0});
  map->RefreshAllMapSpacePoint();
  CHECK(outskirt.node->GetInChildren<Label>(true)->Text() == SpriteDataManager::MarkAsTooLittle("4") + " / 1");
  map->UpdateGridMats();
  const auto blocked = Find<BaseCameraController>()->node->GetInChildren<MeshRenderer>(true)->GetMaterial().GetVectors(
      Parameter("_Blocked"));
  // One module has more in it than it has room for, so there is one blocked area, and its z is the
  // near edge of the outskirt.
  REQUIRE(blocked.size() == 1);
  CHECK(blocked[0].z == outskirt.GetBounds().min.z);
}

TEST_CASE_FIXTURE(IslandScene, "designers build and export islands, and the player's own records stay as they are") {
  // Kept as text, so it cannot change along with the list it came from.
  const std::string mine = ToJson(*OwnedBuildings());
  const IslandMap island = Records();
  BuildingDataContainer buildings = island.second;
  buildings.buildingDatas[1].position = {90, 90};
  buildings.buildingDatas.push_back({{}, 9, 777});
  REQUIRE(Await(map->LoadEditorMap(island.first, buildings, true, 2)));
  const BuildingDataContainer exported = map->GetEditorBuildingData();
  // One record was added and two cannot be placed, the one at 90, 90 and the one of kind 777, so
  // one fewer than before is exported.
  REQUIRE(exported.buildingDatas.size() == island.second.buildingDatas.size() - 1);
  // The ids close the gap: what was record 2 now stands second and has the ID 1.
  CHECK(exported.buildingDatas[1].ID == 1);
  CHECK(exported.buildingDatas[1].buildingId == buildings.buildingDatas[2].buildingId);
  CHECK(exported.buildingDatas[1].position == buildings.buildingDatas[2].position);
  CHECK(map->GetSerializedMapData() == ToJson(island.first));

  map->EditorRemoveObject(*Part(ModuleType::Castle).Buildings()[0]);
  CHECK(map->GetEditorBuildingData().buildingDatas.size() == exported.buildingDatas.size() - 1);

  Await(map->GenerateMap(int(MapType::Random), int(EditorModuleType::Castle) | int(EditorModuleType::Frontier), 3));
  REQUIRE(map->GetAllModules().size() == 2);
  // With two modules chosen the frontier has index 1, so an index matches ModuleType only on a
  // full island.
  CHECK(map->GetAllModules()[1]->type == ModuleType::Frontier);
  ExpectError("no module has the map type 9");
  Await(map->GenerateMap(9, int(EditorModuleType::All), 3));
  // Follows the failed call directly, which shows that an unknown map type does not spoil the next
  // island.
  REQUIRE(Await(map->GenerateMap()));
  CHECK(map->GetAllModules().size() == 3);
  CHECK(ToJson(*OwnedBuildings()) == mine);
}

TEST_CASE_FIXTURE(IslandScene, "bridges keep their landings free, and ways and strewn places respect them") {
  REQUIRE(Load(TrialOpponent::All()[0].island));
  const Vec3 first = map->SpawnedBridges()[0]->Position(), last = map->SpawnedBridges()[2]->Position();
  const Tile& landing = *map->GetTileConnectToBridge(first, true);
  CHECK(landing.position == Int2(7, 0));  // the later of two that are as near
  CHECK_FALSE(landing.behindWall->ActiveSelf());
  // The flag chooses the side of the bridge. Past the last bridge there is no module on this side,
  // so the next check gets null.
  CHECK(map->GetTileConnectToBridge(first, false)->module->type == ModuleType::Outskirt);
  CHECK_FALSE(map->GetTileConnectToBridge(last, false));
  CHECK(std::ranges::count_if(landing.module->Tiles(), [](auto& cell) { return cell->isNearBridge; }) == 6);
  CHECK(map->CheckObjectOutOfMap(1, landing));
  // The even side starts at the given cell, x from 5 to 6, and the odd side lies around it, y from
  // 4 to 6.
  CHECK(map->CalculatePositions(Int2(5, 5), {2, 3}) ==
        std::vector<Int2>{{5, 4}, {5, 5}, {5, 6}, {6, 4}, {6, 5}, {6, 6}});

  const Vec3 top(5, 0, 8), bottom = Part(ModuleType::Frontier).node->Position();
  for (auto [from, to] : {std::pair(top, bottom), std::pair(bottom, top)}) {
    const std::vector<Vec3> way = map->GetPathThroughBridges(from, to);
    REQUIRE(way.size() == 8);
    CHECK(way.back() == to);
    // Points 1 and 2, and points 4 and 5, are the two ends of a crossing. Each is 6 long, and its
    // sign turns with the direction of the walk.
    for (size_t i : {1, 4}) {
      CHECK(way[i + 1] - way[i] == Vec3(0, 0, from == top ? -6 : 6));
      CHECK(std::abs(way[i].x) <= 0.91f);
    }
  }
  CHECK(map->GetPathThroughBridges(top, Vec3(0)).size() == 2);

  CHECK(map->GetListRandomPositions(bottom, top, 3, 0).empty());
  const std::vector<Vec3> places = map->GetListRandomPositions(bottom, top, 5, 2);
  CHECK(places.size() == 5);
  for (Vec3 place : places) CHECK(place.z < first.z);
  // Asking for more places than fit must end with fewer of them instead of searching on.
  CHECK(map->GetListRandomPositions(bottom, top, 9999, 2).size() < 9999);
  CHECK(map->GetListRandomPositions({0, 0, 99}, {0, 0, 99}, 4, 2).size() == 4);
}

TEST_CASE_FIXTURE(IslandScene, "another theme at home builds the same island anew") {
  const IslandMap before = Records();
  // Each number is both the theme and the frames it is given, so the next choice comes before the
  // earlier island needs to be finished. The last choice, 4, must win.
  for (int impatient : {3, 5, 2}) {
    map->SelectTheme(impatient, true);
    Frame(impatient);
  }
  Await(map->SelectTheme(4, true));
  CHECK(map->Initialized());
  CHECK(PlacementSystem::instance->canUpdate);
  CHECK(map->GetPropManager()->propConfig->key.ends_with("frost_shore"));
  CHECK(ToJson(Records().first) == ToJson(before.first));
  // A build that was overtaken must leave none of its buildings standing beside the new ones.
  CHECK(FindAll<BaseBuilding>().size() == before.second.buildingDatas.size());
  // Each bridge on the way adds three points to the start and the end: 2 + 3 * 3 = 11 here,
  // against 8 for two bridges and 2 for none.
  CHECK(map->GetPathThroughBridges(Vec3(0), map->playerSpawnPos - Vec3(0, 0, 9)).size() == 11);
}

TEST_CASE("modules placed by hand keep all their cells, open toward their bridges and forbid nothing") {
  IslandScene stage("module_stage");
  for (Tile* cell : FindAll<Tile>(true)) CHECK((cell->node->IsActive() && !cell->isNearBridge));
  CHECK_FALSE(stage.map->GetTileConnectToBridge({11, 0, 11}, false)->frontWall->ActiveSelf());
  CHECK(glm::distance(FindPath(stage.map->playerSpawnPos, {10, 0, 28}).back(), {10, 0, 28}) < 0.5f);
}

TEST_CASE_FIXTURE(IslandScene, "the home loader asks again when the island fails, and only then frees the camera") {
  // These are copies, so the ground can be put back after the profile has lost its modules and the
  // scene has been replaced.
  const auto [ground, buildings] = Records();
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.profile->buildings = map->GetListBuildingsData();
  // Buildings without any module make the first load fail.
  app.profile->moduleDatas.clear();
  auto service = std::make_shared<MapDataManagementService>();
  service->Setup(app.profile);
  ServiceContainer::instance->mapService = service;
  app.isLoggedIn = CloudManager::instance->initialized = true;
  ExpectError("has no module");
  // The fade is begun here, and the failed load has to end it, or the question would stay hidden
  // behind it.
  TransitionFX::Instance()->StartFade();
  LoadScene("home_island");
  REQUIRE(Within(5, [] { return NotificationController::instance->IsShowing(); }));
  CHECK(Within(3, [] { return !TransitionFX::Instance()->isShowing; }));
  CHECK_FALSE(Find<BaseCameraController>()->IsEnabled());

  for (const ModuleData& one : ground.moduleDatas)
    app.profile->moduleDatas.push_back({{}, one.type, one.removedIndices, one.variantId, one.position});
  app.profile->bridgePositions = ground.bridgePositions;
  // The service is set up again from the mended profile before the loader runs a second time.
  service->Setup(app.profile);
  Await(Find<HomeMapLoader>()->LoadMap());
  CHECK(Find<BaseCameraController>()->IsEnabled());
  CHECK(ToJson(PvPMapManager::Instance()->GetMapData()) == ToJson(ground));
  Pass(4);  // the ship docks without a squad
  app.isLoggedIn = false;
}
