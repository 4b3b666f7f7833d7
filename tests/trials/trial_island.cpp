#include "tests/trials/trial_island.h"

#include "engine/assets/text_asset.h"
#include "engine/data/json.h"
#include "engine/graphics/renderer.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/buildings/editor/placement_system.h"
#include "game/data/service_container.h"
#include "game/map/cameras/base_camera_controller.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/theme_config.h"
#include "game/pvp/match_making_manager.h"
#include "server/content/content.h"

namespace Varnholt {

static PvPMapManager& TriedMap() { return *PvPMapManager::Instance(); }

std::vector<MatchMakingResponse> TrialOpponent::Matches() {
  return FromJson<std::vector<MatchMakingResponse>>(GetAsset<TextAsset>("opponents").text);
}

std::vector<TrialOpponent> TrialOpponent::All() {
  std::vector<TrialOpponent> all;
  for (const MatchMakingResponse& match : Matches())
    all.push_back({match.defender->nickName, MapDataManagementService::ParseServerMapData(*match.playerFormation),
                   match.playerFormation->themeId});
  return all;
}

BuildingDataContainer TrialIsland::FirstBuildings() {
  BuildingDataContainer owned;
  for (const BuildingPlacementViewModel& one : GetAsset<Server::DesignFile>("new_players").firstBuildings)
    owned.buildingDatas.push_back(
        {{}, one.id, one.buildingId, int(one.module), SerializedVector2Int(Int2(Vec2(one.position))), 1});
  return owned;
}

/// What is shown counts as the player's own.
void TrialIsland::Show(const std::string& name) {
  PvPMapManager& map = TriedMap();
  const MapData land = map.GetMapData();
  const std::shared_ptr<VnUserProfile>& profile = Qov::QovApp::Instance().profile;
  profile->mapType = land.mapType;
  profile->moduleDatas = ModulesOf(land);
  profile->bridgePositions = land.bridgePositions;
  profile->buildings = map.GetListBuildingsData();
  profile->castleLevel = map.GetBuildingData().buildingDatas.at(0).level;
  profile->themeId = themeId;
  auto service = std::make_shared<MapDataManagementService>();
  service->Setup(profile);
  ServiceContainer::instance->mapService = service;
  PlacementSystem::instance->SetEnabled(false);
  PlacementSystem::instance->SetEnabled(true);
  caption->SetText(name);
  camera->SetEnabled(true);
  map.SetGrid(grid.Get());
  map.UpdateGridMats();
  map.SetActiveCapacityTexts(grid->node->ActiveSelf());
}

Task<> TrialIsland::Generate() {
  const bool stands = co_await TriedMap().GenerateMap(FirstBuildings(), false);
  if (!stands) co_return;
  themeId = ThemeConfig::firstTheme;
  TriedMap().RepositionInitializeMap();
  Show("A new island");
}

Task<> TrialIsland::Rebuild() {
  const IslandMap stored = ServiceContainer::instance->mapService->LoadMapData();
  const bool stands = co_await TriedMap().LoadMap(stored.first, stored.second, false, false, themeId);
  if (stands) Show("The same again");
}

Task<> TrialIsland::NextOpponent() {
  const std::vector<TrialOpponent> all = TrialOpponent::All();
  const TrialOpponent& one = all[opponents++ % all.size()];
  const bool stands = co_await TriedMap().LoadMap(one.island.first, one.island.second, false, true, one.themeId);
  if (!stands) co_return;
  themeId = one.themeId;
  Show(one.name);
}

Task<> TrialIsland::NextTheme() {
  if (TriedMap().isInitializing) co_return;
  themeId = TriedMap().GetThemeData(themeId + 1) ? themeId + 1 : ThemeConfig::firstTheme;
  co_await TriedMap().SelectTheme(themeId, true);
  if (IsAlive() && TriedMap().Initialized()) Show("Theme " + std::to_string(themeId));
}

void TrialIsland::ToggleGrid() {
  TriedMap().SetActiveAllGridVisualizations(!grid->node->ActiveSelf());
  TriedMap().SetActiveCapacityTexts(grid->node->ActiveSelf());
}

void TrialRaid::OnStart() {
  MatchMakingManager::Instance()->SetMatchData(TrialOpponent::Matches().at(0));
  MatchMakingManager::Instance()->EnterBattle();
}

}  // namespace Varnholt
