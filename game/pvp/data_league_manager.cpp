/*
 * Holds the league season and the player's standing, and brings the rewards of claimed ranks into
 * the wallet. Refreshes go through a cache that is good for a minute. A claim is first granted by
 * the backend under a noted name and then paid by Pay, which also settles received ranks that a
 * refresh brings along. The lock keeps a refresh and a claim request from changing the standing at
 * the same time.
 */
#include "game/pvp/data_league_manager.h"

#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/core/files/cache_helper.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/pvp/league_helper.h"

namespace Varnholt {

using Qov::QovApp;

static const TimeSpan freshFor = TimeSpan::FromMinutes(1);

static bool Contains(const std::vector<GameLeagueRank>& ranks, GameLeagueRank rank) {
  return std::ranges::find(ranks, rank) != ranks.end();
}

// Season 12 and a rank of value 3 give "league 12 3". ReceiveLeagueReward notes a claim under this
// name and Pay asks for it by the same one, so a change here would cut off claims already noted.
static std::string ClaimOf(int season, GameLeagueRank rank) {
  return "league " + std::to_string(season) + " " + std::to_string(int(rank));
}

// ---- from the backend

void DataLeagueManager::OnEnable() { activeSceneChanged.Add(this, &DataLeagueManager::RefreshAtHome); }
void DataLeagueManager::OnDisable() { activeSceneChanged.Remove(this, &DataLeagueManager::RefreshAtHome); }
void DataLeagueManager::RefreshAtHome(const std::string& scene) {
  if (scene == SceneName::MainMenuScene) GetDataAsync();
}

void DataLeagueManager::LoadData(std::optional<LeagueSeasonViewModel> leagueSeason,
                                 std::optional<PlayerLeagueResponse> playerLeague) {
  leagueSeasonViewModel = std::move(leagueSeason);
  playerLeagueResponse = std::move(playerLeague);
  // Filling the cache lets a GetDataAsync within the next minute use these records instead of
  // asking the backend. Nothing is paid here; that is left to GetDataAsync.
  CacheHelper::SetDataAsync(CacheHelper::CacheLeagueSeason, leagueSeasonViewModel, freshFor);
  CacheHelper::SetDataAsync(CacheHelper::CacheLeaguePlayer, playerLeagueResponse, freshFor);
}

Task<> DataLeagueManager::GetDataAsync() {
  const auto hold = co_await mutex.Take();
  QovApp& app = QovApp::Instance();
  const std::string player = app.id;
  auto season = co_await CacheHelper::TryToGetAsync(
      CacheHelper::CacheLeagueSeason, [&] { return app.leagueService.GetActiveLeague(); }, freshFor);
  auto standing = co_await CacheHelper::TryToGetAsync(
      CacheHelper::CacheLeaguePlayer, [&] { return app.leagueService.GetUserLeague(); }, freshFor);
  // Another player may have signed in during the waits, and these answers are not theirs. Both
  // fields are set only after both answers are in, so season and standing change together.
  if (app.id != player) co_return;
  leagueSeasonViewModel = std::move(season);
  playerLeagueResponse = std::move(standing);
  PayReceived();
}

// ---- what ranks pay

/// Also what an earlier run of the game had claimed when it died, or when the season ended.
void DataLeagueManager::PayReceived() {
  // Paying needs both: the season says what a rank pays, the standing which ranks were received.
  if (!leagueSeasonViewModel || !playerLeagueResponse) return;
  std::vector<ClaimedRankViewModel> claimed = playerLeagueResponse->claimedBefore;
  for (const ParticipantRankViewModel& reached : GetCurrentPlayerTableLeague().participantRanks)
    if (reached.IsReceived()) claimed.push_back({{}, leagueSeasonViewModel->id, reached.rank});
  // Not awaited, so the caller's lock isn't held until the wallet is filled. Pay takes no lock
  // itself and can be started under one.
  Pay(*leagueSeasonViewModel, std::move(claimed), "league_season");
}

Task<bool> DataLeagueManager::ClaimRewards(std::vector<GameLeagueRank> ranks, std::string eventIc) {
  // A copy, because a refresh during the wait may replace the season; the ranks are paid as the
  // season pays them that was asked for. The lock is left to ReceiveLeagueReward, which would wait
  // forever if it were already held here.
  const LeagueSeasonViewModel season = leagueSeasonViewModel.value_or(LeagueSeasonViewModel());
  const std::string player = QovApp::Instance().id;
  // Also false when the player has changed meanwhile, so that the rewards don't end up in another
  // wallet.
  if (!co_await ReceiveLeagueReward(season.id, ranks) || QovApp::Instance().id != player) co_return false;
  std::vector<ClaimedRankViewModel> claimed;
  for (GameLeagueRank rank : ranks) claimed.push_back({{}, season.id, rank});
  co_await Pay(season, std::move(claimed), eventIc);
  co_return true;
}

Task<> DataLeagueManager::Pay(LeagueSeasonViewModel season, std::vector<ClaimedRankViewModel> claimed,
                              std::string eventIc) {
  std::vector<Task<ProcessRewardResult>> paying;
  for (const ClaimedRankViewModel& one : claimed) {
    // Lives to the end of this turn of the loop, so that Take and the start of the payment both
    // run under the claim's name.
    const Qov::GainFor rank(ClaimOf(one.leagueSeasonId, one.rank));
    // The gate against paying twice: a refresh and a claim may both bring the same rank here.
    if (!Qov::UnpaidClaims::Take(Qov::GainFor::Name())) continue;
    const auto rewards = LeagueHelper::BandOf(season, one.rank).rewards;
    Qov::ServerLogIngression::EnqueueLog("Receive", "ClaimLeagueMilestoneReward", "Currency",
                                         {{"Rank", int(one.rank)}, {"Rewards", ParseJson(ToJson(rewards))}});
    paying.push_back(ChestDataManager::Instance()->ProcessAndClaimRewards(rewards, "league", eventIc));
  }
  // Awaited only after all have been started, so no claim's name stays set while this coroutine
  // waits.
  for (Task<ProcessRewardResult>& each : paying) co_await each;
}

Task<bool> DataLeagueManager::ReceiveLeagueReward(int leagueSeasonId, std::vector<GameLeagueRank> ranks) {
  const auto hold = co_await mutex.Take();
  Qov::UnpaidClaims::Notes notes;
  for (GameLeagueRank rank : ranks) notes[ClaimOf(leagueSeasonId, rank)] = "";
  const bool isGranted = co_await QovApp::Instance().leagueService.ClaimLeagueRewards(leagueSeasonId, ranks, notes);
  // Still under the lock, so no refresh can slip in between the grant and its mark.
  if (isGranted) SetReceiveLstRewards(ranks);
  co_return isGranted;
}

void DataLeagueManager::SetReceiveLstRewards(const std::vector<GameLeagueRank>& received) {
  if (!playerLeagueResponse || !playerLeagueResponse->currentPlayer) return;
  for (ParticipantRankViewModel& reached : playerLeagueResponse->currentPlayer->participantRanks)
    if (Contains(received, reached.rank)) reached.receivedAt = DateTime::UtcNow();
  // The cache has to learn of it too, or a refresh within the minute would bring back the standing
  // without these marks.
  CacheHelper::SetDataAsync(CacheHelper::CacheLeaguePlayer, playerLeagueResponse, freshFor);
}

// ---- answers

bool DataLeagueManager::IsUserInLeague() const {
  return playerLeagueResponse && playerLeagueResponse->currentPlayer &&
         playerLeagueResponse->currentPlayer->star >= starsToTakePart;
}

CurrentLeagueParticipantViewModel DataLeagueManager::GetCurrentPlayerTableLeague() const {
  if (playerLeagueResponse && playerLeagueResponse->currentPlayer) return *playerLeagueResponse->currentPlayer;
  CurrentLeagueParticipantViewModel unranked;
  // No real place in the table: -1 tells callers that there is no standing.
  unranked.rank = -1;
  unranked.star = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::LeaguePoint);
  return unranked;
}

std::vector<LeagueParticipantViewModel> DataLeagueManager::GetCurrentPlayerLeaderboard() const {
  return playerLeagueResponse.value_or(PlayerLeagueResponse()).currentPlayerLeaderboard;
}
std::vector<LeagueParticipantViewModel> DataLeagueManager::GetTopPlayerLeaderboard() const {
  return playerLeagueResponse.value_or(PlayerLeagueResponse()).topPlayerLeaderboard;
}

// A band includes its lower end and not its upper: one from 100 to 200 takes 100 to 199, and 200
// falls to the next. Legend1 has no upper end. Without a season, or when no band fits, the answer
// is a bare Bronze1.
LeagueSeasonRankViewModel DataLeagueManager::GetPlayerInfoRankTable(int star) const {
  if (leagueSeasonViewModel)
    for (const LeagueSeasonRankViewModel& band : leagueSeasonViewModel->ranks)
      if (band.minStar <= star && ((band.maxStar && star < *band.maxStar) || band.rank == GameLeagueRank::Legend1))
        return band;
  return {.rank = GameLeagueRank::Bronze1};
}

}  // namespace Varnholt
