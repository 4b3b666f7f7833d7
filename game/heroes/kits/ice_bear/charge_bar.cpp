/*
 * Counts the time since it was enabled, shows it on the bar and reports once when charging ends.
 */
#include "game/heroes/kits/ice_bear/charge_bar.h"

#include "engine/time/clock.h"
#include "game/combat/character/health_ui.h"

namespace Varnholt {

constexpr int levels = 3;

void ChargeBar::OnEnable() {
  counter = 0;
  isCounting = true;
  progressBar->UpdateProgress(0);
}

void ChargeBar::OnFrame() {
  if (!isCounting) return;
  counter += Time::Frame();
  progressBar->UpdateProgress(counter / MAX_TIME_CHANNELING);
  if (GetNumChanneling() >= levels) Interupt();
}

void ChargeBar::Interupt() {
  if (!isCounting || GetNumChanneling() < 1) return;
  isCounting = false;
  node->SetActive(false);
  // counter keeps its value until the next OnEnable, so the callback can still ask
  // GetNumChanneling for the level reached.
  if (OnChargingDone) OnChargingDone();
  progressBar->UpdateProgress(0);
}

}  // namespace Varnholt
