/*
 * Drives opacity and scale from one progress value: up when the object is activated, down when it
 * closes, and only then is the object deactivated.
 */
#include "engine/ui/pop_in.h"

#include "engine/ui/graphic.h"

namespace Engine {

constexpr float closingTime = 0.12f;

// At 0.5 the group is already opaque, while a smallest of 0.7 gives a scale of 0.85. OutBack goes
// beyond 1, which the scale follows and the clamp keeps from the opacity.
void PopIn::Show(float progress) {
  if (AlphaGroup* group = Get<AlphaGroup>()) group->SetAlpha(std::clamp(progress * 2, 0.0f, 1.0f));
  Node& springing = body ? *body : *node;
  springing.SetLocalScale(smallest + (1 - smallest) * progress);
}

void PopIn::OnEnable() {
  leaving.Stop();
  coming.Stop();
  coming = Tween::Value(this, 0.0f, 1.0f, seconds, [this](float now) { Show(now); }).With(Ease::OutBack).InRealTime();
  Show(0);
  if (stays > 0) StartRoutine(Leave());
}

Routine PopIn::Leave() {
  co_await RealSeconds(stays);
  Close();
}

void PopIn::Close() {
  if (!node->IsActive() || leaving.IsRunning()) return;
  coming.Stop();
  leaving = Tween::Value(this, 1.0f, 0.0f, closingTime, [this](float now) { Show(now); })
                .With(Ease::InQuad)
                .InRealTime()
                .OnEnd([this] { node->SetActive(false); });
}

void PopIn::Hide(Node& shown) {
  PopIn* motion = shown.IsActive() ? shown.Get<PopIn>() : nullptr;
  motion ? motion->Close() : shown.SetActive(false);
}

}  // namespace Engine
