/*
 * Spawns the burst where the bomb is and scales it by the blast's radius.
 */
#include "game/monsters/kaboones/kaboone_mega_bomb_attack.h"

#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void KaBooneMegaBombAttack::ShowBurst() {
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(explodeVfxPrefab, node->Position())) burst->SetLocalScale(radius);
}

}  // namespace Varnholt
