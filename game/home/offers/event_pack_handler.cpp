/*
 * Fills the offer window with the shop's current event pack, notes in the player's saves the day
 * and the number of its showings, and posts an event when it is bought.
 */
#include "game/home/offers/event_pack_handler.h"

#include "game/core/analytics/event_param.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/player_day.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

void EventPackHandler::ShowPack() {
  const ShopDataManager& shop = *ShopDataManager::Instance();
  // With no event pack active the window closes before anything is counted or reported as shown.
  if (!shop.IsCurrentEventPackActivated()) {
    node->SetActive(false);
    return Close();
  }
  const std::string& pack = shop.currentEventPack;
  LoadData(pack);
  PlayerPrefsData::SetTimeShowEventPack(pack, PlayerDay::Today());
  PlayerPrefsData::SetCountShowEventPack(pack, PlayerPrefsData::GetCountShowEventPack(pack) + 1);
  PlayerPrefsData::SetIsShowEventPack(pack, true);
  ReportAppearance("popup_home_event_pack", {{EventParam::pack_id, pack}});
}

void EventPackHandler::OnBuySuccess() { EventDispatcher::PostEvent(EventID::BuyEventPack, this); }

}  // namespace Varnholt
