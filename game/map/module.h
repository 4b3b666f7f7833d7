#pragma once
#include "engine/events/callback.h"
#include "game/data/profile/map_data.h"
#include "game/map/tiles/tile.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class IDamageable;
class MapConfig;
class NeutralSpawner;
class PropManager;
class TileRule;

/// One of the parts of a player's island: its cells, what stands on them, and how much may.
/// Columns grow with x and rows with z; row 0 faces the sea that raiders come from.
class Module : public Component {
public:
  using Cells = std::vector<Ref<Tile>>;

  ModuleType type = ModuleType::Castle;
  bool isCampaign = false;
  TileGrid TileMatrix;
  Ref<TileRule> tileRule;  // is given before one of the following

  // ---- one of these, once. Dressing waits for the prop manager and sends for props: by then it stands in its place.
  /// A new one, which may have had its `InitSilent`.
  Task<> Init(Ref<PropManager> propManager);
  Task<> Init(ModuleData data, Ref<PropManager> propManager, Callback<Module&> onEnter);
  /// With all its cells.
  Task<> InitCampaign(Ref<PropManager> propManager);
  /// Finds its outline by chance, and dresses nothing.
  void InitSilent();
  void InitEditor(PropManager& propManager);

  // ---- the grid. What finds nothing gives none; removed cells count only where that is said.
  const Bounds& GetBounds() const { return _bounds; }
  /// With the removed ones.
  const Cells& Tiles() const { return _tiles; }
  Int2 TileCount() const { return _tileCount; }
  void CalculateSize();
  /// That box, grown around all cells.
  void RecalculateBounds(Vec3 center, Vec3 size);
  void CalculateTilePositions();
  /// (0, 0) where there is no cell.
  Int2 CalculateTilePosition(Vec3 position) const;
  Tile* GetTileAtPosition(Vec3 position) const;
  bool CheckIfWithinBounds(Vec3 position) const { return _bounds.Contains(position); }
  Tile* GetTile(Int2 position) const;
  // With holes and removed cells.
  Cells GetRow(int row) const;
  Cells GetLastRow() const { return GetRow(_tileCount.y - 1); }
  Cells GetColumn(int column) const;
  Cells FilterColumn(int column) const;
  Cells GetNeighbors(const Tile& cell) const;
  Tile* GetCenterTile() const { return GetTile(_tileCount / 2); }
  /// The anchor of a building: the cell under its middle, or half a cell before that.
  Tile* GetLeftBottomTile(Vec3 buildingPos, Int2 size) const;
  Tile* GetTileFromCastle(Int2 castlePos, Int2 size, int space, bool left) const;
  /// First and last of the columns or rows that a bridge at `center` keeps free.
  std::pair<int, int> GetMinMaxTilePosition(int center, int total) const;
  void ForbidTilesAroundPosition(Int2 position);

  // ---- cells that may be missing
  const std::vector<int>& RemovedIndices() const { return _removedIndices; }
  void ToggleOptionalTiles();
  void ToggleOptionalTile(Tile& cell);
  /// Numbers that it lacks are logged and left out.
  void ToggleOptionalTiles(const std::vector<int>& indices);

  // ---- dressing
  /// `checkNeighbors` also finds the rim and plants its trees.
  void SelectMeshes(bool checkNeighbors, PropManager& propManager);
  void UpdateMeshes(PropManager& propManager) { SelectMeshes(false, propManager); }
  void GenerateProps(PropManager& propManager);
  void GenerateBridges(PropManager& propManager);
  void GenerateBackdrop(PropManager& propManager);
  void GenerateTree(Tile& cell, PropManager& propManager);
  void RemoveTreesFromRadius(Vec3 position, float radius);
  std::vector<Vec3> GetSandVertices() const;

  // ---- bridges
  /// Draws a landing of three cells in that row, and brings them back. Throws when the row has no room for one.
  Tile& GetConnectingTile(int rowIdx, int dir);
  /// The middle of the bridge that leaves it.
  Vec3 GetRandomBridgePos(Vec3 bridgeExtents);
  /// From the landing of the bridge that reaches it: x to its own place, z the other way.
  Vec3 GetModuleSpawnPos();

  // ---- buildings. Outside a battle the player's own records say where each was put down last.
  const std::vector<Ref<BaseBuilding>>& Buildings() const { return _buildings; }
  void AssignBuilding(BaseBuilding& building, const std::vector<Int2>& occupiedPos);
  /// The same, without a word to those records.
  void Occupy(BaseBuilding& building, const std::vector<Int2>& occupiedPos);
  void UnassignBuilding(BaseBuilding& building, const std::vector<Int2>& occupiedPos);
  void OnBuildingDestroyed(IDamageable* damageable);
  void UpgradeBuildings(int level);

  int UsedCapacity() const { return _curCapacity; }
  int TotalCapacity() const { return _totalCapacity; }
  bool CheckCapacity() const { return CheckPreviewCapacity(0); }
  bool CheckPreviewCapacity(int addAmt) const { return _totalCapacity >= _curCapacity + addAmt; }
  // Of what is used.
  void UpdateCapacity(int points) { SetCapacity(_curCapacity + points); }
  void SetCapacity(int point);
  // Of what there is.
  void AddCapacity(int capacity) { AddTotalCapacity(capacity); }
  void AddTotalCapacity(int amount);
  void SetCapacityText(bool enoughSpace);
  void SetActiveCapacityText(bool isActive);
  Vec3 CapacitySignPlace() const { return capacitySign->Children().at(0)->Position(); }

  // ---- raids
  void InitNeutralSpawner(float time);
  std::vector<Vec3> GetNeutralSpawnerPositions() const;

  void OnWake() override { LayCells(); }
  void OnContactEnter(Collider& other) override;

private:
  void LayCells();
  void IndexCells();
  Task<> Dress(Ref<PropManager> propManager);
  Tile* Slot(Int2 position) const;
  Vec2 TileSize() const;

  /// Drawn as seen from above: # is a cell, ? one that may be missing. Stored islands count the ? in reading order.
  std::string plan;
  Ref<Tile> cell;  // the template of these
  Cells optionalTiles;
  Ref<MapConfig> mapConfig;
  Ref<NeutralSpawner> spawner;
  Ref<Label> txtCapacity;
  Ref<Node> capacitySign;  // which holds it
  Ref<BoxCollider> trigger;
  Vec3 triggerOffset{0}, triggerPadding{0};
  FIELDS(Module, type, isCampaign, plan, cell, optionalTiles, mapConfig, spawner, txtCapacity, capacitySign, trigger,
         triggerOffset, triggerPadding)

  Bounds _bounds;
  Int2 _tileCount{0};
  Cells _tiles, _edgeTiles;
  Ref<Tile> exitTile;
  std::vector<int> _removedIndices;
  std::vector<Ref<BaseBuilding>> _buildings;
  int _curCapacity = 0, _totalCapacity = 0;
  Callback<Module&> _onEnter;
};

}  // namespace Varnholt
