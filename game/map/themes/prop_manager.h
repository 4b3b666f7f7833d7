#pragma once
#include "engine/graphics/renderer.h"
#include "game/map/themes/prop_config.h"

namespace Varnholt {

class Tile;

struct OuterPropInstance {
  Ref<Node> parent;
  std::vector<Ref<Node>> instances;
};

/// Dresses the player's island in a theme: trees, piers, the sea, and what lies on the sand and in the water.
/// Whatever is still loading when the props are reset is not placed.
class PropManager : public Component {
public:
  Task<> Init(bool createParents);
  bool isDoneInit = false;
  Task<> ResetProps();
  /// Destroys at once all children that are not tagged "KeepInEditor".
  Task<> ResetEditorProps();
  void SetupParents();
  Task<std::vector<Ref<Node>>> LoadRefFromList(std::vector<AssetId<Node>> list, std::function<void(Node&)> onLoad = {});

  // For the modules.
  /// None when the theme has no trees.
  Node* GenerateTree(Tile& cell);
  void RemoveTree(Node* tree) { Destroy(tree); }
  /// Now and then flowers or a tuft of grass, which are in nobody's way.
  void GenerateGrowth(Tile& cell, bool isOnRim);
  Task<> GenerateSideBridge(Vec3 position, Vec3 direction, Ref<Node> parent);
  Task<> GenerateBackdrop(Vec3 position);
  std::vector<Ref<MeshRenderer>> sandFilters;

  // For the map manager, once all modules stand; in this order.
  Task<> GenerateSurround(Vec3 position);
  Task<> GenerateThemeVFX(Vec3 position);
  void RecenterPoints(Vec3 center);
  void FilterPoints(const std::vector<Bounds>& modules);
  void CastPoints();
  Task<> GenerateOuterProp();
  void ReparentTiles(const std::vector<Ref<Tile>>& cells);
  void ReparentObjects();
  void BatchObjects();
  std::vector<Ref<Node>> spawnedInnerBridges;

  /// Trees thin out where they would hide this place.
  void SetGroupPosition(Vec3 position);

  Ref<PropConfig> propConfig;
  bool useThemeVfx = true;
  Ref<MeshRenderer> combinedSandFilter;  // its object stands at the origin
  Vec3 bridgeOffset{0};                  // x along the pier

private:
  FIELDS(PropManager, propConfig, useThemeVfx, combinedSandFilter, bridgeOffset)

  Node* CreateParent(const std::string& name);
  /// None for an unknown key, and when the props were reset meanwhile.
  Task<Node*> LoadProp(AssetId<Node> reference);
  void Forget();
  std::optional<Vec3> TakePoint(const PropEntry& entry);
  void GenerateCombinedSandMesh();

  Ref<Node> _tileParent, _bridgeParent, _innerBridgeParent, _outerParent;
  std::vector<Ref<Node>> _spawnedBridges, _treeRefs;
  Map<std::string, OuterPropInstance> _spawnedOuterProps;
  Ref<Node> _spawnedBackdrop, _spawnedSurround, _spawnedThemeVFX;
  std::vector<Vec2> _mainPoints, _detailPoints;
  std::vector<Vec3> _detailPoints3D;
  int resets = 0;
};

}  // namespace Varnholt
