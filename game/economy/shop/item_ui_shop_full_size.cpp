/*
 * Lets one tile serve three different offers by looking its id up in a table. The row that
 * `KindOf` finds names the badges that `LoadData` switches on, the title that `LoadIconPack` shows
 * and the event that `OnBuySuccess` posts.
 */
#include "game/economy/shop/item_ui_shop_full_size.h"

#include "engine/ui/image_view.h"
#include "game/core/events/event_dispatcher.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_sprite_manager.h"

namespace Varnholt {

/// What is different about each of the three.
struct ItemUIShopFullSize::Kind {
  std::string productId;
  // Pointers to members, so the static `KindOf` can build the table without a tile; `this->*` then
  // finds the node of this one.
  Ref<Node> ItemUIShopFullSize::* sale;
  Ref<Node> ItemUIShopFullSize::* icon;
  Ref<Sprite> ItemUIShopFullSize::* name;
  EventID bought;
};

std::optional<ItemUIShopFullSize::Kind> ItemUIShopFullSize::KindOf(const std::string& id) {
  using Item = ItemUIShopFullSize;
  // Built at each call and not static, because it reads the id of the current event pack.
  const Kind kinds[] = {
      {ShopDataManager::starterPack, &Item::saleStater, &Item::iconStater, &Item::iconNameStarterPack,
       EventID::BuyStarterPack},
      {ShopDataManager::oneTimeOffer, &Item::saleLimit, &Item::iconLimit, &Item::iconNameLimitPack,
       EventID::BuyOneTimeOfferPack},
      {ShopDataManager::Instance()->currentEventPack, &Item::saleEvent, &Item::iconEvent, &Item::iconNameEvent,
       EventID::BuyEventPack},
  };
  const auto* kind = std::ranges::find(kinds, id, &Kind::productId);
  return kind == std::end(kinds) ? std::nullopt : std::optional(*kind);
}

bool ItemUIShopFullSize::LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) {
  // Switched off before any early return, so a tile loaded again for another offer, or for none,
  // doesn't keep an old badge.
  for (const Ref<Node>& badge : {saleStater, iconStater, saleLimit, iconLimit, saleEvent, iconEvent})
    if (badge) badge->SetActive(false);
  const std::optional<Kind> kind = KindOf(id);
  // The kind is checked before the base class loads, because that calls `LoadIconPack`, which uses
  // the result of `KindOf` without a check.
  if (!kind || !ItemUIShop::LoadData(id, onLoadPrice)) return false;
  for (const Ref<Node>& badge : {this->*kind->sale, this->*kind->icon})
    if (badge) badge->SetActive(true);
  // The result is still true: the pack exists, and only its tile is hidden.
  if (ShopDataManager::Instance()->IsPurchased(id)) node->SetActive(false);
  return true;
}

void ItemUIShopFullSize::LoadIconPack() {
  const ShopSpriteManager& pictures = *ShopSpriteManager::Instance();
  Show(iconPack, pictures.GetIconPackFullSize(PackID()));
  Show(bgPack, pictures.GetBgPackFullSize(PackID()));
  Show(iconNamePack, this->*KindOf(PackID())->name);
}

void ItemUIShopFullSize::OnPurchaseSuccess(const ShopPackData& dataPack) {
  ItemUIShop::OnPurchaseSuccess(dataPack);
  ShopDataManager::EndStarterOffer();
}

void ItemUIShopFullSize::OnBuySuccess(const ShopPackData&) {
  node->SetActive(false);
  // Looked up again: if the current event pack has changed since loading, there is no kind and no
  // event is posted.
  if (const std::optional<Kind> kind = KindOf(PackID())) EventDispatcher::PostEvent(kind->bought, this);
}

}  // namespace Varnholt
