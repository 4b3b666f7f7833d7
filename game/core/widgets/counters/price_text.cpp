/*
 * Colours a price label by whether the wallet covers it. Show writes the text and hands over to
 * Follow, which keeps one PriceText on the label's node; while enabled, that component repaints at
 * each UpdateCurrencyText event.
 */
#include "game/core/widgets/counters/price_text.h"

#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

void PriceText::Show(Label& text, CurrencyType type, int price) {
  text.SetText(price == 0 ? Localized("FREE") : std::to_string(price));
  Follow(text, type, price);
}

void PriceText::Follow(Label& text, CurrencyType type, int price) {
  PriceText* follower = text.node->Get<PriceText>();
  // A label used again keeps its follower, so a new price replaces the old one instead of
  // competing with it.
  if (!follower) follower = text.node->Add<PriceText>();
  follower->type = type;
  follower->price = price;
  follower->ShowWhetherEnough();
}

void PriceText::OnEnable() {
  EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, this, &PriceText::ShowWhetherEnough);
  ShowWhetherEnough();
}

void PriceText::OnDisable() {
  EventDispatcher::RemoveListener(EventID::UpdateCurrencyText, this, &PriceText::ShowWhetherEnough);
}

void PriceText::ShowWhetherEnough() {
  // Without a currency manager the price counts as out of reach.
  const bool canPay = CurrencyManager::Exists() && CurrencyManager::Instance()->HasEnoughCurrency(type, price);
  Get<Label>()->SetColor(SpriteDataManager::PriceColor(canPay));
}

}  // namespace Varnholt
