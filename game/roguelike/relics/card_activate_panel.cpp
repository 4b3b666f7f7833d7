/*
 * Presents activated relics one after another while the game is paused. ShowCardActivatePanel puts
 * a request into a queue, and PresentFirst plays the front one: prepare, fly in, land, flash,
 * hold, hide. It then removes that entry and either starts itself for the next or resumes the
 * game. The tweens and waits of the show run in real time, since game time stands still meanwhile.
 */
#include "game/roguelike/relics/card_activate_panel.h"

#include "engine/particles/particle_view.h"
#include "engine/tweens/tween.h"
#include "engine/ui/label.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/time/game_helper.h"
#include "game/economy/rewards/rarity_color.h"
#include "game/roguelike/relics/base_relic_card.h"
#include "game/roguelike/relics/relic_card_ui.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

constexpr float startDepth = 0.6f;  // of the screen's height, below its middle
// The first is for the card as it flies in, the second for the whole panel as it shrinks away.
constexpr float startSize = 0.5f, endSize = 0.6f;
constexpr float dimTime = 0.2f;  // seconds in which the fight goes dark

void CardActivatePanel::ShowCardActivatePanel(int cardId, const std::string& customInfo,
                                              std::function<void()> onComplete) {
  const BaseRelicCard* card = RelicDatabase::Exists() ? RelicDatabase::Instance()->GetCardConfig(cardId) : nullptr;
  // The caller may be waiting for onComplete to go on, so it is called even when nothing can be
  // shown.
  if (!instance || !instance->node->IsActive() || !card) return onComplete ? onComplete() : void();
  instance->waiting.push_back({cardId, customInfo.empty() ? card->Description() : customInfo, std::move(onComplete)});
  // A size of 1 means that nothing was showing, so a routine has to be started. With more, the
  // running one gets to this entry by itself.
  if (instance->waiting.size() == 1) instance->StartRoutine(instance->PresentFirst());
}

// With the default times one card takes 0.6 + 0.4 + 1 + 0.4 = 2.4 seconds. The entry stays at the
// front all that time, which is what IsShowing relies on.
Routine CardActivatePanel::PresentFirst() {
  GameHelper::PauseGlobal(*this);
  Prepare(*RelicDatabase::Instance()->GetCardConfig(waiting.front().cardId));
  co_await Tween::Value(this, 0.0f, 1.0f, flyTime, [this](float part) { Fly(part); }).With(Ease::OutQuad).InRealTime();
  Land(waiting.front().info);
  co_await Flash();
  co_await RealSeconds(hideDelayInterval + delayHide);
  co_await Hide();
  // If the battle's own UI has paused the game, the queue doesn't move on until that is over.
  co_await While(BattleUIManager::IsPaused);

  // Taken out before the erase, which destroys the entry. The callback runs last, so it may ask
  // for another card: the queue is already in order by then, and an empty one starts a new
  // routine.
  std::function<void()> onComplete = std::move(waiting.front().onComplete);
  waiting.erase(waiting.begin());
  waiting.empty() ? GameHelper::ResumeGlobal(*this) : void(StartRoutine(PresentFirst()));
  if (onComplete) onComplete();
}

void CardActivatePanel::Prepare(const BaseRelicCard& card) {
  panelGroup->node->SetActive(true);
  panelGroup->SetAlpha(0);
  Tween::Fade(panelGroup, 1, dimTime).InRealTime();
  // Hide left it at endSize.
  panelRect->SetLocalScale(Vec3(1));
  infoBand->SetActive(false);
  effectActiveLight->Get<ParticleView>()->SetColor(rarityColors->GetRarityColor(card.rarity));
  cardRoot->SetData({card.id, RelicDatabase::Instance()->GetRelicUnlockedLevel(card.id)});

  Rectangle& place = AreaOf(*cardRoot->node);
  // Below the middle by a share of the panel's height: at a height of 1000 the card starts at
  // -600.
  place.SetAnchoredPosition({0, -startDepth * AreaOf(*node).Height()});
  Tween::MoveAnchored(&place, Vec2(0), flyTime).With(Ease::OutBack).InRealTime();
  // Sets the starting turn and size now, so that the card doesn't appear in the pose of the last
  // show.
  Fly(0);
  if (SoundManager::instance) SoundManager::instance->PlayUltimateReady();
}

// Halfway, with 720 degrees, the card has made one full turn and has a size of 0.75.
void CardActivatePanel::Fly(float part) { cardRoot->Turn(part * spinDegrees, Between(startSize, 1.0f, part)); }

void CardActivatePanel::Land(const std::string& info) {
  effectActiveCard->Play();
  effectActiveLight->Play();
  cardRoot->AnimateCardShine();
  txtInfo->SetText(info);
  infoBand->SetActive(true);
  if (SoundManager::instance) SoundManager::instance->PlayRewards();
}

// Grows and fades in during the first half of flashDuration, then runs the same way back in the
// second.
Routine CardActivatePanel::Flash() {
  auto glare = [this](float part) {
    flashImage->SetAlpha(part * flashFadeAlpha);
    flashImage->node->SetLocalScale(Vec3(part * flashMaxScale));
  };
  glare(0);
  flashImage->node->SetActive(true);
  co_await Tween::Value(this, 0.0f, 1.0f, flashDuration / 2, glare).With(Ease::OutQuad).InRealTime();
  co_await Tween::Value(this, 1.0f, 0.0f, flashDuration / 2, glare).With(Ease::InQuad).InRealTime();
  flashImage->node->SetActive(false);
}

Routine CardActivatePanel::Hide() {
  Tween::Scale(panelRect, endSize, hideDuration).With(Ease::InBack).InRealTime();
  // Shrinking and fading take equally long, so waiting for the fade covers both.
  co_await Tween::Fade(panelGroup, 0, hideDuration).With(Ease::InQuad).InRealTime();
  // Stop ends the effects and Clear removes the particles still alive, so none are left for the
  // next card.
  for (const Ref<Particles>& effect : {effectActiveCard, effectActiveLight}) effect->Stop(), effect->Clear();
  panelGroup->node->SetActive(false);
}

}  // namespace Varnholt
