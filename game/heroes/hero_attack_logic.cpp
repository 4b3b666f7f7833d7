#include "game/heroes/hero_attack_logic.h"

#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void HeroAttackLogic::ShowImpactVFX(Vec3 position, bool isCrit) {
  const Ref<Node>& prefab = isCrit ? critImpactVfxPrefab : impactVfxPrefab;
  if (!prefab) return LogError("Missing vfx");
  VFXPoolManager::ShowOrCopy(*prefab, position, node->Rotation());
}

}  // namespace Varnholt
