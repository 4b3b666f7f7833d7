/*
 * Holds what sets three kinds of grid tile apart from the basic shop tile. A bundle only has its
 * own picture, a hero pack switches between its rewards and an unlock banner, and a currency pack
 * shows its amount.
 */
#include "game/economy/shop/item_ui_shop_grid.h"

#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/data/money_format.h"
#include "game/data/profile/shop_records.h"
#include "game/economy/shop/shop_sprite_manager.h"
#include "game/economy/shop/ui_shop_manager.h"

namespace Varnholt {

// ---- bundles

void ItemUIShopGridBundle::LoadIconPack() {
  Show(iconPack, ShopSpriteManager::Instance()->GetIconPackGridBundle(PackID()));
}

// ---- heroes

void ItemUIShopGridCharacterPack::LoadCharacterData(bool isUnlockPack) {
  // Kept for `GetPackName`, which adds "_unlock" when the pack is granted, so it has to be set
  // before the purchase.
  _isUnlockPack = isUnlockPack;
  // The rewards are only hidden: `LoadListReward` of the base class fills the list either way.
  parentListReward->SetActive(!isUnlockPack);
  unlockBanner->SetActive(isUnlockPack);
}

std::string ItemUIShopGridCharacterPack::GetPackName() const {
  return ItemUIShop::GetPackName() + (_isUnlockPack ? "_unlock" : "");
}

void ItemUIShopGridCharacterPack::LoadIconPack() {
  Show(iconPack, ShopSpriteManager::Instance()->GetIconPackCharacter(PackID()));
}

void ItemUIShopGridCharacterPack::OnBuySuccess(const ShopPackData&) {
  UIShopManager::Instance()->UpdateCharacterPacks();
}

// ---- currencies

bool ItemUIShopGridSupperPack::LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) {
  // The amount comes from the first reward, so a pack without one counts as nothing to sell.
  if (!ItemUIShop::LoadData(id, onLoadPrice) || Pack()->listReward.empty()) return false;
  txtValue->SetText(MoneyFormat::FormatMoney(Pack()->listReward[0].amount, "F1"));
  return true;
}

void ItemUIShopGridSupperPack::LoadIconPack() {
  const ShopSpriteManager& pictures = *ShopSpriteManager::Instance();
  Show(iconPack, pictures.GetIconPackSupper(PackID()));
  // Has its own check for an empty list, because the base class calls this before `LoadData` above
  // gets to test it.
  if (bg && !Pack()->listReward.empty()) bg->SetLook(pictures.GetBgPackSupper(Pack()->listReward[0].id));
}

}  // namespace Varnholt
