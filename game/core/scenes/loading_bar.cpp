/*
 * Moves the bar towards a target by a share of the remaining way in each frame, so it slows down
 * as it nears. RunToPercent sets the target and lets OnFrame work, while SetPercent jumps there
 * and drops a waiting completion. IsArriving reads a frame number shared by all bars, which
 * running bars with a completion refresh.
 */
#include "game/core/scenes/loading_bar.h"

#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"

namespace Varnholt {

constexpr float closeEnough = 0.001f;

void LoadingBar::OnStart() { Tween::Scale(star, 1, 1).With(Ease::InOutBack).BackAndForth(); }

void LoadingBar::SetStatus(const std::string& status) { labelStatus->SetText(status); }

void LoadingBar::SetPercent(const std::string& status, float percent) {
  targetPercent = percent;
  SetCurrentPercent(percent);
  SetStatus(status);
  onComplete = nullptr;
  run = false;
}

void LoadingBar::RunToPercent(const std::string& status, float percent, Action complete) {
  SetStatus(status);
  RunToPercent(percent, std::move(complete));
}

void LoadingBar::RunToPercent(float percent, float newSpeed) {
  speed = newSpeed;
  RunToPercent(percent);
}

void LoadingBar::RunToPercent(float percent, Action complete) {
  targetPercent = percent;
  onComplete = std::move(complete);
  run = true;
}

void LoadingBar::SetCurrentPercent(float percent) {
  loadingSlider->SetValue(percent);
  labelPercent->SetText(std::to_string(std::lrint(percent * 100)) + "%");
}

bool LoadingBar::IsArriving() { return lastOnWay == Time::FrameCount(); }

void LoadingBar::OnFrame() {
  if (!run) return;
  if (onComplete) lastOnWay = Time::FrameCount();
  float value = loadingSlider->Value();
  // With speed 3 and a frame of 0.02 seconds the bar goes 0.06 of the rest: from 0 towards 1 it
  // reaches 0.06, then 0.1164. The clamp keeps a long frame from overshooting.
  value += (targetPercent - value) * std::clamp(speed * Time::FrameUnscaled(), 0.0f, 1.0f);
  SetCurrentPercent(value);
  if (std::abs(value - targetPercent) >= closeEnough) return;
  // Cleared before the call, and the action copied, because it may start a new run, which sets run
  // and replaces onComplete.
  run = false;
  if (auto complete = onComplete) complete();
}

}  // namespace Varnholt
