#pragma once
#include "engine/graphics/renderer.h"
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseBuilding;
class Module;

/// One square of ground of a module.
class Tile : public Component {
public:
  Ref<BaseBuilding> BuildingRef;
  Int2 position{0};  // column and row, growing with x and z
  Ref<Module> module;
  bool isNearBridge = false;  // nothing is built here

  bool IsOccupied() const;
  Collider* GetCollider() const { return Get<Collider>(); }
  Node* Tree() const { return tree.Get(); }

  void SetMesh(Mesh* mesh, float angle);
  void SetMaterial(Material* groundMat, bool castShadow);
  void AssignTree(Node* newTree);
  void DisableTree();
  void SetActiveFrontWall(bool isActive) { Show(frontWall, isActive); }
  void SetActiveBehindWall(bool isActive) { Show(behindWall, isActive); }
  void SetActiveRightWall(bool isActive) { Show(rightWall, isActive); }
  void SetActiveLeftWall(bool isActive) { Show(leftWall, isActive); }

  Ref<MeshRenderer> filter;
  Ref<BoxCollider> treeCollider;
  Ref<Node> frontWall, behindWall, rightWall, leftWall;
  FIELDS(Tile, filter, treeCollider, frontWall, behindWall, rightWall, leftWall, tree)

private:
  static void Show(const Ref<Node>& wall, bool isActive);

  Ref<Node> tree;
};

/// The cells of a module as [column][row]; a hole is an empty slot.
using TileGrid = std::vector<std::vector<Ref<Tile>>>;

}  // namespace Varnholt
