/*
 * Turns contacts with tile colliders into reports for each renderer of the tile's tree. Enter and
 * exit share one path, so the occluder's counts go up and down alike.
 */
#include "game/battle/picture/tree_checker.h"

#include "engine/format/number.h"
#include "engine/physics/collider.h"
#include "game/battle/picture/tree_occluder.h"
#include "game/map/tiles/tile.h"

namespace Varnholt {

void TreeChecker::OnFrame() { node->SetRotation(Quat(1, 0, 0, 0)); }

void TreeChecker::Report(const Collider& other, bool occluded) const {
  const Node* parent = other.node->Parent();
  const Tile* tile = parent ? parent->Get<Tile>() : nullptr;
  if (!occluder || !tile || !tile->Tree()) return;
  // Parts with "shadow" in their name, in upper or lower case, are never faded.
  for (Renderer* part : tile->Tree()->GetAllInChildren<Renderer>())
    if (ToLower(part->node->name).find("shadow") == std::string::npos) occluder->UpdateOccluder(*part, occluded);
}

}  // namespace Varnholt
