/*
 * Asks the player for a payment and hands the answer back to Payment. OnWake gives Payment its
 * price texts and subscribes Ask, which opens the sheet; both buttons end in Answer, which closes
 * it.
 */
#include "game/economy/shop/payment_sheet.h"

#include "engine/assets/text_asset.h"
#include "engine/data/json.h"
#include "engine/ui/label.h"
#include "game/core/popups/loading_fx.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_texts.h"

namespace Varnholt {

void PaymentSheet::OnWake() {
  Payment::Get().SetPrices(FromJson<Map<std::string, std::string>>(prices->text));
  Payment::Get().asked.Add(this, &PaymentSheet::Ask);
}

void PaymentSheet::Ask(const std::string& productId) {
  const ShopPackData* pack = ShopDataManager::Instance()->GetPackData(productId);
  product->SetText(pack ? ShopTexts::PackName(pack->name) : productId);
  price->SetText(Payment::Get().PriceText(productId));
  sheet->SetActive(true);
  LoadingFX::ToggleIfThere(false);  // now it is the player's turn
}

void PaymentSheet::OnUserSignOut() {
  // Without an open sheet there is no question to say no to.
  if (sheet->IsActive()) Cancel();
}

void PaymentSheet::Answer(bool pays) {
  sheet->SetActive(false);
  LoadingFX::ToggleIfThere(true);
  Payment::Get().Answer(pays);
}

}  // namespace Varnholt
