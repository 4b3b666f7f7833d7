#pragma once
#include "game/monsters/skills/base_monster_attack_logic.h"

namespace Varnholt {

/// A griffin's claws land at another moment in the air than on the ground.
class GriffinAttackLogic : public BaseMonsterAttackLogic {
public:
  void ChangeToFly() { timeAttackFrame = flyTimeAttackFrame; }
  void ChangeToGround() { timeAttackFrame = groundTimeAttackFrame; }
  void ShowImpactVFX(Vec3 position, bool isCrit) override;

private:
  Ref<Node> impactVfxPrefab;
  float groundTimeAttackFrame = 0.633333f, flyTimeAttackFrame = 1.15f;  // seconds
  FIELDS(GriffinAttackLogic, impactVfxPrefab, groundTimeAttackFrame, flyTimeAttackFrame)
};

}  // namespace Varnholt
