#pragma once
#include "game/economy/shop/item_ui_shop.h"

namespace Engine {
class Panel;
}

namespace Varnholt {

/// A gift for watching a video, once a day.
class ItemUIShopGridADs : public ItemUIShop {
public:
  bool LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) override;
  void BuyClick() override;
  void OnBuySuccess(const ShopPackData& dataPack) override;

  void OnEnable() override;

protected:
  void LoadIconPack() override;

private:
  bool IsClaimedToday() const;
  void CheckTimeBuy();
  Routine LoadTime();

  Ref<Node> priceAds;
  Ref<Node> contentCountdown;  // until tomorrow
  Ref<Label> txtTime;
  Ref<Node> contentAds, notice;  // there while it can be had
  Ref<Panel> bg;
  FIELDS(ItemUIShopGridADs, priceAds, contentCountdown, txtTime, contentAds, notice, bg)

  bool _hasBuy = false;
  RoutineHandle countdown;
};

}  // namespace Varnholt
