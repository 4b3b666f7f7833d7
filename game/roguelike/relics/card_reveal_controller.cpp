/*
 * Reveals the won relic and, if it was owned before, plays its upgrade. ShowCard stores the relic
 * in `won`, which the later steps read. Reveal turns the card face up at level 1; a higher level
 * then leads through SlideApart and Melt to the new state. Both ways end with the relic's info and
 * the close button, which stays hidden until then.
 */
#include "game/roguelike/relics/card_reveal_controller.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "engine/particles/particles.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/sound/sound_manager.h"
#include "game/economy/rewards/rarity_color.h"
#include "game/roguelike/relics/base_relic_card.h"
#include "game/roguelike/relics/relic_card_canvas.h"
#include "game/roguelike/relics/relic_card_star_group.h"
#include "game/roguelike/relics/relic_card_ui.h"

namespace Varnholt {

constexpr float firstSize = 2 / 3.0f;
// Goes to Delay, which counts in milliseconds, while RealSeconds takes seconds.
constexpr int beforeShine = 300;                                               // milliseconds
// beforeMelting has to stay below meetTime, because Melt waits for the difference.
constexpr float slideTime = 0.25f, meetTime = 0.5833f, beforeMelting = 0.35f;  // seconds

static const BaseRelicCard& CardOf(const RelicUnlockedData& relic) {
  return *RelicDatabase::Instance()->GetCardConfig(relic.id);
}

void CardRevealController::OnStart() {
  btnTapToClose->clicked.Add(this, [] { RelicCardCanvas::instance->EndShow(); });
}

void CardRevealController::OnFrame() {
  // Repeats the upgrade in developer runs. An id of 0 means that no relic has been shown yet.
  if (IsDeveloperRun() && WasKeyPressed(Key::U) && won.id) StartRoutine(PlayUpgradeAnimation());
}

void CardRevealController::ShowCard(const RelicUnlockedData& relic) {
  won = relic;
  node->SetActive(true);
  StartRoutine(Reveal());
}

Routine CardRevealController::Reveal() {
  // Left over from an earlier reveal, these would be seen too soon.
  for (Node* later : {cardMerge->node, light->node, infoBand.Get(), btnTapToClose->node}) later->SetActive(false);
  AreaOf(*selectedCardUI->node).SetAnchoredPosition(Vec2(0));
  // Shown at level 1 first, even when the relic is now higher: the upgrade brings the real level
  // afterwards.
  selectedCardUI->SetData({won.id, 1});
  selectedCardUI->Turn(180, firstSize);
  co_await TurnFaceUp();
  co_await Delay(beforeShine);
  selectedCardUI->AnimateCardShine();
  if (won.level > 1) {
    co_await Delay(delayBeforeStartUpgradeAnim);
    co_await PlayUpgradeAnimation();
  } else {
    ShowRelicCardInfo();
    btnTapToClose->node->SetActive(true);
  }
}

// Grows the card while it is face down, then turns it in two halves, from 180 to 270 and on to 360
// degrees. The sound falls between them, when the card is edge on.
Routine CardRevealController::TurnFaceUp() {
  auto turn = [this](float degrees) { selectedCardUI->Turn(degrees, 1); };
  co_await Tween::Value(this, firstSize, 1.0f, scaleTime, [this](float size) { selectedCardUI->Turn(180, size); })
      .With(Ease::OutBack)
      .InRealTime();
  Shine(revealCardEffect);
  co_await Tween::Value(this, 180.0f, 270.0f, rotateTime, turn).With(Ease::InCubic).InRealTime();
  if (SoundManager::instance) SoundManager::instance->PlayRewardLands(CardOf(won).rarity >= GameRarity::Epic, 1);
  // Not awaited, so the pause before the shine already runs during this second half.
  Tween::Value(this, 270.0f, 360.0f, rotateTime, turn).With(Ease::OutCubic).InRealTime();
}

void CardRevealController::Shine(const Ref<Particles>& burst) {
  light->SetColor(rarityColors->GetRarityColor(CardOf(won).rarity));
  light->node->SetActive(true);
  burst->Play();
}

Routine CardRevealController::PlayUpgradeAnimation() {
  co_await SlideApart();
  co_await RealSeconds(delayBeforeMerge);
  co_await Melt();
  // Back to full size from scaleWhileMoving, which SlideApart had set.
  co_await Tween::Scale(selectedCardUI->node, 1, mergeScaleDuration).InRealTime();
  Tween::Scale(selectedCardUI->node, 1 + punchScale, punchDuration).With(Ease::Punch).InRealTime();
  ShowRelicCardInfo();
  co_await RealSeconds(punchDuration);
  selectedCardUI->AnimateCardShine();
  // Only now can the player close, so the upgrade isn't cut off by a tap.
  btnTapToClose->node->SetActive(true);
}

/// The drawn card makes room for the old one, which springs up beside it.
Routine CardRevealController::SlideApart() {
  Tween::Scale(selectedCardUI->node, scaleWhileMoving, slideTime).With(Ease::OutCubic).InRealTime();
  // The drawn card goes to the right by mergeOffset, and the other appears as far to the left.
  co_await Tween::MoveAnchored(&AreaOf(*selectedCardUI->node), {mergeOffset, 0}, slideTime)
      .With(Ease::InOutCubic)
      .InRealTime();
  cardMerge->SetData(won, true);
  AreaOf(*cardMerge->node).SetAnchoredPosition({-mergeOffset, 0});
  // Size zero before it becomes active, so that it isn't seen at full size for a moment.
  cardMerge->node->SetLocalScale(0);
  cardMerge->node->SetActive(true);
  Tween::Scale(cardMerge->node, scaleWhileMoving, slideTime).With(Ease::OutBack).InRealTime();
  if (SoundManager::instance) SoundManager::instance->PlayRewardLands(false, 1);
}

// Both cards move to the middle in 0.5833 seconds. The burst starts after 0.35, while they still
// move, and covers the change to a single card 0.2333 seconds later.
Routine CardRevealController::Melt() {
  for (RelicCardUI* card : {selectedCardUI.Get(), cardMerge.Get()})
    Tween::MoveAnchored(&AreaOf(*card->node), Vec2(0), meetTime).With(easeMerge).InRealTime();
  co_await RealSeconds(beforeMelting);
  Shine(upgradeCardEffect);
  if (SoundManager::instance) SoundManager::instance->PlayEvolve();
  co_await RealSeconds(meetTime - beforeMelting);
  cardMerge->node->SetActive(false);
  // From here on the remaining card carries the won relic and no longer the level 1 that Reveal
  // gave it.
  selectedCardUI->SetData(won, true);
}

// Last step of both ways, with or without an upgrade. The card gets its final data before its
// stars are animated up to the won level.
void CardRevealController::ShowRelicCardInfo() {
  selectedCardUI->SetData(won);
  selectedCardUI->Stars()->AnimateStar(won.level);
  txtCardInfo->SetText(CardOf(won).GetDescription());
  infoBand->SetActive(true);
}

}  // namespace Varnholt
