#include "game/home/offers/home_popup_showing_manager.h"

#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/economy/reward_manager.h"
#include "game/home/home_ui.h"

namespace Varnholt {

constexpr float pause = 1;  // seconds

/// It is about to open another tab.
static bool IsHomeLeaving() {
  const GameEventManager& asked = *GameEventManager::Instance();
  return asked.openGameModeTab || asked.isNeedOpenHeroTab || asked.isNeedOpenShopTab;
}

void HomePopupShowingManager::CheckAndShowHomePopup() {
  if (!std::exchange(canShow, false)) return;
  After("SetCanShow", pause);
  if (HomeUI::Exists() && !IsHomeLeaving()) StartRoutine(ShowWhenFree());
}

static bool IsHomeFree() {
  const HomeUI& home = *HomeUI::Instance();
  return home.showTutStatus == ShowTutorialStatus::NotShow && !home.IsAskingAboutRun() &&
         !TransitionFX::Instance()->isClosing;
}

Routine HomePopupShowingManager::ShowWhenFree() {
  co_await Until([] { return !HomeUI::Exists() || IsHomeFree(); });
  if (!HomeUI::Exists()) co_return;
  HomeUI& home = *HomeUI::Instance();
  if (home.IsAtHome() && RewardManager::Instance()->CheckUnlockHero())
    RewardManager::Instance()->ShowUnlockHero({this, &HomePopupShowingManager::CheckAndShowHomePopup});
  else
    home.DisableBlockClick();
}

}  // namespace Varnholt
