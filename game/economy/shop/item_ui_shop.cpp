/*
 * Fills a shop tile from a pack and takes it through a purchase. `LoadData` has to come first: it
 * sets the id by which the other methods look the pack up again, and calls the virtual loaders
 * that derived tiles replace. `BuyClick` locks the button and leaves the payment to
 * `ShopDataManager`, which answers through `OnPurchaseSuccess` and `OnBuyFinish`.
 */
#include "game/economy/shop/item_ui_shop.h"

#include "engine/base/log.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/shop/item_ui_shop_pack_reward.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_texts.h"

namespace Varnholt {

void ItemUIShop::OnStart() {
  btnBuy = Get<Button>();
  btnBuy->clicked.Add(this, &ItemUIShop::BuyClick);
}

// ---- what it shows

const ShopPackData* ItemUIShop::Pack() const { return ShopDataManager::Instance()->GetPackData(packID); }

std::string ItemUIShop::GetPackName() const {
  const ShopPackData* pack = Pack();
  return pack ? pack->name : "";
}

bool ItemUIShop::LoadData(const std::string& id, const OnLoadPrice& onLoadPrice) {
  packID = id;
  const ShopPackData* pack = Pack();
  if (!pack) {
    LogError("pack null " + id);
    return false;
  }
  if (txtName) txtName->SetText(ShopTexts::PackName(pack->name));
  // Each price is switched by its own test, so a pack of another type, such as one for ads, hides
  // both.
  priceNormal->SetActive(pack->priceType == PackPriceType::Currency);
  priceIap->SetActive(pack->priceType == PackPriceType::Iap);
  if (pack->priceType == PackPriceType::Iap)
    onLoadPrice(id, {this, [this](const std::string& price) { txtPriceIap->SetText(price); }});
  if (pack->priceType == PackPriceType::Currency && pack->priceNormal) ShowPrice(*pack->priceNormal);
  // The loaders run only once the id is set and the pack was found, so overrides may use `Pack()`
  // without a check.
  LoadListReward();
  LoadIconPack();
  return true;
}

// Takes the price by value, because the task goes on after `LoadData` has returned. The amount is
// set at once and only the icon is waited for, by which time the tile may be gone.
Task<> ItemUIShop::ShowPrice(GameResource price) {
  txtPriceNormal->SetText(MoneyFormat::FormatMoney(price.amount, "F1"));
  PriceText::Follow(*txtPriceNormal, CurrencyType(price.id), price.amount);
  const Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(ItemCategory::Currency, price.id);
  if (IsAlive()) iconPriceNormal->SetSprite(icon);
}

void ItemUIShop::LoadListReward() {
  for (Node* old : parentListReward->Children()) old->SetActive(false);
  for (const GameResource& reward : Pack()->listReward)
    Copy(itemReward, parentListReward.Get())->SetData(reward, false);
}

void ItemUIShop::Show(const Ref<ImageView>& where, const Ref<Sprite>& picture) {
  if (where) where->SetSprite(picture);
}

// ---- buying

void ItemUIShop::BuyClick() {
  const ShopPackData* pack = Pack();
  if (!pack) return;
  // Locked until `OnBuyFinish`, so a second tap can't start another purchase. It comes after the
  // check for a pack, since an early return would leave the button locked.
  btnBuy->SetInteractable(false);
  ShopDataManager::Instance()->BuyPack(*pack, {this, &ItemUIShop::OnPurchaseSuccess}, {this, &ItemUIShop::OnBuyFinish});
}

void ItemUIShop::OnPurchaseSuccess(const ShopPackData& dataPack) {
  ShopDataManager& shop = *ShopDataManager::Instance();
  // Read before the grant, since `ShowBoughtPack` needs a place even if the tile is gone by then.
  const Vec3 place = node->Position();
  shop.GrantPack(dataPack, GetPackName());  // a new hero may take this tile away
  // The callback holds its own copy of the pack, as the reference may no longer be valid when it
  // runs.
  shop.ShowBoughtPack(dataPack, place, {this, [this, dataPack] { OnBuySuccess(dataPack); }},
                      {this, &ItemUIShop::OnBuyFinish});
}

void ItemUIShop::OnBuyFinish() {
  if (btnBuy) btnBuy->SetInteractable(true);
}

}  // namespace Varnholt
