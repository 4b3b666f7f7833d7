#include "game/heroes/kits/blade_dancer/blade_dancer_attack_logic.h"

#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void BladeDancerAttackLogic::CutAhead(Vec3 place, Vec3 halfExtents, float rateDmg) {
  const Vec3 center = node->Position() + node->Rotation() * place;
  VFXPoolManager::SpawnVFXSafe(cutVfxPrefab, node->Position(), node->Rotation());
  CastNormalAttackAOE(center, halfExtents, node->Rotation(), rateDmg, false);
}

}  // namespace Varnholt
