/*
 * Starts the intro, rage and death animations and gives a float for each. Intro and rage return
 * the fixed times below, whatever the base class returns; death passes on the result of its
 * trigger.
 */
#include "game/bosses/kabone/kaboom_boss_animator_controller.h"

namespace Varnholt {

constexpr float introTime = 1.5f, rageTime = 1.4f;  // seconds

float KaboomBossAnimatorController::PlayIntroAnimation() {
  CharacterAnimatorControl::PlayIntroAnimation();
  return introTime;
}

float KaboomBossAnimatorController::PlayRage() {
  CharacterAnimatorControl::PlayRage();
  return rageTime;
}

float KaboomBossAnimatorController::PlayDeathAnimation(DeathType type) {
  ResumeAnimator();
  SetBool(AnimatorParameter::BOOL_RUNNING, false);
  // A type other than Critical or KnockBack falls through to the plain death.
  return SetTrigger(type == DeathType::Critical    ? AnimatorParameter::TRIGGER_DEATH_CRITICAL
                    : type == DeathType::KnockBack ? AnimatorParameter::TRIGGER_DEATH_KNOCK_BACK
                                                   : AnimatorParameter::TRIGGER_DEATH);
}

}  // namespace Varnholt
