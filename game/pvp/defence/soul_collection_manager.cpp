#include "game/pvp/defence/soul_collection_manager.h"

#include "game/backend/qov_app.h"
#include "game/core/time/time_tracking.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

constexpr const char* claimEvent = "claim_soul_def";

Task<std::vector<SoulData>> SoulCollectionManager::LoadSoul() {
  std::vector<SoulData> souls;
  for (const Qov::DefenderCollectedHeroSoulViewModel& soul :
       co_await Qov::QovApp::Instance().battleService.GetDefenderCollectedSould())
    if (!claimed.Contains(soul.Id()))
      souls.push_back({soul.Id(), soul.amount, soul.position, soul.flagId, soul.GhostType()});
  if (IsAlive()) dataCache = souls;
  co_return souls;
}

Task<std::vector<SoulData>> SoulCollectionManager::GetListSoulCache() {
  if (timeCache <= TimeTracking::SecondsSinceOpen() - cacheTime) co_return co_await LoadSoul();
  co_return dataCache;
}

const SoulData* SoulCollectionManager::Find(const std::string& id) const {
  auto found = std::ranges::find(dataCache, id, &SoulData::id);
  return found == dataCache.end() ? nullptr : &*found;
}

Task<bool> SoulCollectionManager::ClaimSoul(std::string id) {
  const SoulData* record = Find(id);
  if (!record || claimed.Contains(id)) co_return false;
  Qov::QovApp& app = Qov::QovApp::Instance();
  const int amount = record->amount;
  const std::string player = app.id;
  claimed.Add(id);
  if (!co_await app.battleService.ClaimedDefenderCollectedSould({id}) || app.id != player) {
    claimed.Remove(id);
    co_return false;
  }
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Soul, amount, claimEvent, claimEvent);
  std::erase_if(dataCache, [&](const SoulData& one) { return one.id == id; });
  co_return true;
}

}  // namespace Varnholt
