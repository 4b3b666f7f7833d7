/*
 * Spawns the effect of a griffin's blow where it lands, turned like the griffin.
 */
#include "game/monsters/harpies/griffin_attack_logic.h"

#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void GriffinAttackLogic::ShowImpactVFX(Vec3 position, bool) {
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, position, node->Rotation());
}

}  // namespace Varnholt
