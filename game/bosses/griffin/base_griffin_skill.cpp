/*
 * Holds what the griffin's skills share: no cooldown in its sleep, a rest of its own in the air,
 * and the swoop. RushDown marks the place and sends the griffin there with the same time, so that
 * mark and landing agree.
 */
#include "game/bosses/griffin/base_griffin_skill.h"

#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/griffin/griffin_animator_controller.h"
#include "game/bosses/griffin/griffin_controller.h"
#include "game/monsters/ground_within_reach.h"

namespace Varnholt {

// The cast throws if the monster isn't a GriffinController, so these skills belong on no other.
GriffinController& BaseGriffinSkill::Griffin() const { return dynamic_cast<GriffinController&>(*monster); }
GriffinAnimatorController& BaseGriffinSkill::Clips() const { return Griffin().AnimatorControl(); }

bool BaseGriffinSkill::CoolsDown() const { return !Griffin().isSleeping && Base4PhaseMonsterSkill::CoolsDown(); }
bool BaseGriffinSkill::RollsUse() const { return engineRandom.Chance(skillData.value().rateActiveSkill); }

void BaseGriffinSkill::UseSkill() {
  monster->Idle();
  Base4PhaseMonsterSkill::UseSkill();
}

void BaseGriffinSkill::ReturnIdleAfterSkill() {
  // Asked at the end, so a skill after which it has landed rests as on the ground.
  if (Griffin().IsFlying())
    ReturnIdleDelay(delayReturnIdleWhenFly);
  else
    Base4PhaseMonsterSkill::ReturnIdleAfterSkill();
}

Vec3 BaseGriffinSkill::HeroesCenter() const {
  // The controller's instance is touched just when there are heroes to find a centre for.
  return BattleController::ListHeroesAll().empty() ? SquadPosition()
                                                   : BattleController::instance->GetHeroesCenterPoint();
}

void BaseGriffinSkill::RushDown(Vec3 target) {
  const Vec3 place = GroundWithinReach(monster->Position(), Flat(target));
  Mark(place, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE, skillData.value().ConvertDamageRadius(), 1, timeFrameAttack);
  Griffin().RushDown(place, timeFrameAttack);
}

}  // namespace Varnholt
