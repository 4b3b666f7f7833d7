/*
 * Rebuilds the wallet's tiles each time the tab is enabled: old ones go, then every currency held
 * in a positive amount and not ignored gets one.
 */
#include "game/home/bag/material_tab_ui.h"

#include "game/economy/currency_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/home/bag/show_currency_info.h"

namespace Varnholt {

void MaterialTabUI::ReloadContent() {
  for (Node* old : content->Children()) Destroy(old);
  for (const auto& [name, id] : TypeOf<CurrencyType>().names) {
    const CurrencyType type{int(id)};
    const int amount = CurrencyManager::Instance()->GetCurrencyAmount(type);
    if (amount > 0 && !std::ranges::count(ignoreCurrencies, type)) AddTile(type, amount);
  }
}

void MaterialTabUI::AddTile(CurrencyType type, int amount) {
  // The info panel is looked up on the tap, so it need not exist yet.
  Copy(itemPrefab, content.Get())
      ->SetData({ItemCategory::Currency, int(type), amount}, false, false, false,
                {this, [type] { ShowCurrencyInfo::instance->Show(type, false); }});
}

}  // namespace Varnholt
