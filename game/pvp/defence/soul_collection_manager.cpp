/*
 * Loads the souls waiting on the island, answers from a cache for a while and credits a soul once
 * it is claimed. LoadSoul leaves out every id in claimed, so an answer that was asked for before a
 * claim can't bring its soul back. ClaimSoul and PayEarlier, which takes up the notes of an
 * earlier run, both end in Pay.
 */
#include "game/pvp/defence/soul_collection_manager.h"

#include "engine/data/numbers.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/core/time/time_tracking.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

constexpr const char* claimEvent = "claim_soul_def";
constexpr std::string_view soulClaims = "soul ";

void SoulCollectionManager::OnStart() {
  PayEarlier();
  LoadSoul();
}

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
  // With the defaults, 12 seconds after opening 20 <= 12 is false and the cache answers; at 25
  // seconds the souls are loaded anew.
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
  // Copied before the wait: the record points into dataCache, which LoadSoul may replace
  // meanwhile.
  const std::string amount = std::to_string(record->amount);
  const std::string player = app.id;
  // Set before the request, so that a second call for the same soul returns false at once. A
  // failure takes it back to allow another try.
  claimed.Add(id);
  const Qov::UnpaidClaims::Notes notes = {{std::string(soulClaims) + id, amount}};
  if (!co_await app.battleService.ClaimedDefenderCollectedSould({id}, notes) || app.id != player) {
    claimed.Remove(id);
    co_return false;
  }
  Pay(id);
  std::erase_if(dataCache, [&](const SoulData& one) { return one.id == id; });
  co_return true;
}

/// Claimed when the game died: asks again, and either answer means that they are the player's.
Task<> SoulCollectionManager::PayEarlier() {
  Qov::QovApp& app = Qov::QovApp::Instance();
  const std::string player = app.id;
  for (const auto& [claim, amount] : Qov::UnpaidClaims::OfKind(soulClaims)) {
    const std::string id = claim.substr(soulClaims.size());
    claimed.Add(id);
    const auto answer = co_await app.httpClient.GenericRequest<Qov::EmptyServiceResponse>(
        Qov::QovHttpPathConst::PostClaimedDefenderCollectedSoul, Qov::MethodType::Post,
        Qov::ClaimDefenderCollectedSoulsCommand{{}, {id}});
    if (app.id != player) co_return;
    // After any other failure Pay isn't called, and the note is left for a later start.
    if (answer.Succeeded() || Qov::UnpaidClaims::IsRefused(answer)) Pay(id);
  }
}

void SoulCollectionManager::Pay(const std::string& id) {
  const Qov::GainFor soul(std::string(soulClaims) + id);
  // The amount comes from the note, since PayEarlier has no record to read it from. Without a note
  // nothing is added, and an unreadable amount counts as 0.
  if (const auto amount = Qov::UnpaidClaims::Take(std::string(soulClaims) + id))
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Soul, TextToNumber<int>(*amount).value_or(0), claimEvent,
                                             claimEvent);
}

}  // namespace Varnholt
