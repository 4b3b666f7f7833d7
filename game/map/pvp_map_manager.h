#pragma once
#include "engine/assets/asset.h"
#include "engine/events/shared.h"
#include "game/core/singleton.h"
#include "game/data/profile/map_data.h"

namespace Engine {
class MeshRenderer;
}

namespace Varnholt {

class BaseBuilding;
class BattleCameraConfiner;
class BuildingDataManager;
class MapConfig;
class Module;
class ModuleReference;
class PropManager;
class PVPModeUI;
class ThemeConfig;
class Tile;
class TileRule;
struct BuildingConfig;
struct BuildingDataEntry;
struct BuildingPlacementViewModel;
struct ModuleEntry;
struct ThemeData;

/// Parts of the island; a sum of them means each.
ENUM(EditorModuleType, All = 1, Castle = 2, Outskirt = 4, Frontier = 8)

/// Builds a player's island, at home or for a raid: modules in a chain toward -z, a bridge after each, and what stands
/// on them.
class PvPMapManager : public Singleton<PvPMapManager> {
public:
  bool isInitialized = false;  // the island stands
  bool isInitializing = false;
  Vec3 playerSpawnPos{0};  // where the attackers land
  std::vector<Ref<BaseBuilding>> allBuildings;
  Event<int, int> onAssignBuilding, onUnAssignBuilding;  // its own id, and that of its kind
  Event<> OnMapLoaded;                                   // of a campaign
  Event<Module&> OnModuleEntered;                        // by a hero, on a stored island

  bool Initialized() const { return isInitialized; }
  const std::vector<Ref<Module>>& GetAllModules() const { return _spawnedModules; }
  const std::vector<Ref<Node>>& SpawnedBridges() const { return _spawnedBridges; }
  /// Around all modules; none without any.
  std::optional<Bounds> IslandBounds() const;
  PropManager* GetPropManager() const;
  PVPModeUI* UI() const;
  static BattleCameraConfiner* Confiner();

  // ---- pvp_map_manager.cpp. A build that fails is logged, leaves nothing standing and the curtain as it is, and gives
  // false. The loading overlay goes either way.
  /// What the records name and this game lacks is logged and left out.
  Task<bool> LoadMap(MapData mapData, BuildingDataContainer buildingData, bool fadeOnComplete, bool firstLoad,
                     int themeId);
  /// A new island. Buildings at (0, 0) have no place yet, and get one.
  Task<bool> GenerateMap(BuildingDataContainer buildingData, bool fadeComplete);
  /// Dresses the modules that stand in the scene.
  Task<bool> InitCampaignMap();
  void ResetMap();
  /// The result of a battle takes the place of the island.
  void HideAll();

  /// At home the island is built anew in it. While one is being built that waits, and only the last choice counts.
  Task<> SelectTheme(int id, bool isHome);
  void InitTheme(int id);
  const ThemeData* GetThemeData(int id) const;

  // Steps of the builds; they throw.
  Task<> LoadDataFromReference();
  Task<> InitModule(std::vector<ModuleEntry> array, bool reparent);
  Task<> InitModule(ModuleData data);
  Task<Module*> SpawnModuleFromArray(std::vector<ModuleEntry> array, bool reparent, bool silent);
  /// None for an unknown variant.
  Task<Module*> SpawnModuleFromGUID(Vec3 position, ModuleData data);
  void SpawnShip();
  void SetSpawnPosition();

  // ---- pvp_map_manager_records.cpp
  MapData GetMapData() const;
  BuildingDataContainer GetBuildingData() const;
  std::vector<BuildingPlacementViewModel> GetListBuildingsData() const;
  Task<> LoadMapFromJson(MapData data);
  Task<> LoadBuildingsFromJson(BuildingDataContainer data, bool init);
  std::optional<MapData> CurrentMapData;  // that was loaded last

  // ---- pvp_map_manager_bridges.cpp. "Front" is the side toward +z.
  void SpawnBridge(Vec3 position);
  void ForbidAroundBridges();
  void ForbidAroundConnectingTile(Vec3 bridgePos, bool isForward);
  Tile* GetTileConnectToBridge(Vec3 bridgePos, bool isFront) const;
  /// Opens the wall there, three cells wide.
  static void DisableTileColliders(const Tile& connectingTile, bool isFront);
  void DisableCampaignColliders();
  void BakeNavmesh();
  Task<> GenerateCenteredProps();
  Task<> GeneratePoints();
  /// The places that a walker passes on its way, the last being `end`.
  std::vector<Vec3> GetPathThroughBridges(Vec3 start, Vec3 end) const;
  /// Some ground halfway, to the left or right.
  static Vec3 GetMiddlePosition(Vec3 start, Vec3 end);
  /// Up to `num` places around a fight, `minDist` tiles apart as long as there is room for that.
  std::vector<Vec3> GetListRandomPositions(Vec3 myPos, Vec3 opponentPos, int num, float minDist) const;
  std::vector<Vec3> GetListTilePositionsIncludingBridges(const Module& module) const;

