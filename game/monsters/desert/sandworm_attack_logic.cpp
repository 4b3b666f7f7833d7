/*
 * Spawns a worm's impact effect, turned like the worm itself; without a prefab it logs an error
 * and spawns nothing.
 */
#include "game/monsters/desert/sandworm_attack_logic.h"

#include "engine/base/log.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void SandwormAttackLogic::ShowImpactVFX(Vec3 position, bool) {
  if (!impactVfxPrefab) return LogError("Missing vfx");
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, position, node->Rotation());
}

}  // namespace Varnholt
