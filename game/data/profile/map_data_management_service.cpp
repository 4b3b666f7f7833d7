/*
 * Keeps a copy of the island for showing, next to the shared list of buildings that the player
 * owns, and converts to and from the records of the profile and of other players. One of the Setup
 * calls, or SetListOwnedBuildings, has to come before anything that reads the list, which is null
 * until then. Edits to the list reach the shown copy only through Setup or SaveBuildings.
 */
#include "game/data/profile/map_data_management_service.h"

#include "engine/base/log.h"
#include "game/backend/qov_app.h"
#include "game/data/profile/battle_records.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

namespace {

// Cuts towards zero: 3.7 becomes 3, and -0.5 becomes 0.
SerializedVector2Int TileAt(float x, float y) { return {int(x), int(y)}; }

BuildingData OnMap(const BuildingPlacementViewModel& building, int level) {
  return {
      {},   building.id, building.buildingId, int(building.module), TileAt(building.position.x, building.position.y),
      level};
}

BuildingDataContainer ActiveOnMap(const PlacedBuildings& buildings, int level) {
  BuildingDataContainer container;
  for (const BuildingPlacementViewModel& building : buildings)
    if (building.active) container.buildingDatas.push_back(OnMap(building, level));
  return container;
}

/// The profile's own list, which keeps the profile alive.
std::shared_ptr<PlacedBuildings> ListIn(const std::shared_ptr<VnUserProfile>& profile) {
  // The pointer shares the profile's count but points at its member, so nothing is copied and
  // edits land in the profile itself.
  return {profile, &profile->buildings};
}

}  // namespace

std::vector<MapModuleViewModel> ModulesOf(const MapData& map) {
  std::vector<MapModuleViewModel> modules;
  for (const ModuleData& module : map.moduleDatas)
    modules.push_back({{}, module.type, module.removedIndices, module.variantId, module.position});
  return modules;
}

void MapDataManagementService::Setup(std::shared_ptr<VnUserProfile> profile) {
  buildings = ListIn(profile);
  mapData = {{}, profile->mapType, {}, profile->bridgePositions};
  for (const MapModuleViewModel& module : profile->moduleDatas)
    mapData.moduleDatas.push_back({{}, module.type, module.position, module.removedIndices, module.variantId});
  buildingDataContainer = ActiveOnMap(profile->buildings, profile->castleLevel);
}

// The map's parts and bridges stay as they were, and buildings that aren't active are shown too.
// The list must not be null.
void MapDataManagementService::Setup(std::shared_ptr<PlacedBuildings> owned) {
  buildings = std::move(owned);
  buildingDataContainer = {};
  for (const BuildingPlacementViewModel& building : *buildings)
    buildingDataContainer.buildingDatas.push_back(OnMap(building, 1));
}

IslandMap MapDataManagementService::LoadMapData() {
  Log("LoadMapData");
  return {mapData, buildingDataContainer};
}

void MapDataManagementService::OnUpgradeCastleLevel(int castleLevel) {
  for (BuildingData& building : buildingDataContainer.buildingDatas) building.level = castleLevel;
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Map, true);
  QovApp::Instance().SyncChangedData();
}

// The pointer is taken by value: SaveBuildings() passes the member, and this copy keeps that list
// alive while the member is set anew.
void MapDataManagementService::SaveBuildings(std::shared_ptr<PlacedBuildings> owned) {
  QovApp& app = QovApp::Instance();
  buildingDataContainer = ActiveOnMap(*owned, CastleLevel());
  app.profileService.SaveBuildingsLocal(*owned);
  // From here on the member is the profile's list; pointers that GetBuildingModel gave into
  // another list last only as long as that one has an owner.
  buildings = ListIn(app.profile);
  app.SyncChangedData();
}

// The pointer leads into the vector and lasts until the list grows or is replaced. The first match
// counts, active or not.
BuildingPlacementViewModel* MapDataManagementService::GetBuildingModel(int id) {
  for (BuildingPlacementViewModel& building : *buildings)
    if (building.id == id) return &building;
  return nullptr;
}

int MapDataManagementService::CastleLevel() { return QovApp::Instance().profile->castleLevel; }

std::vector<int> MapDataManagementService::GetTeam() { throw std::logic_error("the island keeps no team"); }
void MapDataManagementService::UpdateTeam(const Map<int, int>&) { throw std::logic_error("the island keeps no team"); }

IslandMap MapDataManagementService::ParseServerMapData(const PlayerFormation& playerFormation) {
  IslandMap island;
  auto& [map, buildings] = island;
  map.bridgePositions = playerFormation.bridges;
  int type = int(ModuleType::Castle);
  for (const PlayerMapModuleDto* module : playerFormation.Modules()) {
    if (module)
      map.moduleDatas.push_back(
          {{}, ModuleType(type), {module->x, module->y}, module->removedIndices, module->variantId});
    // An absent part counts as well, so that those after it keep their type.
    ++type;
  }
  for (const PlayerMapBuildingDto& building : playerFormation.buildings)
    buildings.buildingDatas.push_back({{},
                                       building.id,
                                       building.buildingId,
                                       int(building.module),
                                       TileAt(building.x, building.y),
                                       playerFormation.castleLevel});
  return island;
}

PlayerFormation MapDataManagementService::ToFormation(const IslandMap& island) {
  const auto& [map, buildings] = island;
  PlayerFormation base;
  base.bridges = map.bridgePositions;
  // The order has to be that of ModuleType, whose value is the index here.
  std::optional<PlayerMapModuleDto>* parts[] = {&base.castle, &base.outskirt, &base.frontier};
  // A type below zero becomes a huge size_t and is left out like one past the end. Of two with the
  // same type the later one stays.
  for (const ModuleData& one : map.moduleDatas)
    if (size_t(one.type) < std::size(parts))
      *parts[size_t(one.type)] = {{}, one.position.x, one.position.y, one.removedIndices, one.variantId};
  for (const BuildingData& one : buildings.buildingDatas)
    base.buildings.push_back(
        {{}, one.ID, float(one.position.x), float(one.position.y), one.buildingId, MapModuleType(one.module)});
  return base;
}

}  // namespace Varnholt
