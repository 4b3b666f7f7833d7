/*
 * Divides clip lengths by the play speed, so that a caller who waits for the length waits as long
 * as the clip runs.
 */
#include "game/bosses/dancing_bone/dancing_bone_boss_animation_controller.h"

#include "engine/figures/figure.h"

namespace Varnholt {

float DancingBoneBossAnimationController::PlayDancingBuff() {
  PlayStartSkillAnimation(dancingBuff, dancingBuffLoop);
  return FindAnimation(dancingBuff).length;
}

float DancingBoneBossAnimationController::PlayAnimation(const std::string& animationName) {
  const float length = InstancedAnimationController::PlayAnimation(animationName);
  // At a speed of 1.3, a clip of 2.6 seconds gives 2.
  if (playSpeed == 1) return length;
  instancedAnimator->SetSpeed(playSpeed);
  return length / playSpeed;
}

void DancingBoneBossAnimationController::ResetForReuse() {
  playSpeed = 1;
  InstancedAnimationController::ResetForReuse();
}

}  // namespace Varnholt
