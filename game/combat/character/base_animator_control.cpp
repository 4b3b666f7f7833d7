/*
 * Passes triggers, flags, speed and controllers on to an Animator, and does nothing when there is
 * none. The string form of SetTrigger goes through the hash form, which clears waiting triggers
 * before it sets the new one. Clip lookups fall back on an empty clip of length 0, so callers
 * always get a valid reference.
 */
#include "game/combat/character/base_animator_control.h"

namespace Varnholt {

void BaseAnimatorControl::PauseAnimator() {
  if (animator) animator->SetSpeed(0);
}

void BaseAnimatorControl::ResumeAnimator() {
  // Sets the speed to 1, whatever it was before the pause.
  if (animator) animator->SetSpeed(1);
}

const Clip& BaseAnimatorControl::OrEmpty(const Clip* clip) {
  static const Clip empty = [] {
    Clip made;
    made.length = 0;
    return made;
  }();
  return clip ? *clip : empty;
}

const Clip& BaseAnimatorControl::FindAnimation(std::string_view targetName) const {
  return OrEmpty(animator ? animator->FindClip(targetName) : nullptr);
}

float BaseAnimatorControl::SetTrigger(std::string_view triggerName) {
  if (!animator) return 0;
  SetTrigger(AnimationId(triggerName));
  // If the trigger is "Rage" but its clip has another name, this gives 0 although the trigger was
  // set.
  return FindAnimation(triggerName).length;
}

void BaseAnimatorControl::SetTrigger(int hash) {
  ClearAllTrigger();
  if (animator) animator->SetTrigger(hash);
}

void BaseAnimatorControl::SetEndTrigger(std::string_view triggerName) {
  if (animator) animator->SetTrigger(triggerName);
}

void BaseAnimatorControl::SetBool(std::string_view boolName, bool value) {
  if (animator) animator->SetBool(boolName, value);
}

void BaseAnimatorControl::ClearAllTrigger() {
  if (animator) animator->ResetTriggers();
}

void BaseAnimatorControl::SetRuntimeAnimatorController(const Ref<AnimationController>& newAnimatorController) {
  if (animator) animator->SetController(newAnimatorController);
}

}  // namespace Varnholt
