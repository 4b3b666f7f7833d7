/*
 * Shows the pack whose id is already in packID, with a second price borrowed from another product,
 * notes the day in the player's saves, and posts an event after the purchase.
 */
#include "game/home/offers/limit_offer_pack_handler.h"

#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/player_day.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

void LimitOfferPackHandler::ShowPack() {
  LoadData(packID);
  txtPriceIap2->SetText(ShopDataManager::PriceText(fakePriceProduct));
  PlayerPrefsData::SetTimeShowLimitPack(PlayerDay::Today());
  // Showing the offer uses up the note of a lost battle.
  PlayerPrefsData::SetIsLoseBattle(false);
  ReportAppearance("popup_home_onetimeoffer");
}

void LimitOfferPackHandler::OnBuySuccess() { EventDispatcher::PostEvent(EventID::BuyOneTimeOfferPack, this); }

}  // namespace Varnholt
