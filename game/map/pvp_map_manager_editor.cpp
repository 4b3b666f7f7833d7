/*
 * Builds islands for the map editor, either from freshly drawn modules or from saved records, and
 * turns the result back into JSON. Each way in clears the old map, selects a theme and loads the
 * reference data before it lays modules, because the later steps read moduleRef, buildingRef and
 * propManager. Bridges have to be there before DressEditorIsland, which clears trees around them
 * and then adds the props. Buildings come last, as they need the cells of finished modules.
 */
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/random/random.h"
#include "game/buildings/base_building.h"
#include "game/buildings/building_data_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/map/module.h"
#include "game/map/module_reference.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/prop_manager.h"
#include "game/map/themes/theme_config.h"

namespace Varnholt {

void PvPMapManager::ClearEditorMap() {
  ResetMap();
  for (Node* child : node->Children()) DestroyNow(child);
}

Task<> PvPMapManager::SelectEditorTheme(int id) {
  InitTheme(id);
  co_await propManager->ResetEditorProps();
  co_await propManager->Init(true);
  GoOn();
}

// ---- new land

Task<bool> PvPMapManager::GenerateMap() {
  // The steps are kept in a local variable because a coroutine lambda reads its captures from the
  // closure, which has to outlive every suspension inside Build.
  const std::function<Task<>()> steps = [this]() -> Task<> {
    ClearEditorMap();
    co_await SelectEditorTheme(ThemeConfig::firstTheme);
    co_await LoadDataFromReference();
    const std::vector<ModuleEntry>& castles = moduleRef->castleVariants;
    // The type of the map comes from one castle variant drawn by chance, and is set before the
    // modules are laid.
    _mapType = int(castles.at(size_t(engineRandom.Below(int(castles.size())))).moduleType);
    co_await ChainEditorModules(int(EditorModuleType::All));
    co_await FinishIsland();
  };
  const bool stands = co_await Build(steps);
  if (!stands) co_return false;
  if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
  Log(GetSerializedMapData());
  Log(GetSerializedBuildingData());
  co_return true;
}

// Failures end here: a cancelled run is silent, others are logged, and the caller gets no result
// to test. Whatever was laid until then stays until the next ClearEditorMap.
Task<> PvPMapManager::GenerateMap(int mapType, int moduleType, int theme) {
  try {
    ClearEditorMap();
    co_await SelectEditorTheme(theme);
    co_await LoadDataFromReference();
    _mapType = mapType;
    co_await ChainEditorModules(moduleType);
    // Dressing asks for MapCenter, which throws on an island without modules, as when moduleType
    // selects none.
    if (!_spawnedModules.empty()) co_await DressEditorIsland();
  } catch (const Cancelled&) {
  } catch (...) {
    LogError("while land was laid", std::current_exception());
  }
}

Task<> PvPMapManager::ChainEditorModules(int moduleType) {
  // The pairs hold references into moduleRef, so it must stay loaded while the modules are
  // awaited. They are laid in the order written here.
  const std::pair<EditorModuleType, const std::vector<ModuleEntry>&> parts[] = {
      {EditorModuleType::Castle, moduleRef->castleVariants},
      {EditorModuleType::Outskirt, moduleRef->outskirtVariants},
      {EditorModuleType::Frontier, moduleRef->frontierVariants}};
  for (const auto& [part, variants] : parts)
    if (moduleType == int(EditorModuleType::All) || (moduleType & int(part))) co_await InitModule(variants, false);
}

Task<> PvPMapManager::DressEditorIsland() {
  for (const Ref<Module>& module : _spawnedModules) {
    // Trees go before the meshes are updated, and for every module against every bridge, since a
    // bridge's radius may reach into the modules on both its sides.
    for (Vec3 bridge : _bridgePositions) module->RemoveTreesFromRadius(bridge, bridgeCheckRadius);
    module->CalculateSize();
    module->UpdateMeshes(*propManager);
  }
  co_await GenerateCenteredProps();
  co_await GeneratePoints();
  propManager->ReparentObjects();
}

// ---- from records

Task<bool> PvPMapManager::LoadEditorMap(MapData mapData, BuildingDataContainer buildingData, bool isLoadFromServer,
                                        int theme) {
  // Capturing by reference works because the parameters are taken by value: they live in this
  // coroutine's frame until Build is done.
  const std::function<Task<>()> steps = [&]() -> Task<> {
    ClearEditorMap();
    co_await SelectEditorTheme(theme);
    co_await LoadDataFromReference();
    co_await LoadEditorMapFromJson(mapData);
    co_await LoadEditorBuildingsFromJson(buildingData, isLoadFromServer);
  };
  co_return co_await Build(steps);
}

Task<> PvPMapManager::LoadEditorMapFromJson(MapData data) {
  CurrentMapData = data;
  _mapType = data.mapType;
  for (const ModuleData& record : data.moduleDatas) co_await InitModule(record);
  // Records keep the ground plane in two numbers, so their y is the z of the world. The bridges
  // must be spawned before the dressing, which clears trees around them and measures the ship's
  // lane from the last one.
  for (SerializedVector2 bridge : data.bridgePositions) SpawnBridge({bridge.x, 0, bridge.y});
  co_await DressEditorIsland();
  SpawnShip();
}

Task<> PvPMapManager::LoadEditorBuildingsFromJson(BuildingDataContainer data, bool isLoadFromServer) {
  for (const BuildingData& record : data.buildingDatas) {
    const BuildingDataEntry* entry = buildingRef->GetEntryById(isLoadFromServer ? record.buildingId : record.ID);
    Module* module = ModuleOfType(record.module);
    // Records whose kind, module or cell can't be found are passed over without a message, and the
    // rest are still loaded.
    const Tile* anchor = entry && module ? module->GetTile(record.position) : nullptr;
    if (!anchor) continue;
    const Vec3 place = GetCenterPosition(anchor->node->Position(), entry->size);
    Node* model = co_await LoadTemplate(entry->buildingRef);
    auto* building = Copy(*model, place, FromDegrees(Vec3(0)), module->node)->Get<BaseBuilding>();
    module->Occupy(*building, CalculatePositions(record.position, entry->size));
  }
}

// ---- and back

BuildingDataContainer PvPMapManager::GetEditorBuildingData() const {
  BuildingDataContainer data;
  for (const Ref<Module>& module : _spawnedModules)
    for (const Ref<BaseBuilding>& building : module->Buildings()) {
      const Int2 size = EntryOf(building->buildingId).size;
      const Tile* anchor = module->GetLeftBottomTile(building->Position(), size);
      // A building may stand over another module than the one that lists it. Its own is asked
      // first, then the others, and the record names the module on which the anchor was found.
      for (const Ref<Module>& other : _spawnedModules)
        if (!anchor) anchor = other->GetLeftBottomTile(building->Position(), size);
      if (!anchor) continue;
      // The ID is a running number from 0, taken from the size before the record is added.
      // Buildings without an anchor are skipped earlier and so leave no gap.
      data.buildingDatas.push_back({{},
                                    int(data.buildingDatas.size()),
                                    building->buildingId,
                                    int(anchor->module->type),
                                    SerializedVector2Int(anchor->position),
                                    building->level});
    }
  return data;
}

std::string PvPMapManager::GetSerializedMapData() const { return ToJson(GetMapData()); }
std::string PvPMapManager::GetSerializedBuildingData() const { return ToJson(GetEditorBuildingData()); }

void PvPMapManager::EditorRemoveObject(BaseBuilding& building) {
  Module* module = GetModuleByPos(building.Position());
  if (!module) return;
  std::vector<Int2> held;
  // The cells are found by who holds them and not from the building's position, so this still
  // works after it was dragged, provided that it is over the same module.
  for (const Ref<Tile>& cell : module->Tiles())
    if (cell->BuildingRef == &building) held.push_back(cell->position);
  module->UnassignBuilding(building, held);
}

}  // namespace Varnholt
