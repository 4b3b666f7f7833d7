#include "game/heroes/hero_attack_logic.h"

#include "game/heroes/base_hero_skill.h"

namespace Varnholt {

void HeroAttackLogic::ShowImpactVFX(Vec3 position, bool isCrit) {
  const Ref<Node>& prefab = isCrit ? critImpactVfxPrefab : impactVfxPrefab;
  if (!prefab) return LogError("Missing vfx");
  BaseHeroSkill::ShowVfx(*prefab, position, node->Rotation());
}

}  // namespace Varnholt
