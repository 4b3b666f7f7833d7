/*
 * Pays out battles in two steps: what can be rolled here is granted at once, and the rest is noted
 * as a claim until the backend answers. A raid's claim is first turned into rewards, which may
 * leave a second claim for gear; that is why Fetch asks for the worth before the gear. A claim is
 * struck before its rewards are granted, so that it isn't paid twice. After every wait for the
 * backend the player is compared with the one who asked, since the account may have changed
 * meanwhile.
 */
#include "game/battle/results/late_pay.h"

#include <set>

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/backend/http/refusals.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/files/cache_helper.h"
#include "game/data/profile/battle_records.h"
#include "game/economy/chest_data_manager.h"
#include "game/progression/adventure/adventure_log_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

namespace Claims = Qov::UnpaidClaims;

// What the names of claims begin with.
constexpr const char *raids = "raid ", *made = "battle ";

/// Gear and boxes that the backend has yet to make.
struct Owed {
  // Location and event are kept with the rewards, so that a late grant is reported like the one
  // made at once.
  std::vector<GameResource> rewards;
  std::string location, event;
  FIELDS(Owed, rewards, location, event)
};

void Grant(const std::vector<GameResource>& rewards, const std::string& location, const std::string& event) {
  ChestDataManager::Instance()->HandleRewards(rewards, location, event);
  for (const GameResource& reward : rewards) {
    // The stored league player is dropped once points are gained, as it would show the old score.
    if (reward.id == int(CurrencyType::LeaguePoint)) CacheHelper::RemoveDataAsync(CacheHelper::CacheLeaguePlayer);
    if (reward.id == int(CurrencyType::AdventurePoint))
      CoreAnalytic::SafeLogEvent(false, EventName::adventure_log_point,
                                 {{"medals", AdventureLogManager::GetMedal().ToString()}});
  }
  QovApp::Instance().SaveBeforeUpload();  // without the quiet second: what the player sees now must be kept
}

/// One at a time asks for a battle.
class Asking {
public:
  // Holds the name for as long as the object lives, so it is freed on every way out of Fetch, an
  // exception included.
  explicit Asking(std::string battle) : battle(std::move(battle)) { underWay.insert(this->battle); }
  ~Asking() { underWay.erase(battle); }
  static bool IsUnderWay(const std::string& battle) { return underWay.contains(battle); }

private:
  static inline std::set<std::string> underWay;
  const std::string battle;
};

/// None when nothing is noted. What can't be read never will be.
template <class T>
std::optional<T> Noted(const std::string& claim) {
  const Claims::Notes found = Claims::OfKind(claim);
  if (found.IsEmpty()) return std::nullopt;
  try {
    return FromJson<T>(found.begin()->second);
  } catch (const DataError& error) {
    LogError("what is owed for a " + claim + " can't be read: " + error.what());
    // Struck out, or each later Fetch would stumble over the same text again.
    Claims::Take(claim);
    return std::nullopt;
  }
}

// These append what they paid. False when the backend doesn't answer.

Task<bool> FetchWorth(std::string battle, std::vector<GameResource>& paid, bool showLoading) {
  QovApp& app = QovApp::Instance();
  const std::string claim = raids + battle, player = app.id;
  const auto result = Noted<SubmitBattleResultCommand>(claim);
  // Nothing noted counts as done, so that Fetch goes on to the gear.
  if (!result) co_return true;
  co_await app.SaveBeforeUpload();  // the backend hears of it only once the note is kept
  if (app.id != player) co_return false;
  const auto answer = co_await app.battleService.SubmitPvpMatch(*result, showLoading);
  const bool isUnknown = answer.error && answer.error->code == Qov::refused;  // to the backend, for ever
  // Without an answer the claim stays noted and can be asked for again. A refusal passes on, to be
  // struck below.
  if (app.id != player || (!answer.data && !isUnknown)) co_return false;
  // Take stands first in the test so that a refused claim is struck too, though it pays nothing.
  if (!Claims::Take(claim) || !answer.data) co_return true;
  const Qov::GainFor raid(made + battle);
  const bool isWon = result->status == GameMatchStatus::WIN;
  // Pay may note gear under this battle's name, which FetchGear finds right afterwards.
  paid = LatePay::Pay(battle, answer.data->rewards, "pvp", isWon ? "pvp_win" : "pvp_lose");
  Qov::ServerLogIngression::EnqueueLog("Receive", "ClaimBattleReward", "Currency",
                                       {{"Match", battle}, {"Rewards", ParseJson(ToJson(answer.data->rewards))}});
  co_return true;
}

