/*
 * Shows the wallet's amount of one currency while enabled: first when the currency manager is
 * ready, then on each update event of its own type. Since enabling reads the wallet again, changes
 * announced while it was disabled are caught up with.
 */
#include "game/core/widgets/counters/currency_text.h"

#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/game_resource.h"
#include "game/data/money_format.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

void CurrencyText::OnEnable() {
  EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, this, &CurrencyText::OnUpdateText);
  StartRoutine(ShowWhenInitialized());
}

void CurrencyText::OnDisable() {
  EventDispatcher::RemoveListener(EventID::UpdateCurrencyText, this, &CurrencyText::OnUpdateText);
}

Routine CurrencyText::ShowWhenInitialized() {
  // The text may be enabled before the manager exists or is initialized, so the first reading has
  // to wait for both.
  co_await Until([] { return CurrencyManager::Exists() && CurrencyManager::Instance()->isInitialized; });
  Show(CurrencyManager::Instance()->GetCurrencyAmount(type));
}

void CurrencyText::OnUpdateText(const CurrencyTextMsg& message) {
  if (message.type == type) Show(message.amount);
}

void CurrencyText::Show(int amount) { text->SetText(MoneyFormat::FormatMoney(amount, "F1")); }

}  // namespace Varnholt
