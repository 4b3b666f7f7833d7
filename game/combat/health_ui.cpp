/*
 * Shows health as a front part that jumps to its value and a white part that a routine draws after
 * it. UpdateHealth may move the goal while the routine runs, since that reads newWhiteProgress
 * again each frame; one routine so serves several quick hits.
 */
#include "game/combat/health_ui.h"

#include "engine/time/clock.h"

namespace Varnholt {

void HealthUI::Show(Parameter name, float progress) {
  shown.SetFloat(name, progress);
  if (healthSlider) healthSlider->SetValues(shown);
}

void HealthUI::SetWhiteAmount(float progress) {
  currentWhiteProgress = progress;
  Show("_WhiteProgress", progress);
}

void HealthUI::Init(float maxHealth) {
  max = maxHealth;
  newWhiteProgress = 1;
  SetWhiteAmount(1);
  Show("_Progress", 1);
}

void HealthUI::UpdateHealth(float newHealth) {
  if (!node->IsActive()) return;
  newWhiteProgress = newHealth / max;
  Show("_Progress", newWhiteProgress);
  if (!isAnimating) StartRoutine(IEAnimateProgress());
}

Routine HealthUI::IEAnimateProgress() {
  isAnimating = true;
  while (std::abs(currentWhiteProgress - newWhiteProgress) > thresholdValue) {
    // Keeps a long frame from overshooting: 0.5 s at speed 4 would give 2, but the step stops at
    // 1.
    float step = std::clamp(whiteAnimSpeed * Time::Frame(), 0.0f, 1.0f);
    SetWhiteAmount(currentWhiteProgress + (newWhiteProgress - currentWhiteProgress) * step);
    co_await NextFrame();
  }
  SetWhiteAmount(newWhiteProgress);
  isAnimating = false;
}

}  // namespace Varnholt
