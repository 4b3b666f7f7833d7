#pragma once
#include "game/combat/character/base_animator_control.h"
#include "game/combat/pools/reusable.h"

namespace Engine {
class Figure;
}

namespace Varnholt {

class BaseCharacterController;

/// Animates a monster by the clips of its figure, without a state machine. Each has a pace of its own for the clips
/// that loop, so that no two of a crowd are in step; clips whose length matters are the same for all. A clip that
/// follows another after a wait comes only while the monster lives, and never in its next life.
class InstancedAnimationController : public BaseAnimatorControl, public IReusable {
public:
  /// Gives its length, 0 when the figure has none of that name. A clip that loops goes on if it is playing already;
  /// paused, the figure keeps its pose.
  virtual float PlayAnimation(const std::string& animationName);
  /// The loop follows after `timeStartAnim` seconds; with 0 or less, when the start has played.
  void PlayStartSkillAnimation(const std::string& startAnimName, const std::string& loopAnimName,
                               float timeStartAnim = 0);
  void CancelAnimation();

  void PlayIdleAnimation() override { PlayLoop(idleClip); }
  void PlayWalkAnimation() override { PlayLoop(walkClip); }
  /// Nothing while no clip plays.
  void PlayRunAnimation() override;
  void PlayAttackAnimation() override;
  void PlayHitAnimation() override { PlayAnimation(hitClip); }
  float PlayStunAnimation() override;
  void EndStunAnimation() override;
  float PlayDeathAnimation(DeathType type) override;
  float PlayRevivalAnimation() override { return PlayAnimation(revivalClip); }
  void PlayStartJumpAnimation() override { PlayAnimation(startJumpClip); }
  void PlayJumpingAnimation() override { PlayAnimation(jumpingClip); }
  void PlayLandingAnimation() override { PlayAnimation(landingClip); }
  float PlayEndJumpAnimation() override { return PlayAnimation(endJumpClip); }
  float PlayIntroAnimation() override { return PlayAnimation(introAnim); }
  float PlayRage() override { return PlayAnimation(rageClip); }
  void PlaySummonAnimation() override { PlayAnimation(summonClip); }
  void PauseAnimator() override;
  void ResumeAnimator() override;
  const Clip& FindAnimation(std::string_view targetName) const override;

  // The phases of a charge, for the kinds that have one.
  virtual void PlayStartCharge() {}
  virtual void PlayStartChargeLoop() {}
  virtual void PlayDashLoop() {}
  /// Gives its length.
  virtual float PlayDashEnd() { return 0; }

  void ResetForReuse() override { BeginLife(); }
  void OnWake() override;
  void OnStart() override;

  Ref<Figure> instancedAnimator;  // without one, the first figure among its children

protected:
  /// Empty while none plays.
  const std::string& CurrentClip() const;
  /// Ends whatever was to follow, and plays also where the figure was paused.
  float PlayAsDeath(const std::string& clip);
  bool IsOwnerDead() const;
  const std::string& IdleClip() const { return idleClip; }

private:
  void BeginLife();
  void PlayLoop(const std::string& clip);
  Routine PlayAfter(float seconds, std::string clip);
  Routine SettleIntoIdle();

  std::string idleClip = "Idle", walkClip = "Walk", runClip = "Run", stunClip = "Stun", hitClip = "Hit";
  std::string deathClip = "Die", deathCriticalClip = "DieCritical", deathKnockBackClip = "DieKnockBack";
  std::vector<std::string> attackClips{"Attack"};
  std::string startJumpClip = "StartJump", jumpingClip = "Jumping", landingClip = "Landing", endJumpClip = "EndJump";
  std::string introAnim = "Intro", rageClip = "Rage", revivalClip = "Revival", summonClip = "Summon";
  bool isDebug = false;
  FIELDS(InstancedAnimationController, instancedAnimator, idleClip, walkClip, runClip, stunClip, hitClip, deathClip,
         deathCriticalClip, deathKnockBackClip, attackClips, startJumpClip, jumpingClip, landingClip, endJumpClip,
         introAnim, rageClip, revivalClip, summonClip, isDebug)

  Ref<BaseCharacterController> owner;
  float pace = 1;
};

}  // namespace Varnholt
