/*
 * Turns requests for a movement or a pose into parameters of the animator's state machine: lasting
 * states such as running and walking are bools, while single moves such as attack, death and
 * victory are triggers.
 */
#include "game/combat/character/character_animator_control.h"

#include "engine/base/log.h"
#include "engine/random/random.h"

namespace Varnholt {

using namespace AnimatorParameter;

float CharacterAnimatorControl::PlayAnimation(std::string_view animationName) {
  if (animator) animator->PlayState(animationName);
  return FindAnimation(animationName).length;
}

void CharacterAnimatorControl::PlayIdleAnimation() {
  if (isDebug) Log("PLay idle anim");
  SetBool(BOOL_RUNNING, false);
  SetBool(BOOL_WALK, false);
}

void CharacterAnimatorControl::PlayRunAnimation() {
  if (isDebug) Log("Play run ANIM");
  SetBool(BOOL_RUNNING, true);
}

void CharacterAnimatorControl::PlayWalkAnimation() {
  SetBool(BOOL_WALK, true);
  SetBool(BOOL_RUNNING, false);
}

void CharacterAnimatorControl::PlayAttackAnimation() {
  if (isDebug) Log("Play attack ANIM");
  PlayAttackAnimationIndex(engineRandom.Below(numAttackAnim));
}

void CharacterAnimatorControl::PlayAttackAnimationIndex(int index) {
  indexAttackAnim = index;
  // The variant is set before the trigger, so that it is in place when the attack state is
  // entered.
  if (animator) animator->SetInt(INDEX_ATTACK_ANIM, index);
  SetBool(BOOL_RUNNING, false);
  SetTrigger(TRIGGER_ATTACK);
}

float CharacterAnimatorControl::PlayDeathAnimation(DeathType) {
  // A paused animator would never show the death.
  ResumeAnimator();
  SetBool(BOOL_RUNNING, false);
  SetTrigger(TRIGGER_DEATH);
  return FindAnimation(AnimationName::ANIM_DEATH).length;
}

void CharacterAnimatorControl::PlayVictoryAnimation() {
  PlayIdleAnimation();
  SetTrigger(TRIGGER_WIN);
}

}  // namespace Varnholt
