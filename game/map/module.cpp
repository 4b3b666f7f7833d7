/*
 * Lays an island part out from a text plan, indexes its cells in a grid, takes some optional ones
 * away and dresses the rest with meshes, trees, sand and bridges. Waking lays the cells; one of
 * the Init methods then indexes them, and the outline has to be settled before the dressing, which
 * derives its chance from it. Removed cells stay in the grid, merely inactive, so that positions
 * and stored numbers keep their meaning. Buildings are noted both in a list and in the cells below
 * them.
 */
#include "game/map/module.h"

#include <sstream>

#include "engine/base/log.h"
#include "engine/random/same_chance.h"
#include "engine/ui/label.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/buildings/building_data_manager.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/profile/profile_records.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/map/map_config.h"
#include "game/map/neutral_spawner.h"
#include "game/map/themes/prop_manager.h"
#include "game/map/tiles/sand_shore.h"
#include "game/map/tiles/tile_rule.h"

namespace Varnholt {

// A cell whose match counts 5 neighbours or fewer belongs to the rim.
constexpr int allNeighbors = 8, mostNeighborsOnRim = 5;
constexpr int rimCellsForTree = 4;
constexpr float clearAroundLanding = 3.5f, clearAroundPier = 2;  // metres without trees
constexpr float triggerHeight = 2;

// Tells a cell that is there from a hole, which is null, and from a removed cell, whose node is
// inactive.
static bool IsLiveCell(const Ref<Tile>& cell) { return cell && cell->node->ActiveSelf(); }
static Vec2 SeenFromAbove(Vec3 place) { return {place.x, place.z}; }

// ---- beginnings

void Module::LayCells() {
  std::vector<std::string> lines;
  std::istringstream text(plan);
  // Reads word by word, so any blank or line break ends a row of the plan.
  for (std::string line; text >> line;) lines.push_back(line);
  for (size_t y = 0; y < lines.size(); ++y)
    for (size_t x = 0; x < lines[y].size(); ++x) {
      if (lines[y][x] == '.') continue;
      // Centres the plan on the node: with three letters and cells of 2 metres the columns lie at
      // -2, 0 and 2. Each line is centred by its own length, so all need the same length, with
      // dots for holes. The first line gets the greatest z and thus becomes the last row of the
      // grid.
      const Vec2 off = (Vec2(x, y) + 0.5f - Vec2(lines[y].size(), lines.size()) / 2.0f) * TileSize();
      Tile* laid = Copy(cell, node->Position() + Vec3(off.x, 0, -off.y), FromDegrees(Vec3(0)), node);
      if (lines[y][x] == '?') optionalTiles.push_back(laid);
    }
  plan.clear();  // a copy takes the cells along
}

void Module::IndexCells() {
  tileRule->GenerateEntryRotations();
  _removedIndices.clear();
  const std::vector<Tile*> found = node->GetAllInChildren<Tile>();
  if (found.empty()) throw std::runtime_error(node->name + " has no cells");
  _tiles.assign(found.begin(), found.end());
  // Grid positions are counted from the corner of this box, so it must come first.
  CalculateSize();
  CalculateTilePositions();
}

void Module::InitSilent() {
  IndexCells();
  ToggleOptionalTiles();
}

void Module::InitEditor(PropManager& propManager) {
  InitSilent();
  SelectMeshes(true, propManager);
}

Task<> Module::Init(Ref<PropManager> propManager) {
  // An outline drawn earlier by InitSilent is kept. The box is measured again in any case, since
  // the module may have been moved since then.
  if (_tiles.empty()) InitSilent();
  CalculateSize();
  // The landing brings cells back. Rim, trees and walls must be those that the stored island will have.
  exitTile = &GetConnectingTile(0, 1);
  co_await Dress(propManager);
}

Task<> Module::Init(ModuleData data, Ref<PropManager> propManager, Callback<Module&> onEnter) {
  _onEnter = std::move(onEnter);
  IndexCells();
  ToggleOptionalTiles(data.removedIndices);
  co_await Dress(propManager);
}

Task<> Module::InitCampaign(Ref<PropManager> propManager) {
  IndexCells();
  co_await Dress(propManager);
}

Task<> Module::Dress(Ref<PropManager> propManager) {
  // The death of the module or the loss of the manager ends the wait too, and then cancels the
  // dressing.
  co_await Until([&] { return !IsAlive() || !propManager || propManager->isDoneInit; });
  if (!IsAlive() || !propManager) throw Cancelled();
  // Trees and piers follow from the outline, so that an island looks the same at every visit.
  uint64_t outline = uint64_t(type);
  // Mixes in the indices one by one, so their order counts as well. From 1, the indices 0 and 2
  // give 1 * 131 + 1 = 132 and then 132 * 131 + 3 = 17295. The added 1 lets index 0 count even
  // when the value so far is 0.
  for (int index : _removedIndices) outline = outline * 131 + uint64_t(index) + 1;
  const SameChance chance(outline);
  // The rim found here is what the sand in GenerateProps is made from, so the meshes come first.
  SelectMeshes(true, *propManager);
  GenerateProps(*propManager);
}

// ---- the grid

Vec2 Module::TileSize() const { return Vec2(Int2(mapConfig->tileSize)); }

// Starts from a point at the first cell; a box begun at the world's origin would stretch from
// there to the island.
void Module::CalculateSize() { RecalculateBounds(_tiles.at(0)->node->Position(), Vec3(0)); }

void Module::RecalculateBounds(Vec3 center, Vec3 size) {
  _bounds = {center - size / 2.0f, center + size / 2.0f};
  for (const Ref<Tile>& one : _tiles) _bounds.Include(one->GetCollider()->WorldBounds());
  if (!trigger) return;
  // The trigger is a flat box standing on height 0. Its centre is given relative to the node,
  // hence the subtraction.
  const Vec3 middle(_bounds.Center().x, triggerHeight / 2, _bounds.Center().z);
  trigger->SetSize(Vec3(_bounds.Size().x, triggerHeight, _bounds.Size().z) + triggerPadding);
  trigger->SetCenter(middle - node->Position() + triggerOffset);
}

void Module::CalculateTilePositions() {
  // Rounded, so that a width of 9.99 metres still makes 5 columns of 2 metres.
  _tileCount = Int2(glm::round(SeenFromAbove(_bounds.Size()) / TileSize()));
  TileMatrix.assign(size_t(_tileCount.x), Cells(size_t(_tileCount.y)));
  for (const Ref<Tile>& one : _tiles) {
    one->module = this;
    // The middle of a cell lies half a cell in, so cutting off the fraction is right: 3 metres
    // from the edge is 1.5, column 1.
    one->position = Int2(SeenFromAbove(one->node->Position() - _bounds.min) / TileSize());
    TileMatrix.at(size_t(one->position.x)).at(size_t(one->position.y)) = one;
  }
}

// Gives removed cells too, unlike GetTile; null means a hole or a place outside the grid.
Tile* Module::Slot(Int2 position) const {
  if (position.x < 0 || position.y < 0 || position.x >= _tileCount.x || position.y >= _tileCount.y) return nullptr;
  return TileMatrix[size_t(position.x)][size_t(position.y)].Get();
}

Tile* Module::GetTile(Int2 position) const {
  Tile* found = Slot(position);
  return IsLiveCell(found) ? found : nullptr;
}

Tile* Module::GetTileAtPosition(Vec3 position) const {
  for (const Ref<Tile>& one : _tiles) {
    if (!IsLiveCell(one)) continue;
    const Bounds box = one->GetCollider()->WorldBounds();
    // Takes the height of the box itself, so that only x and z decide.
    if (box.Contains({position.x, box.Center().y, position.z})) return one.Get();
  }
  return nullptr;
}

Int2 Module::CalculateTilePosition(Vec3 position) const {
  const Tile* found = GetTileAtPosition(position);
  return found ? found->position : Int2(0);
}

Module::Cells Module::GetRow(int row) const {
  Cells cells;
  for (int column = 0; column < _tileCount.x; ++column) cells.push_back(Slot({column, row}));
  return cells;
}

Module::Cells Module::GetColumn(int column) const { return TileMatrix.at(size_t(column)); }

Module::Cells Module::FilterColumn(int column) const {
  Cells cells = GetColumn(column);
  std::erase_if(cells, std::not_fn(IsLiveCell));
  return cells;
}

Module::Cells Module::GetNeighbors(const Tile& middle) const {
  Cells cells;
  for (int dy = -1; dy <= 1; ++dy)
    for (int dx = -1; dx <= 1; ++dx)
      if (Tile* beside = GetTile(middle.position + Int2(dx, dy)); beside && beside != &middle) cells.push_back(beside);
  return cells;
}

Tile* Module::GetLeftBottomTile(Vec3 buildingPos, Int2 size) const {
  // An even size has its middle on the edge between two cells, so it steps back half a cell, 1
  // metre of 2, to the lower one. An odd size gives 0 and stays on its middle cell.
  const Vec2 back = TileSize() * Vec2((size - 1) % 2) / 2.0f;
  return GetTileAtPosition(buildingPos - Vec3(back.x, 0, back.y));
}

Tile* Module::GetTileFromCastle(Int2 castlePos, Int2 size, int space, bool left) const {
  // With the castle at column 10, a size of 3 and a space of 1, left gives column 4 and right
  // column 14, in the same row.
  return GetTile(castlePos + Int2(left ? -(size.x + space + 2) : size.x + space, 0));
}

std::pair<int, int> Module::GetMinMaxTilePosition(int center, int total) const {
  const int radius = mapConfig->forbiddenRadiusFromBridge;
  // Cut off at the borders: centre 0 with radius 1 and 8 columns gives 0 to 1.
  return {std::max(center - radius, 0), std::min(center + radius, total - 1)};
}

void Module::ForbidTilesAroundPosition(Int2 position) {
  const auto [left, right] = GetMinMaxTilePosition(position.x, _tileCount.x);
  const auto [first, last] = GetMinMaxTilePosition(position.y, _tileCount.y);
  for (int column = left; column <= right; ++column)
    for (int row = first; row <= last; ++row)
      if (Tile* near = Slot({column, row})) near->isNearBridge = true;
}

// ---- cells that may be missing

/// Its neighbours lie in one line, or there are none.
static bool Dangles(const Module::Cells& neighbors) {
  // Without neighbours all_of is true at once, and neighbors[0] is not touched.
  auto share = [&](int axis) {
    return std::ranges::all_of(neighbors,
                               [&](auto& one) { return one->position[axis] == neighbors[0]->position[axis]; });
  };
  return share(0) || share(1);
}

void Module::ToggleOptionalTiles() {
  for (const Ref<Tile>& one : optionalTiles)
    if (engineRandom.Below(2) == 0) ToggleOptionalTile(*one);
  // A removal may leave a cell dangling that the pass has already gone by, hence a second one.
  for (int pass = 0; pass < 2; ++pass)
    for (const Ref<Tile>& one : optionalTiles)
      if (IsLiveCell(one) && Dangles(GetNeighbors(*one))) ToggleOptionalTile(*one);
}

void Module::ToggleOptionalTile(Tile& removed) {
  // The cell must be one of the optional ones; its place in that list is the number that gets
  // stored. This removes and never brings back.
  _removedIndices.push_back(int(std::ranges::find(optionalTiles, Ref<Tile>(&removed)) - optionalTiles.begin()));
  removed.node->SetActive(false);
}

void Module::ToggleOptionalTiles(const std::vector<int>& indices) {
  const std::vector<int> wanted = indices;  // they may be its own
  _removedIndices.clear();
  // The indices 2, 2 remove one cell and are noted once.
  for (int index : wanted) {
    if (index < 0 || index >= std::ssize(optionalTiles)) {
      LogError(node->name + " has no optional cell " + std::to_string(index));
    } else if (std::ranges::count(_removedIndices, index) == 0) {
      ToggleOptionalTile(*optionalTiles[size_t(index)]);
    }
  }
}

// ---- dressing

void Module::SelectMeshes(bool checkNeighbors, PropManager& propManager) {
  const PropConfig& theme = *propManager.propConfig;
  if (checkNeighbors) _edgeTiles.clear();
  for (const Ref<Tile>& one : _tiles) {
    const auto match = IsLiveCell(one) ? tileRule->CheckForMatch(*one, TileMatrix) : std::nullopt;
    if (!match) continue;
    // The rule counts quarter turns: 3 becomes 270 degrees.
    one->SetMesh(match->Mesh, float(match->RotationCount * 90));
    one->SetMaterial(theme.groundMaterial.Get(), theme.groundCastShadow);
    if (!checkNeighbors || match->NeighborCount > mostNeighborsOnRim) continue;
    // Asked before the cell is added, so the first, fifth and ninth cells of the rim get a tree.
    if (_edgeTiles.size() % rimCellsForTree == 0) GenerateTree(*one, propManager);
    _edgeTiles.push_back(one);
  }
}

void Module::GenerateTree(Tile& ground, PropManager& propManager) {
  ground.AssignTree(propManager.GenerateTree(ground));
}

void Module::GenerateProps(PropManager& propManager) {
  if (auto* shore = Get<SandShore>(); shore && propManager.propConfig->generateSand) {
    std::vector<Vec2> rim;
    for (const Ref<Tile>& one : _edgeTiles) rim.push_back(SeenFromAbove(one->node->Position()));
    shore->GenerateSand(std::move(rim), _bounds, int(type), propManager);
  }
  GenerateBridges(propManager);
  for (const Ref<Tile>& one : _tiles)
    if (IsLiveCell(one)) propManager.GenerateGrowth(*one, std::ssize(GetNeighbors(*one)) < allNeighbors);
  if (type == ModuleType::Castle && propManager.propConfig->generateBackdrop) GenerateBackdrop(propManager);
}

void Module::GenerateBridges(PropManager& propManager) {
  for (int side : {-1, 1}) {
    Cells outermost;
    // Walks inwards from each side until a column has a live cell, since the outermost ones may
    // have been removed entirely.
    for (int step = 0; step < _tileCount.x && outermost.empty(); ++step)
      outermost = FilterColumn(side < 0 ? step : _tileCount.x - 1 - step);
    if (outermost.empty()) return;
    const Vec3 place = outermost[size_t(engineRandom.Below(int(outermost.size())))]->node->Position();
    propManager.GenerateSideBridge(place, Vec3(side, 0, 0), node);
    RemoveTreesFromRadius(place, clearAroundPier);
  }
}

void Module::GenerateBackdrop(PropManager& propManager) {
  // With 8 columns this is column 4. A removed cell serves as well, but a hole in the plan does
  // not.
  const Tile* middle = Slot({_tileCount.x / 2, _tileCount.y - 1});
  if (!middle) throw std::runtime_error(node->name + " needs a cell in the middle of its last row");
  const auto* shore = Get<SandShore>();
  const Vec3 place = middle->node->Position();
  propManager.GenerateBackdrop({place.x, shore ? shore->filterOffset.y : 0, place.z});
}

void Module::RemoveTreesFromRadius(Vec3 position, float radius) {
  for (const Ref<Tile>& one : _tiles)
    if (glm::length(SeenFromAbove(one->node->Position() - position)) <= radius) one->DisableTree();
}

std::vector<Vec3> Module::GetSandVertices() const {
  const auto* shore = Get<SandShore>();
  return shore ? shore->GetSandVertices() : std::vector<Vec3>();
}

// ---- bridges

Tile& Module::GetConnectingTile(int rowIdx, int dir) {
  std::vector<Int2> landings;
  // Removed cells count as room, holes do not: a row of 4 cells offers columns 1 and 2 as the
  // middle of a landing.
  for (int column = 0; column < _tileCount.x; ++column)
    if (Slot({column - 1, rowIdx}) && Slot({column, rowIdx}) && Slot({column + 1, rowIdx}))
      landings.push_back({column, rowIdx});
  if (landings.empty())
    throw std::runtime_error(node->name + " needs three cells side by side in row " + std::to_string(rowIdx));
  const Int2 chosen = landings[size_t(engineRandom.Below(int(landings.size())))];
  for (int dx = -1; dx <= 1; ++dx) {
    Tile* one = Slot(chosen + Int2(dx, 0));
    // A cell that is brought back must leave the removed ones too, or a stored island would lack
    // part of its landing.
    std::erase_if(_removedIndices, [&](int index) { return optionalTiles[size_t(index)] == one; });
    one->node->SetActive(true);
    one->DisableTree();
  }
  // The next cell inland loses its tree as well; dir is 1 from row 0 and -1 from the last row.
  if (Tile* inland = Slot(chosen + Int2(0, dir))) inland->DisableTree();
  return *Slot(chosen);
}

Vec3 Module::GetRandomBridgePos(Vec3 bridgeExtents) {
  // Drawn once and kept, so that later calls place the bridge at the same landing.
  if (!exitTile) exitTile = &GetConnectingTile(0, 1);
  const Vec3 landing = exitTile->node->Position();
  RemoveTreesFromRadius(landing, clearAroundLanding);
  // The extents are half sizes. With the landing at z 1, cells of 2 metres and an extent of 3, the
  // middle is at -3: the bridge spans -6 to 0 and ends at the edge of the cell.
  return landing - Vec3(0, 0, bridgeExtents.z + TileSize().y / 2);
}

Vec3 Module::GetModuleSpawnPos() {
  // Each call draws a new landing and may bring cells back, which changes the outline that Dress
  // reads.
  const Vec3 landing = GetConnectingTile(_tileCount.y - 1, -1).node->Position(), own = node->Position();
  RemoveTreesFromRadius(landing, clearAroundLanding);
  return {own.x - landing.x, 0, landing.z - own.z + TileSize().y / 2};
}

// ---- buildings

/// None in a battle: there the ids are those of somebody else's buildings.
static IMapManagementService* OwnIsland() {
  const auto& services = ServiceContainer::instance;
  return services && !BattleController::instance ? services->mapService.get() : nullptr;
}

void Module::Occupy(BaseBuilding& building, const std::vector<Int2>& occupiedPos) {
  _buildings.push_back(&building);
  building.AddDestroyListener(this, &Module::OnBuildingDestroyed);
  for (Int2 position : occupiedPos)
    if (Tile* under = GetTile(position)) {
      under->BuildingRef = &building;
      under->DisableTree();
    }
}

void Module::AssignBuilding(BaseBuilding& building, const std::vector<Int2>& occupiedPos) {
  Occupy(building, occupiedPos);
  IMapManagementService* own = OwnIsland();
  const BuildingDataEntry* entry = own ? ServiceContainer::instance->GetEntryById(building.buildingId) : nullptr;
  const Tile* anchor = entry ? GetLeftBottomTile(building.node->Position(), entry->size) : nullptr;
  // The building already stands by now; in a battle, or without an entry or a cell for its anchor,
  // just the record is left out.
  if (!anchor) return;
  const BuildingPlacementViewModel placed{
      {}, building.id, building.buildingId, SerializedVector2(Vec2(anchor->position)), type, true};
  // A building that has a record is moved in it, so it gets no second one.
  BuildingPlacementViewModel* model = own->GetBuildingModel(building.id);
  if (!model) return own->AddBuildingModel(placed);
  model->position = placed.position;
  model->module = type;
  model->active = true;
}

void Module::UnassignBuilding(BaseBuilding& building, const std::vector<Int2>& occupiedPos) {
  std::erase(_buildings, &building);
  building.RemoveDestroyListener(this, &Module::OnBuildingDestroyed);
  // Another building may have taken a cell over in the meantime; its claim is left alone.
  for (Int2 position : occupiedPos)
    if (Tile* under = GetTile(position); under && under->BuildingRef == &building) under->BuildingRef = nullptr;
}

void Module::OnBuildingDestroyed(IDamageable* damageable) {
  // Also drops references that have become empty.
  std::erase_if(_buildings, [&](const Ref<BaseBuilding>& one) { return !one || one.Get() == damageable; });
}

void Module::UpgradeBuildings(int level) {
  for (const Ref<BaseBuilding>& building : _buildings)
    if (building) building->level = level;
}

void Module::SetCapacity(int point) {
  _curCapacity = point;
  // With 12 used of 10 the first number is marked as too little.
  SetCapacityText(CheckCapacity());
}

void Module::AddTotalCapacity(int amount) {
  _totalCapacity += amount;
  SetCapacityText(true);
}

void Module::SetCapacityText(bool enoughSpace) {
  const std::string used = std::to_string(_curCapacity);
  txtCapacity->SetText((enoughSpace ? used : SpriteDataManager::MarkAsTooLittle(used)) + " / " +
                       std::to_string(_totalCapacity));
}

void Module::SetActiveCapacityText(bool isActive) {
  capacitySign->SetActive(isActive);
  capacitySign->SetPosition({_bounds.Center().x, 0, _bounds.Center().z});
}

// ---- raids

void Module::InitNeutralSpawner(float time) {
  // The spawner is of use in battles alone, so elsewhere it is destroyed.
  if (!BattleController::instance) return Destroy(spawner);
  if (spawner) spawner->Init(time);
}

std::vector<Vec3> Module::GetNeutralSpawnerPositions() const {
  std::vector<Vec3> places;
  // Flattened to height 0. There are none until SelectMeshes has looked for the rim.
  for (const Ref<Tile>& one : _edgeTiles) places.push_back(one->node->Position() * Vec3(1, 0, 1));
  return places;
}

void Module::OnContactEnter(Collider& other) {
  // The callback is the one given to the Init that takes stored data.
  if (other.node->tag == "Player") _onEnter(*this);
}

}  // namespace Varnholt
