/*
 * Switches idle, hit and death clips by one public flag, isStunInGround. The flag is only read
 * here, except that reuse clears it.
 */
#include "game/monsters/animation/harpy_instanced_animation_controller.h"

namespace Varnholt {

void HarpyInstancedAnimationController::PlayIdleAnimation() {
  // The cast gives both branches the type void, since PlayAnimation returns a length.
  isStunInGround ? void(PlayAnimation(clipFailLoop)) : InstancedAnimationController::PlayIdleAnimation();
}

void HarpyInstancedAnimationController::PlayHitAnimation() {
  if (isStunInGround) InstancedAnimationController::PlayHitAnimation();
}

float HarpyInstancedAnimationController::PlayDeathAnimation(DeathType type) {
  return isStunInGround ? PlayAsDeath(deathClipSpecial) : InstancedAnimationController::PlayDeathAnimation(type);
}

void HarpyInstancedAnimationController::ResetForReuse() {
  // This must precede the base call, which plays the idle clip through the override above and
  // would otherwise start the fail loop.
  isStunInGround = false;
  InstancedAnimationController::ResetForReuse();
}

}  // namespace Varnholt
