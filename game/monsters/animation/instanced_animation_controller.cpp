#include "game/monsters/animation/instanced_animation_controller.h"

#include "engine/figures/figure.h"
#include "engine/random/random.h"

namespace Varnholt {

constexpr float paceSpread = 0.14f;

void InstancedAnimationController::OnEnable() {
  pace = 1 + sharedRandom.Float(-paceSpread, paceSpread);
  PlayAnimation(idleClip);
}

float InstancedAnimationController::PlayAnimation(const std::string& animationName) {
  Figure& figure = *instancedAnimator;
  const Clip* clip = figure.FindClip(animationName);
  if (!clip) return 0;
  if (figure.IsPaused() || (clip->loop && figure.CurrentClip() == animationName)) return clip->length;
  figure.SetSpeed(clip->loop ? pace : 1);
  return figure.PlayFrom(animationName, clip->loop ? sharedRandom.Float(0, 1) : 0);
}

/// Asked for in every frame.
void InstancedAnimationController::PlayLoop(const std::string& clip) {
  if (instancedAnimator->CurrentClip() != clip) PlayAnimation(clip);
}

void InstancedAnimationController::PlayAttackAnimation() {
  if (!attackClips.empty()) PlayAnimation(attackClips[sharedRandom.Below(int(attackClips.size()))]);
}

void InstancedAnimationController::EndStunAnimation() {
  if (instancedAnimator->CurrentClip() == stunClip) PlayIdleAnimation();
}

float InstancedAnimationController::PlayDeathAnimation(DeathType type) {
  ResumeAnimator();
  const std::string& clip = type == DeathType::KnockBack  ? deathKnockBackClip
                            : type == DeathType::Critical ? deathCriticalClip
                                                          : deathClip;
  return PlayAnimation(instancedAnimator->FindClip(clip) ? clip : deathClip);
}

void InstancedAnimationController::PauseAnimator() { instancedAnimator->Pause(); }

void InstancedAnimationController::ResumeAnimator() { instancedAnimator->Resume(); }

const Clip& InstancedAnimationController::FindAnimation(std::string_view targetName) const {
  return OrEmpty(instancedAnimator->FindClip(targetName));
}

}  // namespace Varnholt
