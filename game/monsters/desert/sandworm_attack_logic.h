#pragma once
#include "game/monsters/skills/base_monster_attack_logic.h"

namespace Varnholt {

/// Its blows show an effect of their own.
class SandwormAttackLogic : public BaseMonsterAttackLogic {
public:
  void ShowImpactVFX(Vec3 position, bool isCrit) override;

private:
  Ref<Node> impactVfxPrefab;
  FIELDS(SandwormAttackLogic, impactVfxPrefab)
};

}  // namespace Varnholt
