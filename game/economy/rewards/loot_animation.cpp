/*
 * Fills the loot cards below its node with random sample currencies and amounts, then hands them
 * to one routine, which turns them in order and reveals the hero after the last.
 */
#include "game/economy/rewards/loot_animation.h"

#include "engine/random/random.h"
#include "engine/tweens/tween.h"
#include "game/economy/rewards/hero_reveal.h"
#include "game/economy/rewards/loot_card.h"

namespace Varnholt {

constexpr int leastSample = 100, mostSample = 9999;
constexpr int cardVibrato = 32;

void LootAnimation::OnStart() {
  std::vector<Ref<LootCard>> cards;
  for (LootCard* card : node->GetAllInChildren<LootCard>()) {
    // Adding 1 keeps the currency from 1 to `Soul`, so 0 is not dealt; the amount is 100 to 9999.
    card->SetData(CurrencyType(1 + engineRandom.Below(int(CurrencyType::Soul))),
                  leastSample + engineRandom.Below(mostSample - leastSample + 1));
    cards.push_back(card);
  }
  StartRoutine(TurnCards(std::move(cards)));
}

Routine LootAnimation::TurnCards(std::vector<Ref<LootCard>> cards) {
  for (const Ref<LootCard>& card : cards) {
    // `TriggerAnim` starts the flip and gives its length, so the shake comes as the flip ends.
    co_await Seconds(card->TriggerAnim());
    card->TriggerFinishAnim();
    Tween::Shake(shakeTarget, Vec2(shakeStrength), shakeDuration, {.vibrato = cardVibrato});
    co_await Seconds(delay);
  }
  co_await Seconds(delayAfterReveal);
  heroReveal->Reveal();
}

}  // namespace Varnholt
