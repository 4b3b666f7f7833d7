/*
 * Walks a linked chain of things that may show by themselves and shows the first that wants to,
 * leaving those behind it unasked. ContinueChain resumes after the current link by way of the
 * manager, and at the last link it does nothing.
 */
#include "game/home/offers/abstract_auto_show_popup.h"

#include "engine/base/log.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/home/offers/home_popup_showing_manager.h"

namespace Varnholt {

void AbstractAutoShowPopup::CheckAndShow() {
  for (AbstractAutoShowPopup* link = this; link; link = link->nextHandler)
    if (link->NeedToShow()) return link->Show();
  Log("End of chain! No handler can handler request");
}

void AbstractAutoShowPopup::ContinueChain() {
  if (nextHandler) HomePopupShowingManager::instance->WalkFrom(*nextHandler);
}

bool AbstractAutoShowPopup::NeedToShow() {
  return std::ranges::none_of(std::initializer_list<const char*>{"HeroManagement", "Relic", "BattlePass", "Shop",
                                                                 "NewTeamSlot", "GameMode", "TowerDefender"},
                              [](const char* feature) {
                                // One feature that is open by level but still at step 0 blocks the
                                // link; features still locked don't count.
                                return ServiceContainer::instance->IsFeatureEnoughLevelUnlock(feature) &&
                                       PlayerPrefsData::GetFtueStep(feature) == 0;
                              });
}

}  // namespace Varnholt
