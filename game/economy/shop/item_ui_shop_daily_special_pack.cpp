/*
 * Adds a limit on purchases and a price in ads to the shop tile. `Left` works out what remains
 * from the pack and the purchase count at each call, so `OnBuySuccess` only has to run the same
 * loaders again.
 */
#include "game/economy/shop/item_ui_shop_daily_special_pack.h"

#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

int ItemUIShopDailySpecialPack::GetTotalPurchaseToday() const {
  return ShopDataManager::Instance()->GetSpecialPackPurchaseCount(PackID());
}

int ItemUIShopDailySpecialPack::Left() const {
  const ShopPackData* pack = Pack();
  // A limit of 3 with 1 bought leaves 2. A count above the limit, or a pack that is no longer
  // sold, gives 0 and reads as sold out.
  return pack ? std::max(pack->limit - GetTotalPurchaseToday(), 0) : 0;
}

bool ItemUIShopDailySpecialPack::LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) {
  // Must succeed first, because the lines below use `Pack()` without a check.
  if (!ItemUIShop::LoadData(id, onLoadPrice)) return false;
  priceAds->SetActive(Pack()->priceType == PackPriceType::Ads);
  LoadNotice();
  LoadTime();
  return true;
}

void ItemUIShopDailySpecialPack::LoadIconPack() {
  const std::vector<GameResource>& held = Pack()->listReward;
  // The tiles are fixed in number: with 4 tiles and 2 rewards the last two are hidden, and rewards
  // beyond the last tile are not shown.
  for (size_t i = 0; i < rewards.size(); ++i) {
    rewards[i]->node->SetActive(i < held.size());
    if (i < held.size()) rewards[i]->SetData(held[i], true, false, true);
  }
}

void ItemUIShopDailySpecialPack::LoadNotice() { noticeNew->SetActive(Left() > 0 && Pack()->tag.empty()); }

void ItemUIShopDailySpecialPack::LoadTime() {
  const int left = Left();
  txtPurchaseLeft->SetText(left > 0 ? Localized("SHOP_PURCHASES_LEFT", {left}) : Localized("SHOP_SOLD_OUT"));
  transparentComplete->SetActive(left == 0);
  tickComplete->SetActive(left == 0);
  priceGroups->SetActive(left > 0);
}

void ItemUIShopDailySpecialPack::BuyClick() {
  // Hiding the price doesn't disable the button, so a sold-out pack is stopped here.
  if (Left() > 0) ItemUIShop::BuyClick();
}

void ItemUIShopDailySpecialPack::OnBuySuccess(const ShopPackData&) {
  LoadNotice();
  LoadTime();
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  EventDispatcher::PostEvent(EventID::GetFreeResource, this);
}

}  // namespace Varnholt
