/*
 * Translates between world positions, grid cells and the buildings that hold them, and keeps room,
 * grid display and camera in step with the island. A building is anchored at one cell:
 * CalculatePositions spreads its footprint from there and GetCenterPosition gives the matching
 * place for its model, so the two have to agree. MoveObject frees a building's cells and
 * PlaceObject takes new ones, each sending its signal. Modules are looked up by position on the
 * ground or by type, and a miss mostly ends a method quietly, whereas an unknown building kind
 * throws in EntryOf.
 */
#include "engine/graphics/camera.h"
#include "game/buildings/base_building.h"
#include "game/buildings/building_data_manager.h"
#include "game/buildings/editor/input_manager.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/editor/preview_system.h"
#include "game/map/cameras/camera_clamp.h"
#include "game/map/map_config.h"
#include "game/map/map_total_power.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/prop_manager.h"

namespace Varnholt {

// ---- footprints

std::vector<Int2> PvPMapManager::CalculatePositions(Int2 tilePos, Int2 objectSize) {
  std::vector<Int2> cells;
  // The anchor is the middle cell, or for an even size the lower of the middle two, as the halving
  // rounds down: size 3 covers -1 to 1 around it, size 4 covers -1 to 2. Cells beyond the module
  // are included, and callers have to test for them.
  for (int column = 0; column < objectSize.x; ++column)
    for (int row = 0; row < objectSize.y; ++row) cells.push_back(tilePos - (objectSize - 1) / 2 + Int2(column, row));
  return cells;
}

std::vector<Int2> PvPMapManager::CalculatePositions(Vec3 position, Int2 objectSize) const {
  for (const Ref<Module>& module : _spawnedModules)
    if (module->CheckIfWithinBounds(position))
      return CalculatePositions(module->CalculateTilePosition(position), objectSize);
  // An empty list means that the position is on no module.
  return {};
}

Vec3 PvPMapManager::GetCenterPosition(Vec3 tilePosition, Int2 objectSize) const {
  // An even footprint reaches one cell further up than down, so its centre is half a tile past the
  // anchor. With tiles of 2 by 2, a size of 4 by 3 shifts x by 1 and z by 0. The division is done
  // in floats, so odd tile sizes keep their half.
  const Vec2 shift = Vec2(Int2(mapConfig->tileSize) * ((objectSize - 1) % 2)) / 2.0f;
  return tilePosition + Vec3(shift.x, 0, shift.y);
}

Module* PvPMapManager::GetModuleByPos(Vec3 pos) const {
  for (const Ref<Module>& module : _spawnedModules)
    if (module->CheckIfWithinBounds({pos.x, 0, pos.z})) return module.Get();
  return nullptr;
}

Tile* PvPMapManager::GetTileAtPosition(Vec3 position) const {
  const PreviewSystem* preview = PlacementSystem::instance ? PlacementSystem::instance->GetPreviewSystem() : nullptr;
  const BaseBuilding* hanging = preview ? preview->previewObject.Get() : nullptr;
  // While a building hangs in the preview, its size decides which cell is the anchor under the
  // position; otherwise a single cell is looked for.
  const Int2 size = hanging ? Int2(EntryOf(hanging->buildingId).size) : Int2(1);
  const Module* module = GetModuleByPos(position);
  return module ? module->GetLeftBottomTile(position, size) : nullptr;
}

Tile* PvPMapManager::GetNearestCenterPoint(const Node& cam) const {
  if (!isInitialized) return nullptr;
  auto ahead = [&](const Tile& cell) {
    // This is the cosine of the angle to the line of sight, 1 straight ahead and 0 at the side.
    // The cell nearest to the centre of the view wins, however far away it is.
    return glm::dot(Normalized(cell.node->Position() - cam.Position()), cam.Forward());
  };
  Tile* nearest = nullptr;
  for (const Ref<Module>& module : _spawnedModules)
    for (const Ref<Tile>& cell : module->Tiles())
      if (cell->node->ActiveSelf() && (!nearest || ahead(*cell) > ahead(*nearest))) nearest = cell.Get();
  return nearest;
}

bool PvPMapManager::CanPlaceObjectAt(const Tile& placeTile, Int2 objectSize) {
  // Every cell must exist, be free and lie away from bridges. A building that is to be shifted has
  // to give up its own cells first, or they may count against it.
  return std::ranges::all_of(CalculatePositions(placeTile.position, objectSize), [&](Int2 position) {
    const Tile* cell = placeTile.module->GetTile(position);
    return cell && !cell->IsOccupied() && !cell->isNearBridge;
  });
}

bool PvPMapManager::CheckObjectOutOfMap(int buildingId, const Tile& tile) const {
  // This asks just whether the footprint leaves the module; occupied cells and cells near a bridge
  // don't matter here.
  return std::ranges::any_of(CalculatePositions(tile.position, EntryOf(buildingId).size),
                             [&](Int2 position) { return !tile.module->GetTile(position); });
}

// ---- buildings

const BuildingDataEntry& PvPMapManager::EntryOf(int buildingId) const {
  if (const BuildingDataEntry* entry = buildingRef->GetEntryById(buildingId)) return *entry;
  throw std::runtime_error("the catalogue has no building " + std::to_string(buildingId));
}

const BuildingConfig* PvPMapManager::GetBuildingConfigFromRemote(int buildingId, int level) const {
  const BuildingDataEntry* entry = buildingRef->GetEntryById(buildingId);
  if (!entry || entry->levelConfigs.empty()) return nullptr;
  // Levels count from 1 and the list from 0. With three configs, level 0 gives the first and level
  // 5 the third.
  return &entry->levelConfigs[size_t(std::clamp(level, 1, int(entry->levelConfigs.size())) - 1)];
}

void PvPMapManager::PlaceObject(BaseBuilding& building, Tile& targetTile) {
  // The test is on where the building is now, before it is moved to the target, so one held out
  // over the sea isn't placed at all.
  if (!GetModuleByPos(building.node->Position())) return;
  const Int2 size = EntryOf(building.buildingId).size;
  building.node->SetParent(targetTile.node);
  building.node->SetPosition(GetCenterPosition(targetTile.node->Position(), size));
  targetTile.module->AssignBuilding(building, CalculatePositions(targetTile.position, size));
  targetTile.module->SetCapacityText(true);
  onAssignBuilding(building.id, building.buildingId);
}

void PvPMapManager::MoveObject(const BuildingDataEntry& data, BaseBuilding& building) {
  Module* module = GetModuleByPos(building.node->Position());
  if (!module) return;
  // The node stays where it is; just its cells and its space points are given back. It must still
  // be over the module that holds it, since both are looked up from its position.
  EditorRemoveObject(building);
  module->UpdateCapacity(-data.spacePoints);
  onUnAssignBuilding(building.id, building.buildingId);
}

// Only the entry in allBuildings goes; cells and space points are given back by MoveObject.
void PvPMapManager::RemoveBuilding(BaseBuilding& building) { std::erase(allBuildings, Ref<BaseBuilding>(&building)); }

void PvPMapManager::UpgradeBuildings(int level) {
  for (const Ref<Module>& module : _spawnedModules) module->UpgradeBuildings(level);
}

void PvPMapManager::RepositionInitializeMap() {
  const Module* module = ModuleOfType(int(ModuleType::Castle));
  if (!module) return;
  const auto found = std::ranges::find_if(module->Buildings(), [](auto& one) { return one->buildingId == castleId; });
  if (found == module->Buildings().end()) return;
  BaseBuilding& castle = **found;
  const BuildingDataEntry& entry = EntryOf(castleId);
  const Vec3 place = castle.node->Position();
  // Both anchors are found while the castle still stands at its old place. Just x changes, to the
  // middle of the module, and z is kept.
  Tile* before = module->GetLeftBottomTile(place, entry.size);
  Tile* middle = module->GetLeftBottomTile({module->GetBounds().Center().x, 0, place.z}, entry.size);
  MoveObject(entry, castle);
  // Room is tested after MoveObject has freed the castle's own cells, so that a small shift isn't
  // blocked by the castle itself. Without room it goes back to its old anchor.
  PlaceObject(castle, middle && CanPlaceObjectAt(*middle, entry.size) ? *middle : *before);
  // MoveObject took the castle's space points off, and PlaceObject has no matching UpdateCapacity,
  // so the use of each module is counted anew.
  RefreshAllMapSpacePoint();
}

// ---- room

void PvPMapManager::RefreshAllMapSpacePoint() {
  for (const Ref<Module>& module : _spawnedModules) {
    int used = 0;
    for (const Ref<BaseBuilding>& building : module->Buildings())
      if (building) used += EntryOf(building->buildingId).spacePoints;
    module->SetCapacity(used);
  }
}

void PvPMapManager::UpdateAllCapacity(const std::vector<int>& currSpacePoints,
                                      const std::vector<int>& previousSpacePoints) {
  for (const Ref<Module>& module : _spawnedModules)
    if (const auto i = size_t(module->type); i < currSpacePoints.size() && i < previousSpacePoints.size())
      module->AddTotalCapacity(currSpacePoints[i] - previousSpacePoints[i]);
}

void PvPMapManager::SetActiveCapacityTexts(bool isActive) {
  for (const Ref<Module>& module : _spawnedModules) module->SetActiveCapacityText(isActive);
  if (auto* power = Find<MapTotalPower>(true)) power->node->SetActive(isActive);
}

// ---- what the editor shows

void PvPMapManager::SetGrid(MeshRenderer* grid) { _grid = grid; }

void PvPMapManager::SetActiveAllGridVisualizations(bool isActive) {
  if (_grid) _grid->node->SetActive(isActive);
}

void PvPMapManager::UpdateGridMats() {
  static const Parameter Blocked("_Blocked"), Bounds("_Bounds"), Forbid("_Forbid"), ForbidRadius("_ForbidRadius"),
      BridgeSize("_BridgeSize");
  if (!_grid) return;
  std::vector<Vec4> areas, blocked, bridges;
  for (ModuleType type : {ModuleType::Castle, ModuleType::Outskirt, ModuleType::Frontier})
    if (const Module* module = ModuleOfType(int(type))) {
      const auto& box = module->GetBounds();
      // The order is min x, max x, min z, max z, and the shader has to read it the same way. A
      // module that isn't there leaves no gap in the list.
      areas.emplace_back(box.min.x, box.max.x, box.min.z, box.max.z);
      if (!module->CheckCapacity()) blocked.push_back(areas.back());
    }
  // An area without any extent stands for nothing blocked, so the array handed to the material has
  // at least one entry.
  if (blocked.empty()) blocked.emplace_back(0);
  for (Vec3 bridge : _bridgePositions) bridges.emplace_back(bridge.x, bridge.z, 0, 0);
  Material& material = _grid->OwnMaterial();
  material.SetVectors(Blocked, blocked);
  material.SetVectors(Bounds, areas);
  material.SetVectors(Forbid, bridges);
  material.SetFloat(ForbidRadius, float(mapConfig->forbiddenRadiusFromBridge));
  material.SetVector(BridgeSize, {_bridgeExtents.x, _bridgeExtents.z, 0, 0});
}

void PvPMapManager::SetCameraClamp() {
  const auto& input = InputManager::instance;
  auto* clamp = input && input->renderCam ? input->renderCam->node->GetInParents<CameraClamp>() : nullptr;
  // Without an island, an input manager, a camera or a clamp above it, nothing is set, so this can
  // be called early but then has to be called again.
  if (const auto island = IslandBounds(); island && clamp) clamp->Init(*island);
}

// ---- props

void PvPMapManager::RemoveTree(Node* tree) { propManager->RemoveTree(tree); }

void PvPMapManager::SetGroupPosition(Vec3 pos) {
  // The position is kept here too, as it may be set before there is a propManager.
  groupPosition = pos;
  if (propManager) propManager->SetGroupPosition(pos);
}

}  // namespace Varnholt
