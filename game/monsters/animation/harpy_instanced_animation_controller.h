#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

/// A harpy flinches only while a dive that missed has left her stuck in the ground, and there she dies differently.
class HarpyInstancedAnimationController : public InstancedAnimationController {
public:
  float PlayAttackFailStartAnim() { return PlayAnimation(clipFailStart); }
  float PlayAttackFailDownAnim() { return PlayAnimation(clipFailDown); }
  float PlayAttackFailLoopAnim() { return PlayAnimation(clipFailLoop); }
  float PlayAttackFailEndAnim() { return PlayAnimation(clipFailEnd); }
  void PlayStartCharge() override { PlayAnimation(chargeClip); }
  void PlayIdleAnimation() override;
  void PlayHitAnimation() override;
  float PlayDeathAnimation(DeathType type) override;
  void ResetForReuse() override;

  bool isStunInGround = false;

private:
  std::string deathClipSpecial = "DeathSpecial", clipFailStart = "FailStart", clipFailDown = "FailDown",
              clipFailLoop = "FailLoop", clipFailEnd = "FailEnd", chargeClip = "Charge";
  FIELDS(HarpyInstancedAnimationController, deathClipSpecial, clipFailStart, clipFailDown, clipFailLoop, clipFailEnd,
         chargeClip)
};

}  // namespace Varnholt
