/*
 * Resets what one scene asked of the next, raises shared events and clears their listeners.
 */
#include "game/core/events/game_event_manager.h"

namespace Varnholt {

void GameEventManager::ForgetWhatWasAskedFor() {
  openGameModeTab = isNeedOpenHeroTab = isNeedOpenShopTab = false;
  shopTargetShow = ShopTargetShow::None;
}

// The pointer to member picks the event: Raise(&GameEventManager::onVictory) does nothing while
// there is no manager or the event isn't set.
void GameEventManager::Raise(Ref<GameEvent> GameEventManager::* which) {
  if (Exists() && Instance()->*which) (Instance()->*which)->Raise();
}

void GameEventManager::ClearAllEvent() {
  for (const Ref<GameEvent>& event : {onVictory, onLoose, onBattleStateChangeEvent, onHeroListUpdate, onCallEndGame})
    if (event) event->RemoveAll();
  if (cameraZoomVariable) cameraZoomVariable->changed.RemoveAll();
}

}  // namespace Varnholt
