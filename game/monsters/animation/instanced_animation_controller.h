#pragma once
#include "game/combat/character/base_animator_control.h"

namespace Engine {
class Figure;
}

namespace Varnholt {

/// Animates a monster by the clips of its figure, without a state machine. Each has a pace of its own for the clips
/// that loop, so that no two of a crowd are in step; clips whose length matters are the same for all.
class InstancedAnimationController : public BaseAnimatorControl {
public:
  /// Gives its length. A clip that loops goes on if it is playing already; paused, it keeps its pose.
  virtual float PlayAnimation(const std::string& animationName);

  void PlayIdleAnimation() override { PlayLoop(idleClip); }
  void PlayWalkAnimation() override { PlayLoop(walkClip); }
  void PlayRunAnimation() override { PlayLoop(runClip); }
  void PlayAttackAnimation() override;
  void PlayHitAnimation() override { PlayAnimation(hitClip); }
  float PlayStunAnimation() override { return PlayAnimation(stunClip); }
  void EndStunAnimation() override;
  float PlayDeathAnimation(DeathType type) override;
  void PauseAnimator() override;
  void ResumeAnimator() override;
  const Clip& FindAnimation(std::string_view targetName) const override;

  void OnEnable() override;

private:
  void PlayLoop(const std::string& clip);

  Ref<Figure> instancedAnimator;
  std::string idleClip = "Idle", walkClip = "Walk", runClip = "Run", stunClip = "Stun", hitClip = "Hit";
  std::string deathClip = "Die", deathCriticalClip = "DieCritical", deathKnockBackClip = "DieKnockBack";
  std::vector<std::string> attackClips{"Attack"};
  FIELDS(InstancedAnimationController, instancedAnimator, idleClip, walkClip, runClip, stunClip, hitClip, deathClip,
         deathCriticalClip, deathKnockBackClip, attackClips)

  float pace = 1;
};

class InstancedAnimationControllerRanged : public InstancedAnimationController {
public:
  float PlayAttackRangedAnimation() override { return PlayAnimation(rangedAttackClip); }
  float PlayAttackMeleeAnimation() override { return PlayAnimation(meleeAttackClip); }

private:
  std::string rangedAttackClip = "RangeAttack", meleeAttackClip = "MeleeAttack";
  FIELDS(InstancedAnimationControllerRanged, rangedAttackClip, meleeAttackClip)
};

}  // namespace Varnholt
