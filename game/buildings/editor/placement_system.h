#pragma once
#include "engine/tweens/tween.h"
#include "game/core/singleton.h"
#include "game/data/profile/profile_records.h"

namespace Engine {
class AlphaGroup;
class Camera;
}  // namespace Engine

namespace Varnholt {

class BaseBuilding;
class BuildingOverlayUI;
class MapConfig;
class Module;
class MoveIndicator;
class PreviewSystem;
class PvPMapManager;
class Tile;
struct BuildingDataEntry;

ENUM(BuildingState, NONE,
     PLACING,   // one from storage hangs in the air
     REMOVING)  // one from the map does

/// The editor of the player's island. A tap lifts a building, which then follows the finger from tile to tile; the next
/// tap on open ground puts it down. What the player owns is written only when it lands or goes into storage.
class PlacementSystem : public FastSingleton<PlacementSystem> {
public:
  bool canUpdate = false;            // the island stands
  Ref<BaseBuilding> lastObjOnClick;  // the chosen one

  /// Takes one out of storage. One that is still on its way when the next is lifted stays there.
  Task<> StartPlacement(std::optional<BuildingPlacementViewModel> model);
  /// Puts down what hangs in the air. Where it may not stand, it goes back to where it came from.
  void PlaceStructure(bool isClearLastObjOnClick);
  /// Puts it into storage.
  void StopPlacement();
  void Save();
  /// Builds the island anew, in the theme that is in force.
  Task<> ReloadMap();

  BuildingState State() const { return _buildingState; }
  PreviewSystem* GetPreviewSystem() const { return previewSystem.Get(); }
  Camera* RenderCamera() const;
  /// The anchor for what hangs in the air, if its middle were at that pixel; none beside the island.
  Tile* GetMapTile(Vec2 pixel) const;
  /// Moves it there. Nothing happens where it would reach beyond the land.
  void MoveTo(Tile& tile);

  /// While nothing hangs in the air.
  bool HasRoomFor(const BuildingDataEntry& kind) const;
  /// How many of a kind stand on the map.
  int GetCurrentNum(int buildingId) const;
  bool CheckAlreadyBuilt(const BuildingPlacementViewModel& model) const;
  void RefreshBuildingOverlay();
  void DisableBuildingOverlay();

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

private:
  Task<> Begin();
  Task<bool> InitMapTask();
  Task<bool> HandleMapLoading(bool firstLoad);
  void OfferRetry();
  Tween ShowVeil(bool isShown);
  void TakeIn();

  void AddDictBuiltNum(int id, int buildingId);
  void RemoveDictBuiltNum(int id, int buildingId);

  void OnMouseDown();
  void OnMouseUp();
  void OnClickCheck();
  bool OnMouseDrag();
  BaseBuilding* GetBuildingAtTouchPos() const;
  std::optional<Vec3> GroundAt(Vec2 pixel) const;

  std::vector<Bounds> HiddenGround() const;
  Tile& FirstPlace() const;
  void PickupBuilding(BaseBuilding& building);
  void UpdatePreviewPosition(Tile& tile);
  void CountOn(const Ref<Module>& module);
  void Reset();
  const BuildingDataEntry& CurrentKind() const;

  Ref<PvPMapManager> pvPMapManager;
  Ref<MapConfig> mapConfig;
  LayerMask buildingLayerMask;
  Ref<PreviewSystem> previewSystem;
  Ref<BuildingOverlayUI> buildingOverlay;
  Ref<Camera> camera;  // has the grid among its children
  Ref<MoveIndicator> moveIndicator;
  Ref<AlphaGroup> veil;  // hides the land while it is built
  FIELDS(PlacementSystem, pvPMapManager, mapConfig, buildingLayerMask, previewSystem, buildingOverlay, camera,
         moveIndicator, veil)

  BuildingPlacementViewModel _curDataModel;
  BuildingState _buildingState = BuildingState::NONE;
  Ref<Tile> _lastTile;             // that it hangs over
  Ref<Tile> pickupTile;            // that it stood on; none for one from storage
  Ref<Module> countedOn;           // where its space points count
  Vec2 _deltaMousePos{0};          // from the finger to it, in pixels
  std::optional<Vec2> touchStart;  // of a finger on the map
  bool isTap = false;
  int placements = 0, rebuilds = 0;
  Tween veilFade;
  double timePreview = 0;
  std::string buildingPreview;
  Map<int, std::vector<int>> dictBuiltIds;  // by kind
};

}  // namespace Varnholt
