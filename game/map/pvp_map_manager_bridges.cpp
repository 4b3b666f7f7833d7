/*
 * Sets bridges between the modules, keeps the ground at their ends open, and works out where to
 * walk and stand on the island. SpawnBridge fills the lists of positions, nodes and bounds which
 * the other methods read, so modules and bridges have to be in place before landings, prop points
 * or paths are asked for. Props are laid around MapCenter, which needs at least one module. Paths
 * run along z from one bridge edge to the next, with their bends drawn from engineRandom.
 */
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/map/map_config.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/prop_manager.h"

namespace Varnholt {

constexpr float clearOfRailing = 1.1f;  // metres
constexpr float shipLane = 12;          // metres without rocks
constexpr int triesForMiddle = 10;
constexpr float groundWithin = 100;
constexpr float strewnWithoutModule = 16;  // metres around

// ---- bridges

void PvPMapManager::SpawnBridge(Vec3 position) {
  Node* bridge = Copy(*_bridgeReference, position, _bridgeReference->Rotation(), node);
  propManager->spawnedInnerBridges.push_back(bridge);
  // Position, node and bounds are added together, so one index means the same bridge in all three
  // lists. GetPathThroughBridges also relies on the order of spawning, which has to run from the
  // greatest z to the smallest.
  _bridgePositions.push_back(position);
  _spawnedBridges.push_back(bridge);
  _bridgeMeshBounds.push_back(bridge->Get<BoxCollider>()->WorldBounds());  // what is drawn has railings beside that
}

void PvPMapManager::ForbidAroundBridges() {
  for (Vec3 bridge : _bridgePositions)
    for (bool isForward : {true, false}) ForbidAroundConnectingTile(bridge, isForward);
}

void PvPMapManager::ForbidAroundConnectingTile(Vec3 bridgePos, bool isForward) {
  const Tile* landing = GetTileConnectToBridge(bridgePos, isForward);
  if (!landing) return;
  landing->module->ForbidTilesAroundPosition(landing->position);
  DisableTileColliders(*landing, isForward);
}

Tile* PvPMapManager::GetTileConnectToBridge(Vec3 bridgePos, bool isFront) const {
  // The probe goes half a tile past the bridge's extent, to land inside the module and not on its
  // edge: an extent of 6 and tiles 2 deep give 7.
  const float reach = _bridgeExtents.z + float(mapConfig->tileSize.y) / 2;
  const Module* module = GetModuleByPos(bridgePos + Vec3(0, 0, isFront ? reach : -reach));
  if (!module) return nullptr;
  auto aside = [&](const Tile& cell) { return std::abs(cell.node->Position().x - bridgePos.x); };
  Tile* nearest = nullptr;
  // A module on the +z side meets the bridge with its row 0, one on the -z side with its last row.
  // Empty cells are skipped, and on a tie the later cell wins.
  for (const Ref<Tile>& cell : isFront ? module->GetRow(0) : module->GetLastRow())
    if (cell && (!nearest || aside(*cell) <= aside(*nearest))) nearest = cell.Get();
  return nearest;
}

void PvPMapManager::DisableTileColliders(const Tile& connectingTile, bool isFront) {
  // Three cells open side by side, the landing and its neighbours along x; at the end of a row the
  // missing neighbour is passed over.
  for (int dx = -1; dx <= 1; ++dx)
    if (Tile* cell = connectingTile.module->GetTile(connectingTile.position + Int2(dx, 0)))
      isFront ? cell->SetActiveBehindWall(false) : cell->SetActiveFrontWall(false);
}

void PvPMapManager::DisableCampaignColliders() {
  for (const Ref<Node>& bridge : campaignBridges)
    for (bool isFront : {true, false})
      if (const Tile* landing = GetTileConnectToBridge(bridge->Position(), isFront))
        DisableTileColliders(*landing, isFront);
}

// ---- the island as a whole

void PvPMapManager::BakeNavmesh() {
  if (auto* surface = Get<NavSurface>()) surface->Build();
}

/// That of the outskirt, of three modules.
Vec3 PvPMapManager::MapCenter() const {
  // A copy is sorted, so the order of _spawnedModules stays as it is. Three modules give index 1,
  // one or two give index 0, and with none at() throws.
  std::vector<Ref<Module>> byType = _spawnedModules;
  std::ranges::stable_sort(byType, {}, [](const Ref<Module>& one) { return one->type; });
  return byType.at(byType.size() / 3)->GetBounds().Center() * Vec3(1, 0, 1);
}

Task<> PvPMapManager::GenerateCenteredProps() {
  co_await propManager->GenerateSurround(MapCenter());
  GoOn();
  if (!BattleController::instance) propManager->GenerateThemeVFX(MapCenter());
}

Task<> PvPMapManager::GeneratePoints() {
  std::vector<Bounds> boxes;
  for (const Ref<Module>& module : _spawnedModules) boxes.push_back(module->GetBounds());
  const Vec3 berth = (LastBridge() + shipOffset) * Vec3(1, 0, 1);
  // The lane the ship comes in by is handed over as one more box beside the modules, so that the
  // filter treats it like land and keeps rocks out.
  boxes.push_back({berth - forward * shipLane, berth});
  propManager->RecenterPoints(MapCenter());
  propManager->FilterPoints(boxes);
  propManager->CastPoints();
  co_await propManager->GenerateOuterProp();
  GoOn();
}

// ---- ways and places

std::vector<Vec3> PvPMapManager::GetPathThroughBridges(Vec3 start, Vec3 end) const {
  std::vector<Vec3> path;
  auto reach = [&](Vec3 place) {
    path.push_back(GetMiddlePosition(path.empty() ? start : path.back(), place));
    path.push_back(place);
  };
  auto crosses = [&](float z) { return std::min(start.z, end.z) < z && z < std::max(start.z, end.z); };
  const bool isSeaward = start.z > end.z;
  // Bounds are kept from the greatest z down, which is the order met when walking seaward; the
  // other way they are turned round.
  std::vector<Bounds> bridges = _bridgeMeshBounds;
  if (!isSeaward) std::ranges::reverse(bridges);
  for (const Bounds& bridge : bridges) {
    // One x serves both edges, so the bridge is crossed straight. A bridge from -2 to 2 gives an x
    // between -0.9 and 0.9; one no wider than twice the clearance leaves no such range.
    const float x = engineRandom.Float(bridge.min.x + clearOfRailing, bridge.max.x - clearOfRailing);
    const float near = isSeaward ? bridge.max.z : bridge.min.z, far = isSeaward ? bridge.min.z : bridge.max.z;
    // Edges outside the stretch from start to end add nothing, so a walk that begins on a bridge
    // gets just its far edge. From z 50 to -50 over one bridge the path has five points: bend,
    // near edge, far edge, bend, end. The start itself is left out.
    if (crosses(near)) reach({x, 0, near});
    if (crosses(far)) path.push_back({x, 0, far});
  }
  reach(end);
  return path;
}

Vec3 PvPMapManager::GetMiddlePosition(Vec3 start, Vec3 end) {
  // The bend is shifted at right angles to the way, by half its length at most: from z 0 to z 20
  // the middle is z 10 and x varies from -10 to 10. If no try finds ground, the plain middle is
  // returned, ground or not.
  const Vec3 middle = (start + end) / 2.0f, side = TurnAbout(up, 90) * Normalized(end - start);
  const float half = glm::distance(start, end) / 2;
  for (int tries = 0; tries < triesForMiddle; ++tries)
    if (auto ground = NearestGround(middle + side * engineRandom.Float(-half, half), groundWithin)) return *ground;
  return middle;
}

std::vector<Vec3> PvPMapManager::GetListTilePositionsIncludingBridges(const Module& module) const {
  std::vector<Vec3> places;
  for (const Ref<Node>& bridge : _spawnedBridges) places.push_back(bridge->Position());
  auto away = [&](Vec3 place) { return glm::distance(place, module.node->Position()); };
  // The bridge farthest from the module is dropped: of two the nearer one stays, and a single one
  // goes too. The check for empty is needed because erasing the end of a vector is undefined.
  if (!places.empty()) places.erase(std::ranges::max_element(places, {}, away));
  for (const Ref<Tile>& cell : module.Tiles())
    if (cell->node->ActiveSelf()) places.push_back(cell->node->Position());
  return places;
}

std::vector<Vec3> PvPMapManager::GetListRandomPositions(Vec3 myPos, Vec3 opponentPos, int num, float minDist) const {
  const Module* module = GetModuleByPos(myPos);
  if (!module) module = GetModuleByPos(opponentPos);
  // With neither place on a module, the search goes from the last module in the list to the first
  // and takes one that lies at a greater z than myPos.
  for (auto one = _spawnedModules.rbegin(); !module && one != _spawnedModules.rend(); ++one)
    if ((*one)->node->Position().z > myPos.z) module = one->Get();

  std::vector<Vec3> chosen;
  // Without any module this fills the list completely, so the loop below, which dereferences
  // module, isn't entered.
  while (!module && std::ssize(chosen) < num) {
    const Vec2 off = engineRandom.InDisc() * strewnWithoutModule;
    chosen.push_back(myPos + Vec3(off.x, 0, off.y));
  }
  std::vector<Vec3> onFreeGround;  // only these keep others away
  // Each pass draws from a fresh list and asks for one tile less distance: a minDist of 2.5 gives
  // passes at 2.5, 1.5 and 0.5. Fewer than num places come back if these run out.
  for (; minDist > 0 && std::ssize(chosen) < num; --minDist)
    for (auto left = GetListTilePositionsIncludingBridges(*module); !left.empty() && std::ssize(chosen) < num;) {
      const auto drawn = left.begin() + engineRandom.Below(int(left.size()));
      const Vec3 place = *drawn;
      left.erase(drawn);
      // Distance is counted along x plus along z, as steps on a grid. A free place is at distance
      // 0 from itself, so later passes can't choose it again; an occupied one can come back.
      if (std::ranges::any_of(onFreeGround, [&](Vec3 other) {
            return std::abs(other.x - place.x) + std::abs(other.z - place.z) < minDist * ConstValue::TILE_TO_MET;
          }))
        continue;
      chosen.push_back(place);
      if (const Tile* cell = module->GetTileAtPosition(place); !cell || !cell->IsOccupied())
        onFreeGround.push_back(place);
    }
  return chosen;
}

}  // namespace Varnholt
