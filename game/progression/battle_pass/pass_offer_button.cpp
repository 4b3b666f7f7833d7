/*
 * Offers one pack of the shop, found by its productId. A tap switches the button off until
 * OnPurchaseEnd; a paid pack is granted first and then shown, and OnPurchaseEnd is handed on to
 * that showing.
 */
#include "game/progression/battle_pass/pass_offer_button.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/economy/shop/shop_data_manager.h"

namespace Varnholt {

void PassOfferButton::OnStart() {
  Get<Button>()->clicked.Add(this, &PassOfferButton::Purchase);
  txtPrice->SetText(ShopDataManager::PriceText(productId));
  txtOriginalPrice->SetText(ShopDataManager::PriceText(productId + "_former"));
}

void PassOfferButton::Purchase() {
  const ShopPackData* pack = ShopDataManager::Instance()->GetPackData(productId);
  // Leaves before the button is switched off, since without a purchase no callback would switch it
  // on again.
  if (!pack) return;
  Get<Button>()->SetInteractable(false);
  ShopDataManager::Instance()->BuyPack(*pack, {this, &PassOfferButton::OnPurchaseSuccess},
                                       {this, &PassOfferButton::OnPurchaseEnd});
}

void PassOfferButton::OnPurchaseSuccess(const ShopPackData& pack) {
  ShopDataManager::Instance()->GrantPack(pack, pack.name);
  ShopDataManager::Instance()->ShowBoughtPack(pack, node->Position(), nullptr, {this, &PassOfferButton::OnPurchaseEnd});
}

void PassOfferButton::OnPurchaseEnd() { Get<Button>()->SetInteractable(true); }

}  // namespace Varnholt
