#include "game/heroes/hero_attack_logic.h"

#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void HeroAttackLogic::ShowImpactVFX(Vec3 position, bool isCrit) {
  const Ref<Node>& prefab = isCrit ? critImpactVfxPrefab : impactVfxPrefab;
  if (!prefab) return LogError("Missing vfx");
  VFXPoolManager::SpawnVFXSafe(prefab, position, node->Rotation());
}

void HeroAttackLogic::OnUpdateTargetAttack(IDamageable* newTarget) {
  CharacterAttackLogic::OnUpdateTargetAttack(newTarget);
  auto* hero = Get<BaseHeroController>();
  // Whoever strikes it from out of reach, or from the air, would hold it there blow by blow.
  if (hero && newTarget && CanReach(*newTarget)) hero->TriggerDelayReturnFormation();
}

}  // namespace Varnholt
