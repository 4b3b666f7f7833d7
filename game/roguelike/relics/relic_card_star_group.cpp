/*
 * Shows a level by switching child stars on and off, and can let the last one drop in after a
 * delay.
 */
#include "game/roguelike/relics/relic_card_star_group.h"

#include "engine/tweens/tween.h"
#include "engine/ui/graphic.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float landingSize = 3.2f, landingTime = 0.22f;  // times its own size, seconds

void RelicCardStarGroup::SetStars(int count) {
  // A star still waiting to land would otherwise hide or fade one that is set here.
  StopAllRoutines();
  for (Node* star : node->Children()) {
    star->SetActive(count-- > 0);
    star->Get<Graphic>()->SetAlpha(1);
  }
}

void RelicCardStarGroup::AnimateStar(int count) {
  SetStars(count);
  // A count of 7 over 5 stars gives 4, the last child; counts of 1 and 0 give 0 and -1, and
  // nothing lands.
  const int last = std::min(count, int(node->Children().size())) - 1;
  if (last > 0) StartRoutine(LandLast(node->Child(last)));
}

Routine RelicCardStarGroup::LandLast(Ref<Node> star) {
  star->SetActive(false);
  co_await Delay(delayAnimate1);
  star->Get<Graphic>()->SetAlpha(0);
  star->SetActive(true);
  co_await Delay(delayAnimate2);
  star->Get<Graphic>()->SetAlpha(1);
  star->SetLocalScale(landingSize);
  Tween::Scale(star, 1, landingTime).With(Ease::InQuad).InRealTime();
  if (SoundManager::instance) SoundManager::instance->PlayRewardLands(true, 1);
}

}  // namespace Varnholt
