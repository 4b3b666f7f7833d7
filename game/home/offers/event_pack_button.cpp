/*
 * Hides the event pack's button when the shop feature is locked, no event pack is active or the
 * active one is bought; otherwise a tap opens the pack's scene.
 */
#include "game/home/offers/event_pack_button.h"

#include "game/core/events/event_dispatcher.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

// Only ever hides: a node that is off already is not turned on here.
void EventPackButton::CheckShowBtn() {
  const ShopDataManager& shop = *ShopDataManager::Instance();
  if (!ServiceContainer::instance->IsFeatureUnlock("Shop") || !shop.IsCurrentEventPackActivated() ||
      shop.IsPurchased(shop.currentEventPack))
    node->SetActive(false);
}

void EventPackButton::OnStart() {
  CheckShowBtn();
  LeadTo(SceneName::EventPack, EventID::BuyEventPack);
}

}  // namespace Varnholt
