/*
 * Plays one blow at a time as a routine that waits for the clip's length and then calls back.
 */
#include "game/monsters/animation/kaboone_mega_instanced_animation_controller.h"

namespace Varnholt {

void KabooneMegaInstancedAnimationController::Attack(int fistIndex, std::function<void()> onDone) {
  attackIndex = fistIndex;
  // Stopping the earlier routine drops its callback, so two blows never report for one another.
  StopRoutine(attack);
  attack = StartRoutine(IEPlayAttack(std::move(onDone)));
}

Routine KabooneMegaInstancedAnimationController::IEPlayAttack(std::function<void()> onDone) {
  // Any index but 0 means the right fist; a missing clip has length 0 and adds no wait.
  co_await Seconds(PlayAnimation(attackIndex != 0 ? attackRight : attackLeft));
  if (onDone && !IsOwnerDead()) onDone();
}

}  // namespace Varnholt
