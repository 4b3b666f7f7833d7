/*
 * Fades an alpha group in and out again when the event is raised. The flag set in FadeImage holds
 * through both tweens, since each starts the next step at its end, and only the last step clears
 * it.
 */
#include "game/battle/hud/damage_alert_image.h"

#include "engine/tweens/motion.h"
#include "engine/ui/graphic.h"

namespace Varnholt {

void DamageAlertImage::OnStart() {
  if (onDamagedEvent) onDamagedEvent->AddListener(this, &DamageAlertImage::FadeImage);
}

void DamageAlertImage::OnDestroy() {
  if (onDamagedEvent) onDamagedEvent->RemoveAll();
}

void DamageAlertImage::FadeImage() {
  // Without this, a second hit would start a rival tween on the same alpha. With one second each
  // way, hits in the following two seconds are passed over.
  if (std::exchange(isFading, true)) return;
  Tween::Value(this, 0.0f, 1.0f, fadeDuration, [this](float alpha) { SetAlpha(alpha); }).OnEnd([this] { FadeOut(); });
}

void DamageAlertImage::FadeOut() {
  Tween::Value(this, 1.0f, 0.0f, fadeDuration, [this](float alpha) { SetAlpha(alpha); }).OnEnd([this] {
    OnFadeComplete();
  });
}

void DamageAlertImage::SetAlpha(float alpha) { Get<AlphaGroup>()->SetAlpha(alpha); }

}  // namespace Varnholt
