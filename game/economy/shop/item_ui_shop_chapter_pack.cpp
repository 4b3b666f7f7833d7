/*
 * Picks a chapter pack's picture by its id and its background by `index`, which therefore has to
 * be set before `LoadData`. After a purchase the shop sets up its list of chapter packs again.
 */
#include "game/economy/shop/item_ui_shop_chapter_pack.h"

#include "engine/ui/image_view.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_sprite_manager.h"
#include "game/economy/shop/ui_shop_manager.h"

namespace Varnholt {

void ItemUIShopChapterPack::LoadIconPack() {
  const ShopSpriteManager& pictures = *ShopSpriteManager::Instance();
  Show(iconPack, pictures.GetIconPackFullSize(PackID()));
  Show(bgPack, pictures.GetBgPackChapter(index));
}

void ItemUIShopChapterPack::OnBuySuccess(const ShopPackData&) {
  UIShopManager::Instance()->InitListItemChapterPack(ShopDataManager::Instance()->shopData->listChapterPack);
}

}  // namespace Varnholt
