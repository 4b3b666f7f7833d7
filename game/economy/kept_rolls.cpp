/*
 * Stores rolled rewards by name as JSON in the player's data, so that a failed attempt can be
 * taken up again with the same result. `Roll` reuses a stored roll or starts a new one, and keeps
 * what it got if the backend fails. On success it leaves any stored entry in place; removing it is
 * up to `Drop`.
 */
#include "game/economy/kept_rolls.h"

#include "engine/data/json.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/data/profile/shop_records.h"
#include "game/economy/chest_data_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

struct KeptRoll {
  std::string pack;                   // what was promised then
  std::vector<GameResource> rewards;  // as far as they are ready
  FIELDS(KeptRoll, pack, rewards)
};
using Rolls = Map<std::string, KeptRoll>;
constexpr const char* key = "unpaid_rolls";

// Unreadable text counts as no rolls at all, and the next `Keep` writes over it.
Rolls All() try { return FromJson<Rolls>(QovApp::Instance().GetString(key, "{}")); } catch (const DataError&) {
  return {};
}

}  // namespace

std::vector<GameResource> KeptRolls::Find(const std::string& name) {
  const Rolls rolls = All();
  const KeptRoll* roll = rolls.Find(name);
  return roll ? roll->rewards : std::vector<GameResource>();
}

void KeptRolls::Keep(const std::string& name, const std::vector<GameResource>& promised,
                     const std::vector<GameResource>& rolled) {
  // An empty result for a real promise is not stored, so an earlier entry under this name
  // survives.
  if (rolled.empty() && !promised.empty()) return;
  Rolls rolls = All();
  rolls[name] = {ToJson(promised), rolled};
  QovApp::Instance().SetString(key, ToJson(rolls));
}

void KeptRolls::Drop(const std::string& name, const std::vector<GameResource>& rewards) {
  Rolls rolls = All();
  const KeptRoll* roll = rolls.Find(name);
  // Compared as JSON text, so order counts too. An entry that by now holds other rewards stays.
  if (!roll || ToJson(roll->rewards) != ToJson(rewards)) return;
  rolls.Remove(name);
  QovApp::Instance().SetString(key, ToJson(rolls));
}

Task<std::optional<std::vector<GameResource>>> KeptRolls::Roll(std::string name, std::vector<GameResource> promised,
                                                               std::string gain) {
  // Holding the pointer keeps the old profile alive, so a new one can't get the same address and
  // pass for it below.
  const std::shared_ptr<VnUserProfile> profile = QovApp::Instance().profile;
  const std::string player = QovApp::Instance().id;  // changes before the profile does
  const Rolls rolls = All();
  const KeptRoll* earlier = rolls.Find(name);
  // A kept roll is used only while the promise is unchanged; otherwise the new promise is rolled
  // afresh.
  const bool isGood = earlier && !earlier->rewards.empty() && earlier->pack == ToJson(promised);
  auto begin = [&] {
    // Ends when the lambda returns, so the name does not stay in force during the wait.
    const Qov::GainFor what(gain);
    return ChestDataManager::Instance()->PreprocessListReward(isGood ? earlier->rewards : promised);
  };
  ProcessRewardResult result = co_await begin();
  // Must precede `Keep`, which would otherwise write this roll into another player's data.
  if (QovApp::Instance().profile != profile || QovApp::Instance().id != player) co_return std::nullopt;
  if (result.isSuccess) co_return std::move(result.rewards);
  // What is still missing is kept along with what is ready, so the next attempt passes on both.
  result.rewards.insert(result.rewards.end(), result.missing.begin(), result.missing.end());
  Keep(name, promised, result.rewards);
  ChestDataManager::ShowNetworkErrorMessage();
  co_return std::nullopt;
}

}  // namespace Varnholt
