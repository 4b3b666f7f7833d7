/*
 * Maps the boss's summon, dash and shield moves to clips of its figure through the base
 * controller. Moves that are held begin with a start clip and pass into a loop by a delayed
 * routine; the loop then lasts until another clip is played. Methods that give a number return the
 * clip's length, which callers can use to time the next step.
 */
#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"
#include "game/monsters/animation/shield_holder_animator.h"

namespace Varnholt {

/// The chief of the chopping bones: calls for help, dashes, and hides behind a shield.
class ChoppingBoneBossInstancedAnimationController : public InstancedAnimationController, public IShieldHolderAnimator {
public:
  // No start time is passed, so the loop comes in when the start clip has run its full length.
  void PlayChoppingSummon() { PlayStartSkillAnimation(choppingSummon, choppingSummonLoop); }
  float PlaySummonEnd() { return PlayAnimation(choppingSummonEnd); }

  void PlayDashChargeStart() { PlayStartSkillAnimation(chargeStart, chargeLoop); }
  // This doesn't cancel the loop that PlayDashChargeStart has scheduled, so it belongs after the
  // wind-up; sooner, the loop would still come and replace the attack.
  void PlayDashAttack() { PlayAnimation(chargeAttack); }
  float PlayDashEnd() override { return PlayAnimation(chargeEnd); }

  void PlayShieldBlockStart() override { PlayAnimation(shieldBlockStart); }
  // The block is shown by its clips alone, so the flag changes nothing.
  void SetBlocking(bool) override {}
  float PlayShieldBlockEnd() override { return PlayAnimation(shieldBlockEnd); }
  void PlayShieldBreakStart() override { PlayStartSkillAnimation(shieldBreakStart, shieldBreakLoop); }
  // Goes straight into the loop without the start clip; if a looping clip of that name is already
  // playing, it carries on without a restart.
  void PlayShieldBreakLoop() { PlayAnimation(shieldBreakLoop); }
  float PlayShieldBreakEnd() override { return PlayAnimation(shieldBreakEnd); }

private:
  // Each name has to match a clip of the figure: for an unknown one the play call returns 0 and
  // the current clip goes on.
  std::string choppingSummon = "ChoppingSummon", choppingSummonLoop = "ChoppingSummonLoop",
              choppingSummonEnd = "ChoppingSummonEnd", shieldBlockStart = "ShieldBlockStart",
              shieldBlockLoop = "ShieldBlockLoop", shieldBlockEnd = "ShieldBlockEnd",
              shieldBreakStart = "ShieldBreakStart", shieldBreakLoop = "ShieldBreakLoop",
              shieldBreakEnd = "ShieldBreakEnd", chargeStart = "ChargeStart", chargeLoop = "ChargeLoop",
              chargeAttack = "ChargeAttack", chargeEnd = "ChargeEnd";
  FIELDS(ChoppingBoneBossInstancedAnimationController, choppingSummon, choppingSummonLoop, choppingSummonEnd,
         shieldBlockStart, shieldBlockLoop, shieldBlockEnd, shieldBreakStart, shieldBreakLoop, shieldBreakEnd,
         chargeStart, chargeLoop, chargeAttack, chargeEnd)
};

}  // namespace Varnholt