Task<bool> FetchGear(std::string battle, std::vector<GameResource>& paid, bool showLoading) {
  const std::string claim = made + battle, player = QovApp::Instance().id;
  std::optional<Owed> owed = Noted<Owed>(claim);
  if (!owed) co_return true;
  const ProcessRewardResult result =
      co_await ChestDataManager::Instance()->PreprocessListReward(owed->rewards, true, showLoading);
  // A partial success counts as an answer: some rewards were made, even if others are missing.
  const bool isAnswered = result.isSuccess || !result.rewards.empty();
  if (QovApp::Instance().id != player || !isAnswered || !Claims::Take(claim)) co_return false;
  owed->rewards = result.missing;
  // If two of three pieces were made, the third is noted again under the same name before the two
  // are granted. The result is then false, and a later call asks only for the third.
  if (!result.isSuccess) Claims::Note({{claim, ToJson(*owed)}});
  const Qov::GainFor gear(claim);
  Grant(result.rewards, owed->location, owed->event);
  // Appended, because FetchWorth may already have put the raid's pay there.
  paid.insert(paid.end(), result.rewards.begin(), result.rewards.end());
  co_return result.isSuccess;
}

}  // namespace

std::vector<GameResource> LatePay::Pay(const std::string& battle, const std::vector<GameResource>& rewards,
                                       const std::string& location, const std::string& event) {
  const ProcessRewardResult rolled = ChestDataManager::RollListReward(rewards);
  // Noted before the grant, which saves, so that the save comes after both.
  if (!rolled.isSuccess) Claims::Note({{made + battle, ToJson(Owed{rolled.missing, location, event})}});
  Grant(rolled.rewards, location, event);
  return rolled.rewards;
}

void LatePay::NoteRaid(const SubmitBattleResultCommand& result) {
  Claims::Note({{raids + TextForm<Guid>::ToText(result.matchId), ToJson(result)}});
}

Task<LatePay::Paid> LatePay::Fetch(std::string battle, bool showLoading) {
  // The player's id is part of the name, so two accounts don't wait for each other.
  const std::string name = QovApp::Instance().id + "/" + battle;
  // A second call for the same battle waits here and then finds only what the first has left. No
  // wait may come between this check and the entry made by Asking, or two calls could pass
  // together.
  co_await While([&] { return Asking::IsUnderWay(name); });
  const Asking asking(name);
  Paid paid;
  // If the worth can't be fetched, the gear isn't asked for. Rewards gained before a failure are
  // still returned, with isAll false.
  paid.isAll =
      co_await FetchWorth(battle, paid.rewards, showLoading) && co_await FetchGear(battle, paid.rewards, showLoading);
  co_return paid;
}

Task<> LatePay::FetchAll() {
  const std::string player = QovApp::Instance().id;
  // Raids come first: the list of gear is read only after they are through, so it includes what
  // they have just left behind.
  for (const std::string kind : {raids, made})
    for (const auto& [claim, what] : Claims::OfKind(kind)) {
      // The kind is cut off the claim, leaving the bare battle name that Fetch expects.
      co_await Fetch(claim.substr(kind.size()), false);
      // The remaining names belong to the player who began, so the round ends when another has
      // come in.
      if (QovApp::Instance().id != player) co_return;
    }
}

}  // namespace Varnholt
