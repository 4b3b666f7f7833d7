/*
 * Decides when something may open by itself over the home screen, and leaves it to a chain of
 * links what that is. CheckAndShowHomePopup starts Walk, which waits until the home is free and
 * then asks a link; a link can load its scene through Open, and Leave asks again once a scene has
 * unloaded. The flags canShow and isOpening and the handle walking turn away requests that come
 * too early.
 */
#include "game/home/offers/home_popup_showing_manager.h"

#include "engine/base/log.h"
#include "engine/ui/pop_in.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/battle_panel.h"
#include "game/home/home_ui.h"
#include "game/home/offers/auto_show_popups.h"

namespace Varnholt {

constexpr float pause = 1;         // seconds between two requests
constexpr float glance = 0.1f;     // seconds between two looks at the home screen
constexpr int glancesInPeace = 5;  // until something may open over it

HomePopupShowingManager::HomePopupShowingManager() = default;
HomePopupShowingManager::~HomePopupShowingManager() = default;

void HomePopupShowingManager::OnWake() {
  FastSingleton::OnWake();
  InitPopupShowingChain();
}

void HomePopupShowingManager::InitPopupShowingChain() {
  chain = AutoShowPopups();
  // The links hold plain pointers to each other, which stay valid as long as `chain` owns them
  // all.
  for (size_t i = 1; i < chain.size(); ++i) chain[i - 1]->SetNext(chain[i].get());
}

Task<> HomePopupShowingManager::Leave(Ref<PopIn> window) {
  window->Close();
  co_await AddressableSceneManager::UnloadAfter(window->node);
  // The manager may have gone while the scene was unloading.
  if (instance) instance->CheckAndShowHomePopup();
}

/// It is about to open another tab.
static bool IsHomeLeaving() {
  const GameEventManager& asked = *GameEventManager::Instance();
  return asked.openGameModeTab || asked.isNeedOpenHeroTab || asked.isNeedOpenShopTab;
}

void HomePopupShowingManager::CheckAndShowHomePopup() {
  Log(std::string("Check show home popup ") + (canShow ? "True" : "False"));
  if (!canShow || isOpening || walking.IsRunning()) return;
  // Used up even if no walk follows. A request 0.4 seconds later is dropped, not kept for when the
  // pause ends.
  canShow = false;
  // Finds the method by this text, so renaming SetCanShow means changing it here as well.
  After("SetCanShow", pause);
  if (HomeUI::Exists() && !IsHomeLeaving()) WalkFrom(*chain.front());
}

void HomePopupShowingManager::WalkFrom(AbstractAutoShowPopup& link) {
  walking.Stop();
  walking = StartRoutine(Walk(link));
}

bool HomePopupShowingManager::IsHomeFree() const {
  const HomeUI& home = *HomeUI::Instance();
  return home.showTutStatus == ShowTutorialStatus::NotShow && !home.IsAskingAboutRun() &&
         !TransitionFX::Instance()->isShowing && !ShopDataManager::Instance()->IsBuying() && home.IsFirstTabInFront();
}

Routine HomePopupShowingManager::Walk(AbstractAutoShowPopup& link) {
  // One busy glance sets the count back to 0, so it takes five free ones in a row, about half a
  // second, to get past this loop.
  for (int inPeace = 0; inPeace < glancesInPeace;) {
    co_await RealSeconds(glance);
    // The player may have left during the wait, and IsHomeFree needs a home to ask.
    if (!HomeUI::Exists()) co_return;
    inPeace = IsHomeFree() ? inPeace + 1 : 0;
  }
  HomeUI::Instance()->DisableBlockClick();  // whoever needed it has gone
  link.CheckAndShow();
}

Task<> HomePopupShowingManager::Open(std::string scene, AbstractAutoShowPopup& link) {
  // Turns away new requests while the scene loads; the blocked clicks keep the player from
  // starting something else meanwhile.
  isOpening = true;
  HomeUI::Instance()->EnableBlockClick();
  const bool isOpen = co_await HomeUI::Open(scene);
  // Checked before any member is touched, as the manager or the home may have gone during the
  // loading.
  if (!IsAlive() || !HomeUI::Exists()) co_return;
  isOpening = false;
  HomeUI::Instance()->DisableBlockClick();
  if (!isOpen) link.ContinueChain();
}

}  // namespace Varnholt
