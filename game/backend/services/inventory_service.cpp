/*
 * Changes currencies and gear in the profile held in memory, and can send the same kind of change
 * to the backend instead. Both local methods look at everything that is to be taken before they
 * alter the first entry, so a false return leaves the lists of currencies and gears as they were.
 * Gear that comes or goes also sets isUpsert, which SyncUpsert later turns into one upload.
 */
#include "game/backend/services/inventory_service.h"

#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/helpers/debug_log_helper.h"
#include "game/data/balance.h"

namespace Qov {

namespace {

// Gives a pointer into the vector, or null when there is no entry. Adding a currency can move the
// entries, so look it up again after that.
PlayerCurrencyViewModel* Held(VnUserProfile& profile, int currencyId) {
  auto held = std::ranges::find(profile.currencies, currencyId, &PlayerCurrencyViewModel::currencyId);
  return held == profile.currencies.end() ? nullptr : &*held;
}

/// One amount for each currency, however often the list names it.
Map<int, int64_t> Totals(const std::vector<GameResource>& resources) {
  // Summed in 64 bits, so that many entries for one currency don't overflow on the way.
  Map<int, int64_t> totals;
  for (const GameResource& resource : resources)
    if (resource.itemCategory == ItemCategory::Currency) totals[resource.id] += resource.amount;
  return totals;
}

/// Nobody gets into debt by it.
void Change(VnUserProfile& profile, int currencyId, int64_t by) {
  // The currency must have an entry already: a null from Held isn't tested here.
  int& amount = Held(profile, currencyId)->amount;
  // The floor is 0, or the present amount where that is below 0 already. With 5 held, taking 8
  // gives max(-3, 0) = 0; with -4 held, taking 3 leaves -4.
  const int before = std::exchange(amount, Balance(std::max(amount + by, int64_t(std::min(amount, 0)))));
  // Notes what really changed, not what was asked for: in the first case above -5, not -8.
  NamedGains::Note(profile, GainFor::Name(), currencyId, int64_t(amount) - before);
}

void Update(PlayerGearViewModel& kept, const GearData& gear) {
  kept.level = gear.level;
  kept.mergeRarity = gear.mergeRarity;
  kept.rarity = gear.GearRarity();
  kept.LB = gear.limitBreak;
  kept.awakening = gear.awakening;
}

}  // namespace

bool InventoryService::UpdateInventoryLocal(const std::vector<GameResource>& insertResources,
                                            const std::vector<GameResource>& deleteResources) {
  VnUserProfile& profile = *_app.profile;
  // Added up first, so that two entries of 60 for one currency are checked as 120.
  const Map<int, int64_t> taken = Totals(deleteResources);
  // A currency without an entry counts as 0 held.
  for (const auto& [id, amount] : taken)
    if (PlayerCurrencyViewModel* held = Held(profile, id); amount > (held ? Holdable(held->amount) : 0)) return false;
  // A zero is skipped because it passes the check even for a currency without an entry, and Change
  // needs one.
  for (const auto& [id, amount] : taken)
    if (amount != 0) Change(profile, id, -amount);
  for (const auto& [id, amount] : Totals(insertResources)) {
    if (!Held(profile, id)) profile.currencies.push_back({{}, id, 0});
    Change(profile, id, amount);
  }
  _app.MarkProfileChange(ProfileSyncTag::Assets, true);
  return true;
}

bool InventoryService::UpdateGearLocal(const GearList& insertGears, const GearList& deleteGears, bool markSave) {
  std::vector<PlayerGearViewModel>& gears = _app.profile->gears;
  // Searched anew for each piece, since erasing and adding make earlier iterators invalid.
  auto find = [&](const GearData& gear) { return std::ranges::find(gears, gear.uniqueID, &PlayerGearViewModel::id); };
  for (const auto& gear : deleteGears) {
    if (find(*gear) != gears.end()) continue;
    isUpsert = true;
    return false;
  }
  for (const auto& gear : deleteGears) {
    isUpsert = true;
    // Tested again because a piece listed twice passes the first loop both times but can be erased
    // only once.
    if (auto kept = find(*gear); kept != gears.end()) gears.erase(kept);
    _app.profile->HandleGearOwnerChanged(gear->uniqueID, -1, gear->gearType);
  }
  for (const auto& gear : insertGears) {
    auto kept = find(*gear);
    if (kept == gears.end()) {
      isUpsert = true;
      // The search ended at end(), so this appends; the iterator it returns replaces the old one,
      // which is no longer valid.
      kept = gears.emplace(kept);
      kept->id = gear->uniqueID;
      kept->gearId = gear->id;
    } else {
      DebugLogHelper::LogErrorOnlyInEditor("Da ton tai gear --> nang cap gear");
    }
    Update(*kept, *gear);
    _app.profile->HandleGearOwnerChanged(gear->uniqueID, gear->ownerId, gear->gearType);
  }
  if (markSave) _app.MarkProfileChange(ProfileSyncTag::Heroes, true);
  return true;
}

void InventoryService::SyncUpsert() {
  // The flag is cleared in the same step, so a second call does nothing until gear comes or goes
  // again.
  if (std::exchange(isUpsert, false)) _app.SyncChangedData(ProfileSyncTag::Heroes);
}

Task<std::optional<InventoryViewModel>> InventoryService::UpdateInventoryAsync(
    std::vector<GameResource> insertResources, std::vector<GameResource> deleteResources) {
  auto result = co_await _httpClient.GenericRequest<InventoryViewModel>(
      QovHttpPathConst::PostUpdateInventory, MethodType::Post,
      UpdateItemsRequest{{}, std::move(insertResources), std::move(deleteResources)});
  co_return std::move(result).Answer();
}

}  // namespace Qov
