/*
 * Turns running into a charge once isCharge is set, and uses two further flags to decide what may
 * interrupt it. isChargingAnim is set by the first charging run and lasts until the reset;
 * isPlayingAttackAnim is set by an attack and cleared by a run or by a stun that gets through.
 */
#include "game/monsters/animation/kaboone_instanced_animation_controller.h"

namespace Varnholt {

void KabooneInstancedAnimationController::PlayRunAnimation() {
  isPlayingAttackAnim = false;
  if (!isCharge) return InstancedAnimationController::PlayRunAnimation();
  const std::string& current = CurrentClip();
  // Repeated calls must not restart the wind-up or the loop while either is playing.
  if (current.empty() || current == chargeClip || current == chargeClipLoop) return;
  // The exchange gives the old value: false the first time, so the wind-up plays; true after an
  // interruption, so the loop resumes at once.
  if (std::exchange(isChargingAnim, true))
    PlayAnimation(chargeClipLoop);
  else
    PlayStartSkillAnimation(chargeClip, chargeClipLoop);
}

void KabooneInstancedAnimationController::PlayAttackAnimation() {
  StopAllRoutines();  // of a charge that was over before it had wound up
  isPlayingAttackAnim = true;
  InstancedAnimationController::PlayAttackAnimation();
}

float KabooneInstancedAnimationController::PlayStunAnimation() {
  // Returns 0 because no stun clip is played.
  if (isCharge && isPlayingAttackAnim) return 0;
  isPlayingAttackAnim = false;
  return InstancedAnimationController::PlayStunAnimation();
}

void KabooneInstancedAnimationController::PlayIdleAnimation() {
  if (!isChargingAnim && !isPlayingAttackAnim) InstancedAnimationController::PlayIdleAnimation();
}

void KabooneInstancedAnimationController::ResetForReuse() {
  // The flags go first, as the base reset asks for the idle clip, which is refused while either of
  // the animation flags is set.
  ResetAllOnDead();
  InstancedAnimationController::ResetForReuse();
}

}  // namespace Varnholt
