/*
 * Turns a tap on the home background into the most fitting offer, judged from the purchases at
 * that moment.
 */
#include "game/home/offers/button_background_home.h"

#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/home_ui.h"

namespace Varnholt {

void ButtonBackgroundHome::OnStart() { btnTrigger->clicked.Add(this, &ButtonBackgroundHome::Open); }

void ButtonBackgroundHome::Open() {
  CoreAnalytic::SafeLogEvent(false, EventName::click_button_background_home);
  const ShopDataManager& shop = *ShopDataManager::Instance();
  // An active event pack not yet bought comes first, then the one-time offer. With both bought, or
  // the event over and the offer bought, the shop opens.
  if (shop.IsCurrentEventPackActivated() && !shop.IsPurchased(shop.currentEventPack))
    HomeUI::Open(SceneName::EventPack);
  else if (!shop.IsPurchased(ShopDataManager::oneTimeOffer))
    HomeUI::Open(SceneName::LimitOfferPack);
  else
    HomeUI::Instance()->ClickShop();
}

}  // namespace Varnholt
