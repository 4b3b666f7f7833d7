/*
 * Turns the island into records and records back into an island. Modules have to be loaded before
 * buildings, because each building is placed on a cell of a module that already stands. Records
 * are checked on the way in: what is too far out, unknown or without room is logged and left out,
 * while the castle gets a second chance. Erect is the one place here where a building is made, and
 * through the castle it also sets how much room the modules offer.
 */
#include "engine/base/log.h"
#include "game/buildings/base_building.h"
#include "game/buildings/building_data_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/data/profile/island_ground.h"
#include "game/data/profile/profile_records.h"
#include "game/map/module.h"
#include "game/map/module_reference.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

// ---- from the island

MapData PvPMapManager::GetMapData() const {
  MapData data{{}, _mapType, _spawnedModuleDatas, {}};
  // The stored records date from when the modules were laid, so the removed indices are read
  // afresh from the modules. Each record must still have its module on the island.
  for (ModuleData& record : data.moduleDatas) record.removedIndices = ModuleOfType(int(record.type))->RemovedIndices();
  for (Vec3 bridge : _bridgePositions) data.bridgePositions.emplace_back(bridge.x, bridge.z);
  return data;
}

BuildingDataContainer PvPMapManager::GetBuildingData() const {
  BuildingDataContainer data;
  for (const Ref<Module>& module : _spawnedModules)
    for (const Ref<BaseBuilding>& building : module->Buildings()) {
      if (!building) continue;
      const Tile* anchor = module->GetLeftBottomTile(building->node->Position(), EntryOf(building->buildingId).size);
      // A building without a cell stops the whole export, so that it isn't silently lost from the
      // saved island.
      if (!anchor) throw std::runtime_error(building->node->name + " stands on no cell of its module");
      data.buildingDatas.push_back({{},
                                    building->id,
                                    building->buildingId,
                                    int(module->type),
                                    SerializedVector2Int(anchor->position),
                                    building->level});
    }
  return data;
}

std::vector<BuildingPlacementViewModel> PvPMapManager::GetListBuildingsData() const {
  std::vector<BuildingPlacementViewModel> placed;
  for (const BuildingData& one : GetBuildingData().buildingDatas)
    placed.push_back(
        {{}, one.ID, one.buildingId, {float(one.position.x), float(one.position.y)}, ModuleType(one.module), true});
  return placed;
}

// ---- back to an island

static bool IsWithinReach(SerializedVector2 place) {
  const float farthest = IslandGround::farthestPlace;
  // The limit itself still counts as within reach. NaN fails both comparisons and is turned away
  // as well.
  const bool is = std::abs(place.x) <= farthest && std::abs(place.y) <= farthest;
  if (!is) LogError("a part of the island lies too far out at sea");
  return is;
}

Task<> PvPMapManager::LoadMapFromJson(MapData data) {
  CurrentMapData = data;
  _mapType = data.mapType;
  // All handles are requested before the first module is awaited, so the loads can overlap, though
  // the modules are then laid one after another.
  for (const ModuleData& record : data.moduleDatas)
    if (const ModuleEntry* variant = FindVariant(record.variantId))
      InSceneAssetManager::Instance()->LoadAssetHandle(variant->reference);
  for (const ModuleData& record : data.moduleDatas)
    if (IsWithinReach(record.position)) co_await InitModule(record);
  if (data.bridgePositions.size() > IslandGround::mostBridges) {
    LogError("the island has too many bridges");
    // Surplus bridges at the end of the list are cut. CurrentMapData was copied earlier and keeps
    // the full list.
    data.bridgePositions.resize(IslandGround::mostBridges);
  }
  for (SerializedVector2 bridge : data.bridgePositions)
    if (IsWithinReach(bridge)) SpawnBridge({bridge.x, 0, bridge.y});
  co_await FinishIsland();
}

