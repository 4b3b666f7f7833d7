/*
 * Drives a health bar and a shield bar, each kept as a Meter, through one shared set of renderer
 * parameters. A change moves the front part at once by Set, while a CatchUp routine brings the
 * white part after it over the next frames; isAnimating keeps a second routine from starting on
 * the same meter. Init and InitShield have to come before updates, as a meter whose max is 0 shows
 * as empty.
 */
#include "game/combat/character/health_ui.h"

#include "engine/graphics/camera.h"
#include "engine/time/clock.h"

namespace Varnholt {

void UILookAtCamera::OnStart() {
  if (Camera* camera = MainCamera(); camera && !settingTargetDone) target = camera->node;
}

void UILookAtCamera::OnLate() {
  if (!target) return;
  Vec3 own = node->Position(), eye = target->Position();
  float depth = own.z - eye.z;
  // Aiming at its own x leaves out any sideways turn. With own z 10 and eye z 4, depth is 6 and
  // the point has z 16, on the side away from the camera.
  node->LookAt({own.x, -eye.y, own.z + depth});
  if (depth < 0) node->Turn({0, 180, 0});
}

// ---- what health and shield share

void HealthUI::Show(Parameter name, float progress) {
  shown.SetFloat(name, progress);
  if (healthSlider) healthSlider->SetValues(shown);
}

void HealthUI::Fill(Meter& meter, float max) {
  meter.max = max;
  meter.target = 1;
  Snap(meter, 1);
}

void HealthUI::Set(Meter& meter, float amount) {
  // A max of 0 gives an empty bar instead of a division by zero. -20 of 100 sets the target to 0,
  // not -0.2.
  float part = meter.max == 0 ? 0 : amount / meter.max;
  meter.target = std::max(part, 0.0f);
  Show(meter.progressName, part);
}

void HealthUI::Snap(Meter& meter, float white) {
  meter.white = white;
  Show(meter.whiteName, white);
}

Routine HealthUI::CatchUp(Meter& meter) {
  meter.isAnimating = true;
  while (!HasCaughtUp(meter)) {
    // The target is read afresh each frame, so a further hit just moves the goal of the running
    // routine. At speed 4 a frame of 0.02 s closes 8 % of the gap: from 1 towards 0.5 it goes to
    // 0.96.
    Snap(meter, Lerp(meter.white, meter.target, whiteAnimSpeed * Time::Frame()));
    if (!HasCaughtUp(meter)) co_await NextFrame();
  }
  // The loop may stop up to thresholdValue short, and the callers hide the bar only when white is
  // exactly 0 or less.
  Snap(meter, meter.target);
  meter.isAnimating = false;
}

void HealthUI::OnEnable() {
  // Before the first Show the meters still hold zeros, which would draw an empty bar.
  if (shown.IsEmpty()) return;
  Snap(health, health.target);
  Snap(shield, shield.target);
}

// ---- health

void HealthUI::Init(float maxHealth, IDamageable* newOwner) {
  owner = newOwner;
  shown.Clear();
  Fill(health, maxHealth);
  UpdateHealth(maxHealth, true);
}

void HealthUI::UpdateHealth(float newHealth, bool init, bool forceSetWhiteAmount) {
  if (!node->IsActive()) return;
  Set(health, newHealth);
  if (forceSetWhiteAmount)
    Snap(health, health.target);
  else if (!health.isAnimating && !init)
    StartRoutine(IEAnimateProgress());
}

void HealthUI::UpdateMaxHP(float newHealth, float newMaxHealth) {
  health.max = newMaxHealth;
  UpdateHealth(newHealth);
}

Routine HealthUI::IEAnimateProgress() {
  co_await CatchUp(health);
  if (health.white <= 0 && (!owner || owner->IsDead())) node->SetActive(false);
}

void HealthUI::UpdateProgress(float progress) {
  Show(health.progressName, progress);
  Show(health.whiteName, 0);
}

// ---- shield

void HealthUI::InitShield(float maxShield) {
  Fill(shield, maxShield);
  UpdateShield(maxShield);
}

void HealthUI::UpdateShield(float newShield, bool forceSetWhiteAmount) {
  Set(shield, newShield);
  if (forceSetWhiteAmount) return EndShieldTrail();
  if (shield.isAnimating) return;
  node->SetActive(true);
  if (node->IsActive()) shieldTrail = StartRoutine(IEAnimateShieldProgress());
}

/// Running on, it would hide the bar.
void HealthUI::EndShieldTrail() {
  // A stopped routine never gets to its own last lines, so the flag is cleared here; left set, it
  // would make UpdateShield start no trail again.
  shieldTrail.Stop();
  shield.isAnimating = false;
  Snap(shield, shield.target);
}

Routine HealthUI::IEAnimateShieldProgress() {
  // Noted before CatchUp closes the gap. A shield that was empty already must not hide the health
  // bar with it.
  bool hadWayToGo = !HasCaughtUp(shield);
  co_await CatchUp(shield);
  if (hadWayToGo && shield.white <= 0) node->SetActive(false);
}

}  // namespace Varnholt
