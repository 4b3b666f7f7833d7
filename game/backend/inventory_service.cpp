/*
 * Takes and gives currencies in the session's profile, then marks the assets for saving and
 * upload. Amounts are added up for each currency first, and all that is to be taken is checked
 * before anything changes.
 */
#include "game/backend/inventory_service.h"

#include "game/backend/qov_app.h"

namespace Qov {

namespace {

// Points into the profile's vector, so the pointer must not be kept across a `push_back`.
PlayerCurrencyViewModel* Held(int currencyId) {
  for (PlayerCurrencyViewModel& currency : QovApp::Instance().profile->currencies)
    if (currency.currencyId == currencyId) return &currency;
  return nullptr;
}

/// One amount for each currency, however often the list names it.
Map<int, int64_t> Totals(const std::vector<GameResource>& resources) {
  Map<int, int64_t> totals;
  for (const GameResource& resource : resources)
    if (resource.itemCategory == ItemCategory::Currency) totals[resource.id] += resource.amount;
  return totals;
}

}  // namespace

bool InventoryService::UpdateInventoryLocal(const std::vector<GameResource>& insertResources,
                                            const std::vector<GameResource>& deleteResources) {
  const Map<int, int64_t> taken = Totals(deleteResources);
  // Checks the sums: with 100 held, two entries of 60 make 120 and are refused, though each alone
  // would pass.
  for (const auto& [id, amount] : taken)
    if (PlayerCurrencyViewModel* held = Held(id); !held || held->amount < amount) return false;
  // `Held` can't be null here, as the loop above has found every id.
  for (const auto& [id, amount] : taken) Held(id)->amount -= int(amount);
  for (const auto& [id, amount] : Totals(insertResources)) {
    if (!Held(id)) QovApp::Instance().profile->currencies.push_back({{}, id, 0});
    Held(id)->amount += int(amount);
  }
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Assets, true);
  return true;
}

}  // namespace Qov
