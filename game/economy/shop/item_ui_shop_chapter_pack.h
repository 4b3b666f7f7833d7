#pragma once
#include "game/economy/shop/item_ui_shop.h"

namespace Varnholt {

/// Thanks for a chapter that was reached: everybody can have it once.
class ItemUIShopChapterPack : public ItemUIShop {
public:
  void OnBuySuccess(const ShopPackData& dataPack) override;

protected:
  void LoadIconPack() override;

private:
  Ref<ImageView> bgPack;
  FIELDS(ItemUIShopChapterPack, bgPack)
};

}  // namespace Varnholt
