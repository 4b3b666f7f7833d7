/*
 * Hides the button if the starter pack is bought already; otherwise a tap opens its offer, and the
 * purchase hides it.
 */
#include "game/home/offers/starter_pack_button.h"

#include "game/core/events/event_dispatcher.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

void StarterPackButton::OnStart() {
  if (ShopDataManager::Instance()->IsPurchased(ShopDataManager::starterPack)) return node->SetActive(false);
  LeadTo(SceneName::StarterPack, EventID::BuyStarterPack);
}

}  // namespace Varnholt
