/*
 * Once the starter pack is bought, shows the button for as long as the one-time offer is not, and
 * leads it to that offer's scene.
 */
#include "game/home/offers/one_time_offer_pack_button.h"

#include "game/core/events/event_dispatcher.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

void OneTimeOfferPackButton::CheckShowBtn() {
  const ShopDataManager& shop = *ShopDataManager::Instance();
  // Until the starter pack is bought, the node keeps the state it came with.
  if (shop.IsPurchased(ShopDataManager::starterPack)) node->SetActive(!shop.IsPurchased(ShopDataManager::oneTimeOffer));
}

void OneTimeOfferPackButton::OnStart() {
  CheckShowBtn();
  LeadTo(SceneName::LimitOfferPack, EventID::BuyOneTimeOfferPack);
}

}  // namespace Varnholt
