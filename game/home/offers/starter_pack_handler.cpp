/*
 * Fills the window with the pack already in packID, notes in the player's saves that it was shown,
 * on which day and how often, and posts an event after the purchase.
 */
#include "game/home/offers/starter_pack_handler.h"

#include "game/core/events/event_dispatcher.h"
#include "game/core/time/player_day.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

void StarterPackHandler::ShowPack() {
  LoadData(packID);
  PlayerPrefsData::SetTimeShowStater(PlayerDay::Today());
  PlayerPrefsData::SetCountShowStater(PlayerPrefsData::GetCountShowStater() + 1);
  PlayerPrefsData::SetIsShowStater(true);
  ReportAppearance("popup_home_starterpack");
}

void StarterPackHandler::OnBuySuccess() { EventDispatcher::PostEvent(EventID::BuyStarterPack, this); }

}  // namespace Varnholt
