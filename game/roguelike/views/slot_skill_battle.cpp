/*
 * Switches a slot between its bare number and the card picked for it, which shrinks into place.
 */
#include "game/roguelike/views/slot_skill_battle.h"

#include "engine/tweens/tween.h"
#include "engine/ui/label.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

constexpr float slotLandsFrom = 1.8f, slotLandingTime = 0.3f;

void SlotSKillBattle::SetIndex(int index) {
  txtIndex->SetText(std::to_string(index));
  contentNotSelected->SetActive(true);
  contentSelected->SetActive(false);
}

void SlotSKillBattle::SetData(const BaseCard& card) {
  contentSelected->SetActive(true);
  contentNotSelected->SetActive(false);
  node->SetActive(true);
  ShowCard(card, card.cardRarity);
  contentSelected->SetLocalScale(slotLandsFrom);
  // OutBack overshoots, so the scale dips a little below 1 before it settles. In real time the
  // card lands even while the game is paused.
  Tween::Scale(contentSelected, 1, slotLandingTime).With(Ease::OutBack).InRealTime();
}

}  // namespace Varnholt