  // ---- pvp_map_manager_grid.cpp. A building is placed by its anchor; see `Module::GetLeftBottomTile`.
  static std::vector<Int2> CalculatePositions(Int2 tilePos, Int2 objectSize);
  /// Empty beside all modules.
  std::vector<Int2> CalculatePositions(Vec3 position, Int2 objectSize) const;
  Vec3 GetCenterPosition(Vec3 tilePosition, Int2 objectSize) const;
  Module* GetModuleByPos(Vec3 pos) const;
  /// The anchor for the building that is being placed, if it stood there.
  Tile* GetTileAtPosition(Vec3 position) const;
  /// The one that a camera looks at most directly.
  Tile* GetNearestCenterPoint(const Node& cam) const;
  static bool CanPlaceObjectAt(const Tile& placeTile, Int2 objectSize);
  bool CheckObjectOutOfMap(int buildingId, const Tile& tile) const;
  /// It takes its room with the next `RefreshAllMapSpacePoint`.
  void PlaceObject(BaseBuilding& building, Tile& targetTile);
  /// Lifts it.
  void MoveObject(const BuildingDataEntry& data, BaseBuilding& building);
  void RemoveBuilding(BaseBuilding& building);
  bool IsLastBuilding() const { return allBuildings.size() == 1; }
  void RefreshAllMapSpacePoint();
  void UpdateAllCapacity(const std::vector<int>& currSpacePoints, const std::vector<int>& previousSpacePoints);
  void UpgradeBuildings(int level);
  /// Brings the castle to the middle column of its module, if there is room.
  void RepositionInitializeMap();
  void SetGrid(MeshRenderer* grid);
  void SetActiveAllGridVisualizations(bool isActive);
  void UpdateGridMats();
  void SetActiveCapacityTexts(bool isActive);
  void SetCameraClamp();
  /// Of the nearest level that there is; none for an unknown kind.
  const BuildingConfig* GetBuildingConfigFromRemote(int buildingId, int level) const;
  void RemoveTree(Node* tree);
  /// For the props, which give way to the squad.
  void SetGroupPosition(Vec3 pos);
  Vec3 GroupPosition() const { return groupPosition; }

  // ---- pvp_map_manager_editor.cpp: for those who design islands. What belongs to the player stays untouched, and
  // buildings have no level there.
  Task<bool> GenerateMap();
  /// Only the land, of some `EditorModuleType`.
  Task<> GenerateMap(int mapType, int moduleType, int theme);
  /// Records from files name a building's kind in `ID`, those from the backend in `buildingId`.
  Task<bool> LoadEditorMap(MapData mapData, BuildingDataContainer buildingData, bool isLoadFromServer, int theme);
  Task<> LoadEditorMapFromJson(MapData data);
  Task<> LoadEditorBuildingsFromJson(BuildingDataContainer data, bool isLoadFromServer);
  BuildingDataContainer GetEditorBuildingData() const;
  std::string GetSerializedMapData() const;
  std::string GetSerializedBuildingData() const;
  /// From the cells; its object stays.
  void EditorRemoveObject(BaseBuilding& building);
  Task<> SelectEditorTheme(int id);

  void OnWake() override;
  void OnStart() override;
  void OnDestroy() override;

private:
  Task<bool> Build(std::function<Task<>()> steps);
  Task<> PrepareTheme(int id, bool isNew);
  Task<> ChainModules();
  Task<> ChainEditorModules(int moduleType);
  Task<> DressEditorIsland();
  void ClearEditorMap();
  Task<> DressCampaignModules();
  Task<> FinishIsland();
  Task<> OpenRaid();
  /// These two throw `Cancelled` once the manager is gone.
  Task<Node*> LoadTemplate(AssetId<Node> reference);
  void GoOn() const;
  Module* AddModule(Node& model, Vec3 position);
  const ModuleEntry* FindVariant(const std::string& id) const;
  Module* ModuleOfType(int type) const;
  Vec3 LastBridge() const;
  Vec3 MapCenter() const;

  const BuildingDataEntry& EntryOf(int buildingId) const;
  Tile* FirstPlaceOf(const Module& module, const BuildingDataEntry& entry, Int2 own, int& besideCastle) const;
  void Erect(Node& model, const BuildingData& record, Tile& anchor);

  BoolReference isLoadObjectStasFromServerConfig;   // else a building finds its level's values by itself
  Ref<ModuleReference> moduleRef, playerModuleRef;  // the second makes new islands, and may be absent
  Ref<BuildingDataManager> buildingRef;
  Ref<MapConfig> mapConfig;
  AssetId<Node> shipPrefab, uiRef;
  Ref<PropManager> propManager;
  Ref<ThemeConfig> themeConfig;
  Ref<TileRule> tileRule;
  Ref<Node> startTransform;            // where the first module of a new island stands
  Vec3 shipOffset{0}, spawnOffset{0};  // from the last bridge
  float bridgeCheckRadius = 0;         // no trees so near to a bridge's middle
  bool isCampaign = false;
  std::vector<Ref<Node>> campaignBridges;
  FIELDS(PvPMapManager, isLoadObjectStasFromServerConfig, moduleRef, playerModuleRef, buildingRef, mapConfig,
         shipPrefab, uiRef, propManager, themeConfig, tileRule, startTransform, shipOffset, spawnOffset,
         bridgeCheckRadius, playerSpawnPos, isCampaign, campaignBridges)

  Ref<Node> _bridgeReference, _shipReference, _spawnedShip;
  int _moduleCount = 0, _mapType = 0;
  std::string _moduleId;  // of the variant drawn last
  Vec3 _bridgePos{0}, _bridgeExtents{0};
  std::vector<Bounds> _bridgeMeshBounds;
  std::vector<Vec3> _bridgePositions;
  std::vector<Ref<Node>> _spawnedBridges;
  std::vector<Ref<Module>> _spawnedModules;
  std::vector<ModuleData> _spawnedModuleDatas;
  int themeChoices = 0;
  Ref<MeshRenderer> _grid;
  Ref<PVPModeUI> _ui;
  Vec3 groupPosition{0};
};

}  // namespace Varnholt
