/*
 * Controls what one cell shows and whether it is taken. Either a building or a tree occupies it,
 * and the tree's collider is switched on when a tree is assigned and off when it is removed.
 */
#include "game/map/tiles/tile.h"

#include "game/buildings/base_building.h"

namespace Varnholt {

bool Tile::IsOccupied() const { return BuildingRef || tree; }

void Tile::SetMesh(Mesh* mesh, float angle) {
  filter->SetMesh(mesh);
  filter->node->SetRotation(TurnAbout(up, angle));
}

void Tile::SetMaterial(Material* groundMat, bool castShadow) {
  // Null keeps the present material; the shadow setting is applied either way.
  if (groundMat) filter->SetMaterial(*groundMat);
  filter->SetCastsShadow(castShadow);
}

void Tile::AssignTree(Node* newTree) {
  tree = newTree;
  if (tree && treeCollider) treeCollider->SetEnabled(true);
}

void Tile::DisableTree() {
  if (!tree) return;
  if (treeCollider) treeCollider->SetEnabled(false);
  Destroy(tree);
}

void Tile::Show(const Ref<Node>& wall, bool isActive) {
  if (wall) wall->SetActive(isActive);
}

}  // namespace Varnholt
