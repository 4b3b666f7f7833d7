#pragma once
#include "game/combat/character/character_animator_control.h"

namespace Varnholt {

/// The state machine of a slime that melts and hops.
class SlimeAnimatorController : public CharacterAnimatorControl {
public:
  void PlaySummonAnimation() override { SetTrigger("Summon"); }
  void PlayLiquidForm() { SetTrigger("Liquid"); }
  void PlayBackIdle() { SetTrigger("Idle"); }
  void PlayHopAnim() { SetTrigger("Hop"); }
  void PlayHopCharge() { PlayIdleAnimation(); }

private:
  FIELDS(SlimeAnimatorController)
};

}  // namespace Varnholt
