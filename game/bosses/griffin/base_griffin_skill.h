#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class GriffinAnimatorController;
class GriffinController;

/// What all skills of the griffin have in common. It rests for another time after those that it uses in the air.
class BaseGriffinSkill : public Base4PhaseMonsterSkill {
public:
  GriffinController& Griffin() const;
  void UseSkill() override;
  void ReturnIdleAfterSkill() override;

protected:
  /// Not while it sleeps.
  bool CoolsDown() const override;
  GriffinAnimatorController& Clips() const;
  /// Of the heroes who live.
  Vec3 HeroesCenter() const;
  /// Swoops to the ground there, or as near as it could walk, and marks where it will land.
  void RushDown(Vec3 target);
  /// By the rate of its data.
  bool RollsUse() const;

private:
  float delayReturnIdleWhenFly = 0.3f;  // seconds
  FIELDS(BaseGriffinSkill, delayReturnIdleWhenFly)
};

}  // namespace Varnholt
