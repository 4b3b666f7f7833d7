#include "game/combat/movement/jump_controller.h"

#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"

namespace Varnholt {

constexpr float landsWithin = 100;
constexpr float trailEffectLingers = 1;  // seconds after touchdown

void JumpController::OnWake() {
  jumper = Get<IDamageable>();
  agent = Get<NavAgent>();
  animatorControl = Get<BaseAnimatorControl>();
  trailRenderer = node->GetInChildren<Trail>();
}

void JumpController::StartJump(Vec3 targetPosition) {
  CancelCalls();  // the end of the last jump would come in the middle of this one
  if (agent) agent->SetEnabled(false);
  isUnderWay = true;
  startPos = node->Position();
  endPos = LandingFor(targetPosition);
  ShowJumpAoeWarning(targetPosition);
  if (animatorControl) animatorControl->PlayStartJumpAnimation();
  if (trailRenderer) trailRenderer->SetEnabled(true);
  if (trailVFX) trailVFX->SetActive(true);
  After("Jump", delayStartJump);
}

void JumpController::ShowJumpAoeWarning(Vec3 targetPosition) {
  if (jumpAOEWarning && !jumpAOEWarningObj)
    jumpAOEWarningObj = Copy(jumpAOEWarning, LandingFor(targetPosition), Quat(1, 0, 0, 0));
}

/// Beside the ground an agent would never move again.
Vec3 JumpController::LandingFor(Vec3 place) const {
  return agent ? NearestGround(place, landsWithin).value_or(place) : place;
}

void JumpController::Jump() {
  if (HasDied()) return Abandon();
  elapsedTime = 0;
  isJumping = true;
  if (animatorControl) animatorControl->PlayJumpingAnimation();
}

void JumpController::OnFrame() {
  if (!isJumping) return;
  elapsedTime += (elapsedTime > jumpDuration * 0.5f ? fallingMultiplier : 1) * Time::Frame();
  float progress = easeType.At(elapsedTime < jumpDuration ? elapsedTime / jumpDuration : 1);
  node->SetPosition(Lerp(startPos, endPos, progress) + up * maxJumpHeight * std::sin(progress * pi));
  if (progress >= timeTriggerLanding && animatorControl && !HasDied()) animatorControl->PlayLandingAnimation();
  if (progress >= 1) TouchDown();
}

void JumpController::TouchDown() {
  if (HasDied()) return Abandon();
  isJumping = isUnderWay = false;
  node->SetPosition(LandingFor(endPos));  // a building may have come meanwhile
  if (agent) agent->SetEnabled(true);
  if (auto attack = OnJumpAttack) attack();  // a copy: it may set the next one
  Destroy(std::exchange(jumpAOEWarningObj, nullptr));
  if (!IsAlive() || !node->IsActive()) return;
  if (trailRenderer) After("HideTrailWhenJumpEnd", trailRenderer->FadeTime());
  After("CheckHideTrailVFX", trailEffectLingers);
  After("SetBoolEndJumping", timeDelayAfterJumpAtk);
}

void JumpController::HideTrailWhenJumpEnd() {
  if (trailRenderer) trailRenderer->SetEnabled(false);
}

void JumpController::CheckHideTrailVFX() {
  if (trailVFX) trailVFX->SetActive(false);
}

void JumpController::SetBoolEndJumping() {
  if (!animatorControl || HasDied()) return;
  animatorControl->PlayEndJumpAnimation();
  After("FinishJump", timeDelayAfterJumpAtk);
}

void JumpController::FinishJump() {
  if (auto finish = OnFinishJump) finish();
}

/// A jump ends with whoever makes it: no marker stays behind, and the next life doesn't begin in the air.
void JumpController::OnDisable() { Abandon(); }

void JumpController::Abandon() {
  CancelCalls();
  isJumping = isUnderWay = false;
  Destroy(std::exchange(jumpAOEWarningObj, nullptr));
  HideTrailWhenJumpEnd();
  CheckHideTrailVFX();
}

}  // namespace Varnholt
