#pragma once
#include "game/economy/shop/item_ui_shop.h"

namespace Varnholt {

class ItemRewardBattle;

/// Something that is there today only, and only a few times.
class ItemUIShopDailySpecialPack : public ItemUIShop {
public:
  bool LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) override;
  void BuyClick() override;
  void OnBuySuccess(const ShopPackData& dataPack) override;
  int GetTotalPurchaseToday() const;

protected:
  void LoadIconPack() override;
  void LoadListReward() override {}

private:
  int Left() const;
  void LoadNotice();
  void LoadTime();

  Ref<Node> priceAds, priceGroups;
  Ref<Node> tickComplete, transparentComplete;  // when it is sold out
  Ref<Node> noticeNew;
  Ref<Label> txtPurchaseLeft;
  std::vector<Ref<ItemRewardBattle>> rewards;
  FIELDS(ItemUIShopDailySpecialPack, priceAds, priceGroups, tickComplete, transparentComplete, noticeNew,
         txtPurchaseLeft, rewards)
};

}  // namespace Varnholt
