/// How the griffin takes off, swoops, and drops out of its house.
#pragma once
#include "game/bosses/griffin/base_griffin_skill.h"

namespace Varnholt {

/// Takes to the air behind a shield, which is worth `rateBonusHp` of its health.
class WingsOfFreedomSkill : public BaseGriffinSkill {
public:
  void UseSkill() override;

private:
  FIELDS(WingsOfFreedomSkill)
};

/// Follows its target from above, and comes down where that stood last.
class AirAttackSkill : public BaseGriffinSkill {
public:
  bool IsSkillReady() const override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;

  FIELDS(AirAttackSkill)
};

/// Out of its sleep, onto the heroes.
class GriffinAppearSkill : public BaseGriffinSkill {
public:
  bool IsSkillReady() const override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;

  FIELDS(GriffinAppearSkill)
};

}  // namespace Varnholt
