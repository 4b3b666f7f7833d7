/// Tiles of the shop that stand side by side.
#pragma once
#include "game/economy/shop/item_ui_shop.h"

namespace Engine {
class Panel;
}

namespace Varnholt {

/// Several things that belong together.
class ItemUIShopGridBundle : public ItemUIShop {
protected:
  void LoadIconPack() override;
  FIELDS(ItemUIShopGridBundle)
};

/// Power for a hero, or a hero whom the player doesn't have yet.
class ItemUIShopGridCharacterPack : public ItemUIShop {
public:
  /// A new hero stands for himself: nothing else that is in his pack shows.
  void LoadCharacterData(bool isUnlockPack);
  std::string GetPackName() const override;
  void OnBuySuccess(const ShopPackData& dataPack) override;

protected:
  void LoadIconPack() override;

private:
  Ref<Node> unlockBanner;
  FIELDS(ItemUIShopGridCharacterPack, unlockBanner)

  bool _isUnlockPack = false;
};

/// So much of one currency.
class ItemUIShopGridSupperPack : public ItemUIShop {
public:
  bool LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) override;

protected:
  void LoadIconPack() override;
  void LoadListReward() override {}

private:
  Ref<Label> txtValue;
  Ref<Panel> bg;
  FIELDS(ItemUIShopGridSupperPack, txtValue, bg)
};

}  // namespace Varnholt
