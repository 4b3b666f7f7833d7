#pragma once
#include "game/bosses/base_shield_block_skill.h"

namespace Varnholt {

/// At each of its milestones the boss jumps away, and heals behind its shield: three times at most, and each time
/// faster.
class ShieldBlockSkill : public BaseShieldBlockSkill {
public:
  using BaseShieldBlockSkill::Configure;
  /// Also "timeActiveSkill"; without it that stays.
  void Configure(const Value& params) override;
  /// Whatever its cooldown says.
  bool IsSkillReady() const override;
  void UseSkill() override;
  void CancelHoldShield();

private:
  void PutAway() override;
  Routine HoldShield();

  float percentHpHealingEachTime = 0.05f;      // beyond the third shield
  std::vector<float> healingHealthMileStones;  // shares of its health
  int timeHealingHealth = 1;                   // the number of the next shield
  FIELDS(ShieldBlockSkill, percentHpHealingEachTime, healingHealthMileStones, timeHealingHealth)
};

/// The same with an effect around it.
class ShieldBlockAuraSkill : public ShieldBlockSkill {
  Ref<Node> buffVfxPrefab;
  FIELDS(ShieldBlockAuraSkill, buffVfxPrefab)
};

}  // namespace Varnholt
