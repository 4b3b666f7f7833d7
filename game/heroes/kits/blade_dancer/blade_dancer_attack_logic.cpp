/*
 * Adds a slash effect at the hero's node to her blows, just before the base class carries them
 * out.
 */
#include "game/heroes/kits/blade_dancer/blade_dancer_attack_logic.h"

#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void BladeDancerAttackLogic::Show(const Ref<Node>& vfxPrefab) const {
  VFXPoolManager::SpawnVFXSafe(vfxPrefab, node->Position(), node->Rotation());
}

bool BladeDancerAttackLogic::CastNormalAttack(float multiplier, bool canMiss) {
  Show(cutVfxPrefab);
  return HeroAttackLogic::CastNormalAttack(multiplier, canMiss);
}

void BladeDancerAttackLogic::CutAhead(Vec3 place, Vec3 halfExtents, float rateDmg) {
  // The offset turns with her, so a box placed 2 ahead of her stays ahead whichever way she faces.
  const Vec3 center = node->Position() + node->Rotation() * place;
  Show(wideCutVfxPrefab);
  CastNormalAttackAOE(center, halfExtents, node->Rotation(), rateDmg, false);
}

}  // namespace Varnholt
