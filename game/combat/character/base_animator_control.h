#pragma once
#include "engine/animation/animator.h"
#include "game/combat/character/damageable.h"

namespace Varnholt {

/// What the state machines of all characters are told.
namespace AnimatorParameter {
constexpr std::string_view BOOL_RUNNING = "Running";
constexpr std::string_view BOOL_WALK = "Walk";
constexpr std::string_view TRIGGER_DEATH = "Die";
constexpr std::string_view TRIGGER_DEATH_CRITICAL = "DieCritical";
constexpr std::string_view TRIGGER_DEATH_KNOCK_BACK = "DieKnockBack";
constexpr std::string_view TRIGGER_REVIVAL = "Revival";
constexpr std::string_view TRIGGER_ATTACK = "Attack";
constexpr std::string_view INDEX_ATTACK_ANIM = "AttackAnimIndex";
constexpr std::string_view TRIGGER_WIN = "Win";
constexpr std::string_view TRIGGER_END_ULT = "EndUltimate";
constexpr std::string_view TRIGGER_MELEE_ATTACK = "MeleeAttack";
constexpr std::string_view TRIGGER_RANGE_ATTACK = "RangeAttack";
constexpr std::string_view TRIGGER_START_STUN = "Stun";
constexpr std::string_view TRIGGER_END_STUN = "StunEnd";
constexpr std::string_view TRIGGER_HIT = "Hit";
constexpr std::string_view TRIGGER_START_JUMP = "StartJump";
constexpr std::string_view TRIGGER_JUMPING = "Jumping";
constexpr std::string_view TRIGGER_LANDING = "Landing";
constexpr std::string_view TRIGGER_END_JUMP = "EndJump";
constexpr std::string_view TRIGGER_LOSE = "Lose";
constexpr std::string_view TRIGGER_IDLE_SHOP = "IdleShop";
constexpr std::string_view TRIGGER_RAGE = "Rage";
constexpr std::string_view TRIGGER_INTRO = "Intro";
}  // namespace AnimatorParameter

namespace AnimationName {
constexpr std::string_view ANIM_DEATH = "Character_Dead";
}

/// Every animation that the game asks of a character; here none of them does anything. A number that comes back is
/// the length of the clip in seconds, and 0 without one.
class BaseAnimatorControl : public Component {
public:
  virtual void PlayIdleAnimation() {}
  virtual float PlayDeathAnimation(DeathType) { return 0; }
  virtual void PlayRevivalAnim() {}
  virtual void PlayAttackAnimation() {}
  virtual float PlayAttackRangedAnimation() { return 0; }
  virtual float PlayAttackMeleeAnimation() { return 0; }
  virtual float PlayStunAnimation() { return 0; }
  virtual float PlayRevivalAnimation() { return 0; }
  virtual void PlayHitAnimation() {}
  virtual void EndStunAnimation() {}
  virtual void PlayLoseAnimation() {}
  virtual void PlayWalkAnimation() {}
  virtual void PlayRunAnimation() {}
  virtual void PlayVictoryAnimation() {}
  virtual void PlayStartJumpAnimation() {}
  virtual void PlayJumpingAnimation() {}
  virtual void PlayLandingAnimation() {}
  virtual float PlayEndJumpAnimation() { return 0; }
  virtual float PlayIntroAnimation() { return 0; }
  virtual void PlayIdleShop() {}
  virtual float PlayRage() { return 0; }
  virtual void PlaySummonAnimation() {}
  virtual void PauseAnimator();
  virtual void ResumeAnimator();
  /// An empty clip when there is none of that name.
  virtual const Clip& FindAnimation(std::string_view targetName) const;

  // Without a state machine these do nothing.
  /// Takes back all other triggers. The length is that of the clip with the trigger's name.
  float SetTrigger(std::string_view triggerName);
  void SetTrigger(int hash);
  /// Of a pose that lasts until then. Another trigger that still waits stays: it may be the end of another pose.
  void SetEndTrigger(std::string_view triggerName);
  void SetBool(std::string_view boolName, bool value);
  void ClearAllTrigger();
  void SetRuntimeAnimatorController(const Ref<AnimationController>& newAnimatorController);

  void OnWake() override { animator = node->GetInChildren<Animator>(true); }

  Ref<Animator> animator;

protected:
  static const Clip& OrEmpty(const Clip* clip);

  FIELDS(BaseAnimatorControl)
};

}  // namespace Varnholt
