/*
 * Runs the shop tile that is paid with a video and switches it between the offer and a countdown
 * to the player's next day. CheckTimeBuy makes that switch; loading, enabling and a finished
 * purchase lead to it, and so does LoadTime once the claim no longer counts for today. Whether it
 * was claimed is asked of ShopDataManager, and _hasBuy keeps the last answer for BuyClick.
 */
#include "game/economy/shop/item_ui_shop_grid_ads.h"

#include "engine/format/number.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_sprite_manager.h"

namespace Varnholt {

bool ItemUIShopGridADs::LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) {
  if (!ItemUIShop::LoadData(id, onLoadPrice)) return false;
  priceNormal->SetActive(false);
  priceIap->SetActive(false);
  priceAds->SetActive(true);
  CheckTimeBuy();
  return true;
}

void ItemUIShopGridADs::LoadIconPack() {
  const ShopSpriteManager& pictures = *ShopSpriteManager::Instance();
  Show(iconPack, pictures.GetIconPackAds(PackID()));
  if (bg) bg->SetLook(pictures.GetBgPackAds(PackID()));
}

void ItemUIShopGridADs::OnEnable() {
  // The tile can be enabled before LoadData has given it a pack.
  if (!PackID().empty()) CheckTimeBuy();
}

bool ItemUIShopGridADs::IsClaimedToday() const {
  const ShopPackData* pack = Pack();
  // Without a pack nothing counts as claimed.
  return pack && ShopDataManager::Instance()->IsSoldOut(*pack);
}

void ItemUIShopGridADs::CheckTimeBuy() {
  _hasBuy = IsClaimedToday();
  contentCountdown->SetActive(_hasBuy);
  contentAds->SetActive(!_hasBuy);
  notice->SetActive(!_hasBuy);
  countdown.Stop();
  // An inactive tile gets no countdown; OnEnable comes back here and starts it.
  if (_hasBuy && IsActive()) countdown = StartRoutine(LoadTime());
}

/// The day may also end while the app is away.
Routine ItemUIShopGridADs::LoadTime() {
  for (; IsClaimedToday(); co_await RealSeconds(1)) {
    const TimeSpan left = PlayerDay::Tomorrow() - WorldTimeAPI::GetCurrentUtcDateTime() - TimeSpan{1};
    txtTime->SetText(Format("{0:D2}h:{1:D2}m:{2:D2}s", {int(left.TotalHours()), left.Minutes(), left.Seconds()}));
  }
  CheckTimeBuy();
}

void ItemUIShopGridADs::BuyClick() {
  if (!_hasBuy) ItemUIShop::BuyClick();
}

void ItemUIShopGridADs::OnBuySuccess(const ShopPackData&) {
  CheckTimeBuy();
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  EventDispatcher::PostEvent(EventID::GetFreeResource, this);
}

}  // namespace Varnholt
