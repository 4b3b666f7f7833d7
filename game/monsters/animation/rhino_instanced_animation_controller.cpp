/*
 * Passes each clip, pause and resume to the rider before the rhino itself, which keeps the two in
 * step. While there is no rider, or he has no animator yet, the rhino acts alone.
 */
#include "game/monsters/animation/rhino_instanced_animation_controller.h"

namespace Varnholt {

float RhinoInstancedAnimationController::PlayAnimation(const std::string& animationName) {
  if (man && man->instancedAnimator) man->PlayAnimation(animationName);  // he wakes after the rhino
  return InstancedAnimationController::PlayAnimation(animationName);
}

void RhinoInstancedAnimationController::PauseAnimator() {
  if (man && man->instancedAnimator) man->PauseAnimator();
  InstancedAnimationController::PauseAnimator();
}

void RhinoInstancedAnimationController::ResumeAnimator() {
  if (man && man->instancedAnimator) man->ResumeAnimator();
  InstancedAnimationController::ResumeAnimator();
}

}  // namespace Varnholt
