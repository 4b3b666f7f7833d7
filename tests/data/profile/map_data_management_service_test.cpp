/*
 * Checks the service that turns the buildings and modules of a profile into the map to show, and
 * writes changes back. Setup ties it to a profile or to a bare list of buildings, LoadMapData
 * gives the view, and SaveBuildings stores the list that the service holds. ParseServerMapData
 * builds the same kind of view from another player's formation and needs no Setup.
 */
#include "game/data/profile/map_data_management_service.h"

#include "game/data/profile/battle_records.h"
#include "tests/data/tables/test_campaign.h"

using namespace Varnholt;
using Qov::ProfileSyncTag;

namespace {

// Positions in the view are whole numbers, so the text shows how each one was cut down to its
// tile.
std::string Shown(const BuildingDataContainer& buildings) {
  std::string text;
  for (const BuildingData& building : buildings.buildingDatas)
    text += std::to_string(building.ID) + "@" + std::to_string(building.position.x) + "," +
            std::to_string(building.position.y) + " level " + std::to_string(building.level) + "; ";
  return text;
}

}  // namespace

TEST_CASE("the island shows the buildings that stand on it, and keeps the others") {
  TestLoop loop;
  TestCampaign campaign{5};
  VnUserProfile& profile = campaign.Profile();
  profile.castleLevel = 4;
  profile.buildings = {{{}, 1, 12, {3.9f, -2.7f}, ModuleType::Castle, true},
                       {{}, 2, 13, {1, 1}, ModuleType::Castle, false},
                       {{}, 3, 14, {2, 0}, ModuleType::Frontier, true}};
  profile.moduleDatas = {{{}, ModuleType::Outskirt, {4, 2}, "meadow", {1, 2}, 9}};
  profile.bridgePositions = {{5, 6}};

  MapDataManagementService island;
  island.Setup(campaign.app.profile);
  const auto [map, shown] = island.LoadMapData();
  // 3.9 and -2.7 become 3 and -2, cut towards zero, not down to -3. Building 2 isn't active and
  // stays out, and each level is the castle's 4.
  CHECK(Shown(shown) == "1@3,-2 level 4; 3@2,0 level 4; ");
  CHECK(map.moduleDatas[0].variantId == "meadow");
  CHECK(map.moduleDatas[0].removedIndices == std::vector{4, 2});
  CHECK(map.bridgePositions == profile.bridgePositions);

  island.GetBuildingModel(2)->active = true;  // the profile's own
  island.SaveBuildings();
  CHECK(profile.buildings[1].active);
  CHECK(Shown(island.LoadMapData().second) == "1@3,-2 level 4; 2@1,1 level 4; 3@2,0 level 4; ");
  CHECK(campaign.app.SyncTags().Contains(ProfileSyncTag::Map));
  CHECK(!island.GetBuildingModel(4));

  island.OnUpgradeCastleLevel(6);
  CHECK(Shown(island.LoadMapData().second) == "1@3,-2 level 6; 2@1,1 level 6; 3@2,0 level 6; ");

  auto bought = std::make_shared<PlacedBuildings>(profile.buildings);
  bought->push_back({{}, 4, 15, {0, 0}, ModuleType::Castle, true});
  island.SetListOwnedBuildings(bought);
  // The longer list doesn't reach the profile until SaveBuildings; after that the service works on
  // the profile's own list again.
  CHECK(profile.buildings.size() == 3);
  island.SaveBuildings();
  CHECK(profile.buildings.size() == 4);
  CHECK(island.GetListOwnedBuildings().get() == &profile.buildings);

  island.Setup(std::make_shared<PlacedBuildings>(PlacedBuildings{{{}, 8, 1, {1, 2}, ModuleType::Castle, false}}));
  // A bare list brings no castle level, so 1 is shown, and building 8 appears although it isn't
  // active.
  CHECK(Shown(island.LoadMapData().second) == "8@1,2 level 1; ");
}

TEST_CASE("the island's store keeps no team") {
  MapDataManagementService island;
  CHECK_THROWS(island.GetTeam());
  CHECK_THROWS(island.UpdateTeam({}));
}

TEST_CASE("another player's island has the modules that it came with") {
  PlayerFormation formation;
  formation.castleLevel = 3;
  // emplace() makes a module present; the third one is left empty and gives no entry, hence two
  // below.
  formation.castle.emplace().variantId = "keep";
  formation.frontier.emplace().x = 7;
  formation.buildings = {{{}, 5, 1.9f, -1.9f, 12, MapModuleType::Frontier}};
  const auto [map, buildings] = MapDataManagementService::ParseServerMapData(formation);
  REQUIRE(map.moduleDatas.size() == 2);
  CHECK(map.moduleDatas[0].variantId == "keep");
  CHECK(map.moduleDatas[1].type == ModuleType::Frontier);
  CHECK(map.moduleDatas[1].position.x == 7);
  CHECK(Shown(buildings) == "5@1,-1 level 3; ");
  CHECK(buildings.buildingDatas[0].module == int(ModuleType::Frontier));
}
