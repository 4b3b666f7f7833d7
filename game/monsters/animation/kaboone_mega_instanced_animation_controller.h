#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

/// The great bomber, who strikes with either fist.
class KabooneMegaInstancedAnimationController : public InstancedAnimationController {
public:
  /// Fist 0 is the left one. `onDone` runs when the clip has played, unless death or another blow came first.
  void Attack(int fistIndex, std::function<void()> onDone);
  void PlayAnimDeadCharge() { PlayAnimation(deadCharge); }

private:
  Routine IEPlayAttack(std::function<void()> onDone);

  std::string attackLeft = "AttackLeft", attackRight = "AttackRight", deadCharge = "DeadCharge";
  FIELDS(KabooneMegaInstancedAnimationController, attackLeft, attackRight, deadCharge)

  int attackIndex = 0;
  RoutineHandle attack;
};

}  // namespace Varnholt
