#pragma once
#include "game/economy/shop/item_ui_shop.h"

namespace Varnholt {

/// A large offer that everybody can have once: the starter pack, the one-time offer or the pack of an event.
class ItemUIShopFullSize : public ItemUIShop {
public:
  /// A bought one hides itself.
  bool LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) override;
  void OnPurchaseSuccess(const ShopPackData& dataPack) override;
  void OnBuySuccess(const ShopPackData& dataPack) override;

protected:
  void LoadIconPack() override;

private:
  struct Kind;
  /// None for a pack of no kind that this tile knows.
  static std::optional<Kind> KindOf(const std::string& id);

  Ref<ImageView> iconNamePack, bgPack;
  Ref<Node> saleStater, iconStater, saleLimit, iconLimit;
  Ref<Node> saleEvent, iconEvent;  // may be missing
  Ref<Sprite> iconNameStarterPack, iconNameLimitPack, iconNameEvent;
  FIELDS(ItemUIShopFullSize, iconNamePack, bgPack, saleStater, iconStater, saleLimit, iconLimit, saleEvent, iconEvent,
         iconNameStarterPack, iconNameLimitPack, iconNameEvent)
};

}  // namespace Varnholt