Task<> PvPMapManager::LoadBuildingsFromJson(BuildingDataContainer data, bool init) {
  std::erase_if(data.buildingDatas, [&](const BuildingData& record) {
    const BuildingDataEntry* entry = buildingRef->GetEntryById(record.buildingId);
    // Records of unknown kind or module must go here, as the loop below calls EntryOf, which
    // throws, and dereferences ModuleOfType.
    if (!entry || !ModuleOfType(record.module)) {
      LogError("building " + std::to_string(record.ID) + " is of no known kind, or on no module");
      return true;
    }
    if (entry->buildingRef.IsEmpty()) {
      Log(entry->name + " can't be shown, and is left out");
      return true;
    }
    InSceneAssetManager::Instance()->LoadAssetHandle(entry->buildingRef);  // all at once
    return false;
  });
  // The others find their places beside the castle.
  if (init) std::ranges::stable_partition(data.buildingDatas, [](auto& one) { return one.buildingId == castleId; });

  int besideCastle = 0;
  // This points into data.buildingDatas, which must not be changed from here on.
  const BuildingData* homeless = nullptr;
  for (const BuildingData& record : data.buildingDatas) {
    Node* model = co_await LoadTemplate(EntryOf(record.buildingId).buildingRef);
    // The module is looked up after the await, so no reference to it is held across the
    // suspension.
    const Module& module = *ModuleOfType(record.module);
    Tile* anchor = init ? FirstPlaceOf(module, EntryOf(record.buildingId), record.position, besideCastle)
                        : module.GetTile(record.position);
    const bool isCastle = record.buildingId == castleId;
    // A castle needs its whole footprint free. For the others it is enough that no building holds
    // the anchor cell, so a saved place near a bridge is kept.
    if (anchor && (isCastle ? CanPlaceObjectAt(*anchor, EntryOf(castleId).size) : !anchor->BuildingRef)) {
      Erect(*model, record, *anchor);
      continue;
    }
    if (anchor && anchor->BuildingRef)
      LogError("building " + std::to_string(record.ID) + " stands in another one");
    else
      Log("building " + std::to_string(record.ID) + " has no ground to stand on");
    // The castle has to wait until all the others stand, so that the room searched for it below is
    // really free.
    if (isCastle) homeless = &record;
  }
  if (!homeless) co_return;  // no island goes without a castle
  const BuildingDataEntry& castle = EntryOf(castleId);
  if (Tile* room = FirstPlaceOf(*ModuleOfType(homeless->module), castle, Int2(0), besideCastle))
    Erect(*co_await LoadTemplate(castle.buildingRef), *homeless, *room);
}

/// Without a cell of its own left of the castle, then right of it; elsewhere in the middle. Where that is taken, as
/// near to it as there is room.
Tile* PvPMapManager::FirstPlaceOf(const Module& module, const BuildingDataEntry& entry, Int2 own,
                                  int& besideCastle) const {
  // A place of (0, 0) means that none was chosen. A cell that doesn't exist is treated the same
  // way.
  const Tile* wanted = own == Int2(0) ? nullptr : module.GetTile(own);
  for (const Ref<BaseBuilding>& building : module.Buildings())
    if (!wanted && building->buildingId == castleId)
      if (const Tile* castle = module.GetLeftBottomTile(building->node->Position(), EntryOf(castleId).size))
        wanted = module.GetTileFromCastle(castle->position, entry.size, 1, besideCastle++ == 0);
  const Int2 middle = wanted ? wanted->position : module.TileCount() / 2;
  auto rank = [&](const Tile& cell) {
    // Two more cells each way ask for a free border one cell wide. Pairs compare the flag first,
    // so a cell 6 away with a border beats one 1 away without; the wanted cell itself is exempt
    // and wins if the building fits there.
    const bool isCramped = cell.position != middle && !CanPlaceObjectAt(cell, Int2(entry.size) + 2);
    return std::pair(isCramped, glm::length(Vec2(cell.position - middle)));
  };
  Tile* nearest = nullptr;
  for (const Ref<Tile>& cell : module.Tiles())
    if (CanPlaceObjectAt(*cell, entry.size) && (!nearest || rank(*cell) < rank(*nearest))) nearest = cell.Get();
  return nearest;
}

void PvPMapManager::Erect(Node& model, const BuildingData& record, Tile& anchor) {
  const BuildingDataEntry& entry = EntryOf(record.buildingId);
  // With five configs a level of 7 becomes 5 and 0 becomes 1. The inner max is needed for a
  // building without configs, as std::clamp is undefined when the upper bound is below the lower.
  const int level = std::clamp(record.level, 1, std::max(int(entry.levelConfigs.size()), 1));
  const BuildingConfig* config = GetBuildingConfigFromRemote(entry.id, level);
  Module& module = *anchor.module;
  const Vec3 place = GetCenterPosition(anchor.node->Position(), entry.size);
  auto* building = Copy(model, place, FromDegrees(Vec3(0)), module.node)->Get<BaseBuilding>();
  building->Init(record.ID, entry.id, level, isLoadObjectStasFromServerConfig.Value() ? config : nullptr);
  allBuildings.push_back(building);
  module.AssignBuilding(*building, CalculatePositions(anchor.position, entry.size));
  module.UpdateCapacity(entry.spacePoints);
  // The signal goes out after cells and space points are set, so listeners find the building fully
  // in place.
  onAssignBuilding(record.ID, entry.id);

  if (entry.id != castleId || !config) return;
  // This reorders _spawnedModules itself, so no loop over that list may be running when a castle
  // is erected.
  std::ranges::stable_sort(_spawnedModules, {}, [](const Ref<Module>& one) { return one->type; });
  for (const Ref<Module>& one : _spawnedModules)
    if (size_t(one->type) < config->listModuleSpacePoints.size())
      one->AddCapacity(config->listModuleSpacePoints[size_t(one->type)]);
}

}  // namespace Varnholt
