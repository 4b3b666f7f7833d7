/*
 * Puts a ghost on the map for each cached soul, replacing those of the load before.
 */
#include "game/pvp/defence/geneerate_soul_collection_in_map.h"

#include "game/pvp/defence/ghost_in_map.h"
#include "game/pvp/defence/soul_collection_manager.h"

namespace Varnholt {

Task<> GeneerateSoulCollectionInMap::LoadSoul() {
  // A newer call raises the counter, so an older one that wakes later gives up and doesn't place
  // its ghosts as well.
  const int load = ++loads;
  if (!SoulCollectionManager::Exists()) co_return;
  const std::vector<SoulData> souls = co_await SoulCollectionManager::Instance()->GetListSoulCache();
  if (!IsAlive() || load != loads) co_return;
  for (const Ref<GhostInMap>& ghost : std::exchange(listGhost, {}))
    if (ghost) Destroy(ghost->node);
  for (const SoulData& soul : souls) {
    GhostInMap* ghost = Copy(ghostPrefab, node);
    ghost->node->SetPosition(soul.position);
    ghost->SetData(soul);
    listGhost.emplace_back(ghost);
  }
}

}  // namespace Varnholt
