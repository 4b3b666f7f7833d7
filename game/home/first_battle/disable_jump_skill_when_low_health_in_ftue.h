#pragma once
#include "game/combat/character/health_component.h"

namespace Varnholt {

class SkeletonKingBossController;

/// While it is switched on, the King stops leaping once he is nearly beaten: the end of the first battle finds him on
/// the ground.
class DisableJumpSkillWhenLowHealthInFTUE : public Component {
public:
  void OnStart() override;

private:
  void CheckDisableJumpSkill(IDamageable* attacker, bool applyKnockBack, float damage);

  Ref<HealthComponent> healthComponent;
  float lowHPThreshold = 0;  // hit points
  Ref<SkeletonKingBossController> bossController;
  FIELDS(DisableJumpSkillWhenLowHealthInFTUE, healthComponent, lowHPThreshold, bossController)
};

}  // namespace Varnholt
