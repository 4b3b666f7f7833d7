/*
 * Fades an alpha group in or out in real time, where a new fade stops the one before it.
 */
#include "game/home/first_battle/show_black_fade.h"

#include "engine/ui/graphic.h"

namespace Varnholt {

void ShowBlackFade::FadeIn(Callback<> onComplete) {
  fading.Stop();
  // Closing starts from fully clear, even if it interrupts an opening.
  cv->SetAlpha(0);
  cv->node->SetActive(true);
  fading = Tween::Fade(cv, 1, fadeDuration).InRealTime().OnEnd([onComplete] { onComplete(); });
}

void ShowBlackFade::FadeOut(Callback<> onFade) {
  fading.Stop();
  fading = Tween::Fade(cv, 0, fadeDuration).InRealTime().OnEnd([this, onFade] {
    cv->node->SetActive(false);
    onFade();
  });
}

}  // namespace Varnholt
