#include "game/roguelike/relics/card_activate_panel.h"

#include "engine/particles/particles.h"
#include "engine/tweens/tween.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/time/game_helper.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

constexpr float startDepth = 1150;  // below the middle of the screen
constexpr float startSize = 0.5f, endSize = 0.6f;

void CardActivatePanel::ShowCardActivatePanel(int cardId, const std::string& customInfo,
                                              std::function<void()> onComplete) {
  const BaseRelicCard* card =
      RelicDatabase::Exists() ? RelicDatabase::Instance()->relicCardDB->GetCardConfig(cardId) : nullptr;
  if (!instance || !card) return onComplete();
  GameHelper::PauseGlobal(*instance);
  instance->onComplete.push_back(std::move(onComplete));
  if (instance->onComplete.size() > 1) return;
  instance->cardFrontImage->SetSprite(card->cardIconSprite);
  instance->txtTitle->SetText(card->Title());
  instance->StartRoutine(instance->Present(customInfo.empty() ? card->Description() : customInfo));
}

Routine CardActivatePanel::Present(std::string info) {
  txtInfo->SetText("");
  panelGroup->SetAlpha(1);
  panelGroup->node->SetActive(true);
  cardRoot->SetAnchoredPosition({0, -startDepth});
  Tween::MoveAnchored(cardRoot, Vec2(0), flyTime).With(Ease::OutBack).InRealTime();
  co_await Tween::Value(
      this, 0.0f, 1.0f, flyTime,
      [this](float part) {
        float size = Between(startSize, 1.0f, part);
        cardRoot->node->SetLocalScale({size * std::abs(std::cos(part * spinDegrees * toRadians)), size, 1});
      })
      .With(Ease::OutQuad)
      .InRealTime();

  effectActiveCard->Play();
  if (SoundManager::instance) SoundManager::instance->PlayRewards();
  txtInfo->SetText(std::move(info));
  co_await RealSeconds(delayHide);

  Tween::Scale(cardRoot->node, endSize, hideDuration).With(Ease::InBack).InRealTime();
  co_await Tween::Fade(panelGroup, 0, hideDuration).InRealTime();
  Close();
}

void CardActivatePanel::Close() {
  panelGroup->node->SetActive(false);
  GameHelper::ResumeGlobal(*this);
  for (const auto& call : std::exchange(onComplete, {})) call();
}

void CardActivatePanel::OnDestroy() {
  FastSingleton::OnDestroy();
  GameHelper::ResumeGlobal(*this);
}

}  // namespace Varnholt
