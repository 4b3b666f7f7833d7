/*
 * Fades a cover in, swaps two sets of nodes behind it and starts the timeline.
 */
#include "game/economy/rewards/hero_reveal.h"

#include "engine/animation/timeline.h"
#include "engine/tweens/tween.h"
#include "engine/ui/graphic.h"

namespace Varnholt {

void HeroReveal::Reveal() {
  Tween::Fade(fadeImage, 1, fadeDuration).OnEnd([this] { Switch(); });
}

void HeroReveal::Switch() {
  for (const Ref<Node>& old : disableOnReveal) old->SetActive(false);
  fadeImage->SetAlpha(0);
  for (const Ref<Node>& next : enableOnReveal) next->SetActive(true);
  // Played last, when the nodes it may animate are active.
  director->Play();
}

}  // namespace Varnholt
