/*
 * Maps the animation calls of its base class to parameters of a state machine. Most of them set a
 * single trigger right here; idling, running, walking, attacking, dying and winning need bools, a
 * variant or a length and have longer bodies. PlayAnimation goes around the parameters and asks
 * for a state by name.
 */
#pragma once
#include "game/combat/character/base_animator_control.h"

namespace Varnholt {

/// Animates a character through its state machine.
class CharacterAnimatorControl : public BaseAnimatorControl {
public:
  /// That state at once, whatever the ways between states say.
  float PlayAnimation(std::string_view animationName);
  // PlayAttackAnimation ends here too, so IndexAttackAnim is right for chosen and for random
  // variants alike.
  void PlayAttackAnimationIndex(int index);
  /// The variant of the last attack.
  int IndexAttackAnim() const { return indexAttackAnim; }

  void PlayIdleAnimation() override;
  void PlayRunAnimation() override;
  void PlayWalkAnimation() override;
  /// One of its variants, by chance.
  void PlayAttackAnimation() override;
  // Plays the same death whatever the type, and returns the length of its animation.
  float PlayDeathAnimation(DeathType type) override;
  void PlayVictoryAnimation() override;
  float PlayAttackMeleeAnimation() override { return SetTrigger(AnimatorParameter::TRIGGER_MELEE_ATTACK); }
  float PlayAttackRangedAnimation() override { return SetTrigger(AnimatorParameter::TRIGGER_RANGE_ATTACK); }
  void PlayRevivalAnim() override { SetTrigger(AnimatorParameter::TRIGGER_REVIVAL); }
  float PlayStunAnimation() override { return SetTrigger(AnimatorParameter::TRIGGER_START_STUN); }
  void EndStunAnimation() override { SetEndTrigger(AnimatorParameter::TRIGGER_END_STUN); }
  void PlayHitAnimation() override { SetTrigger(AnimatorParameter::TRIGGER_HIT); }
  void PlayLoseAnimation() override { SetTrigger(AnimatorParameter::TRIGGER_LOSE); }
  void PlayStartJumpAnimation() override { SetTrigger(AnimatorParameter::TRIGGER_START_JUMP); }
  void PlayJumpingAnimation() override { SetTrigger(AnimatorParameter::TRIGGER_JUMPING); }
  void PlayLandingAnimation() override { SetTrigger(AnimatorParameter::TRIGGER_LANDING); }
  float PlayEndJumpAnimation() override { return SetTrigger(AnimatorParameter::TRIGGER_END_JUMP); }
  void PlayIdleShop() override { SetTrigger(AnimatorParameter::TRIGGER_IDLE_SHOP); }
  float PlayIntroAnimation() override { return SetTrigger(AnimatorParameter::TRIGGER_INTRO); }
  float PlayRage() override { return SetTrigger(AnimatorParameter::TRIGGER_RAGE); }

  // PlayAttackAnimation draws an index below this, so with 1 it plays variant 0 each time.
  int numAttackAnim = 1;
  bool isDebug = false;

private:
  FIELDS(CharacterAnimatorControl, numAttackAnim, isDebug)

  int indexAttackAnim = 0;
};

}  // namespace Varnholt
