/*
 * Plays clips by name on a figure and schedules those that follow. The play methods come down to
 * PlayAnimation, which decides whether a clip restarts, how fast it runs and where it begins;
 * PlayLoop stands before it for requests that repeat. Waking finds the owner and the figure and
 * begins a life, as reuse does later, with a new pace and the idle clip. Death ends all waiting
 * routines before its clip is played.
 */
#include "game/monsters/animation/instanced_animation_controller.h"

#include "engine/base/log.h"
#include "engine/figures/figure.h"
#include "engine/random/random.h"
#include "game/combat/character/base_character_controller.h"

namespace Varnholt {

constexpr float paceSpread = 0.14f;
constexpr float idleAfterStart = 0.1f;  // seconds

// ---- its lives

void InstancedAnimationController::OnWake() {
  BaseAnimatorControl::OnWake();
  owner = node->GetInParents<BaseCharacterController>();
  if (!instancedAnimator) instancedAnimator = node->GetInChildren<Figure>(true);
  // A figure that is already playing keeps its clip, and the pace then stays at 1.
  if (CurrentClip().empty()) BeginLife();
}

void InstancedAnimationController::BeginLife() {
  // Gives a pace between 0.86 and 1.14.
  pace = 1 + sharedRandom.Float(-paceSpread, paceSpread);
  // The order counts: a paused figure would ignore the idle clip, and an idle clip left from the
  // last life would make PlayLoop think there is nothing to do.
  ResumeAnimator();
  CancelAnimation();
  PlayIdleAnimation();
}

void InstancedAnimationController::OnStart() { StartRoutine(SettleIntoIdle()); }

/// Whatever it has begun by then, an entrance or a jump, plays on.
Routine InstancedAnimationController::SettleIntoIdle() {
  co_await Seconds(idleAfterStart);
  if (CurrentClip().empty() && !IsOwnerDead()) PlayIdleAnimation();
}

bool InstancedAnimationController::IsOwnerDead() const { return owner && owner->IsDead(); }

// ---- any clip

float InstancedAnimationController::PlayAnimation(const std::string& animationName) {
  if (isDebug) Log("Play anim " + animationName + ", isDead: " + (IsOwnerDead() ? "true" : "false"));
  Figure& figure = *instancedAnimator;
  const Clip* clip = figure.FindClip(animationName);
  if (!clip) return 0;
  // A paused figure still reports the length, so callers that wait for it keep their timing.
  if (figure.IsPaused() || (clip->loop && figure.CurrentClip() == animationName)) return clip->length;
  // Clips that don't loop run at speed 1, so the time they take agrees with the length that
  // callers wait for.
  figure.SetSpeed(clip->loop ? pace : 1);
  // Idle, walk and run begin at a random point, which keeps monsters that start together out of
  // step.
  bool isGait = animationName == idleClip || animationName == walkClip || animationName == runClip;
  return figure.PlayFrom(animationName, isGait ? sharedRandom.Float(0, 1) : 0);
}

/// Asked for in every frame.
void InstancedAnimationController::PlayLoop(const std::string& clip) {
  // PlayAnimation would restart a clip that isn't marked as looping, so the name is compared here
  // first.
  if (CurrentClip() != clip) PlayAnimation(clip);
}

void InstancedAnimationController::PlayStartSkillAnimation(const std::string& startAnimName,
                                                           const std::string& loopAnimName, float timeStartAnim) {
  float length = PlayAnimation(startAnimName);
  // With a 2 second start clip, a time of 0.5 lets the loop cut in after half a second, and 0 lets
  // it wait the full 2. An inactive node gets no follow-up.
  if (node->IsActive()) StartRoutine(PlayAfter(timeStartAnim > 0 ? timeStartAnim : length, loopAnimName));
}

// The name is taken by value because the routine outlives the call that started it.
Routine InstancedAnimationController::PlayAfter(float seconds, std::string clip) {
  co_await Seconds(seconds);
  if (!IsOwnerDead()) PlayAnimation(clip);
}

void InstancedAnimationController::CancelAnimation() { instancedAnimator->Stop(); }
void InstancedAnimationController::PauseAnimator() { instancedAnimator->Pause(); }
void InstancedAnimationController::ResumeAnimator() { instancedAnimator->Resume(); }
const std::string& InstancedAnimationController::CurrentClip() const { return instancedAnimator->CurrentClip(); }

const Clip& InstancedAnimationController::FindAnimation(std::string_view targetName) const {
  return OrEmpty(instancedAnimator->FindClip(targetName));
}

// ---- those that every monster has

void InstancedAnimationController::PlayRunAnimation() {
  if (!CurrentClip().empty()) PlayLoop(runClip);
}

void InstancedAnimationController::PlayAttackAnimation() {
  // Draws a clip at random for each attack; an empty list leaves the figure as it is.
  if (!attackClips.empty()) PlayAnimation(attackClips[sharedRandom.Below(int(attackClips.size()))]);
}

float InstancedAnimationController::PlayStunAnimation() {
  if (!instancedAnimator->FindClip(stunClip)) Log("Missing stun clip");
  return PlayAnimation(stunClip);
}

void InstancedAnimationController::EndStunAnimation() {
  // If another clip has replaced the stun in the meantime, it isn't cut short.
  if (CurrentClip() == stunClip) PlayIdleAnimation();
}

float InstancedAnimationController::PlayDeathAnimation(DeathType type) {
  const std::string& clip = type == DeathType::KnockBack  ? deathKnockBackClip
                            : type == DeathType::Critical ? deathCriticalClip
                                                          : deathClip;
  // A figure without the special clip dies with the ordinary one.
  return PlayAsDeath(instancedAnimator->FindClip(clip) ? clip : deathClip);
}

float InstancedAnimationController::PlayAsDeath(const std::string& clip) {
  // A loop still waiting from a skill would otherwise replace the death clip, and a paused figure
  // would not play it.
  StopAllRoutines();
  ResumeAnimator();
  // With no clip to die by, the figure is stopped so that it doesn't go on walking, and the length
  // returned is 0.
  if (!instancedAnimator->FindClip(clip)) CancelAnimation();
  return PlayAnimation(clip);
}

}  // namespace Varnholt
