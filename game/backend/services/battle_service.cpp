/*
 * Finds opponents for raids, submits results of battles, reads the logs and claims what defences
 * have earned. Matchmaking answers pass through Tested, which turns a missing opponent or a lack
 * of tickets into exceptions, while other failures reach the caller as an empty or false result.
 * Claims run through UnpaidClaims with the notes the caller hands over. The defence log is cached,
 * and claiming from it drops the cached copy.
 */
#include "game/backend/services/battle_service.h"

#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/http/refusals.h"
#include "game/backend/qov_app.h"
#include "game/core/files/cache_helper.h"

namespace Qov {

// ---- raids

static std::optional<MatchMakingResponse> Tested(ServiceResult<MatchMakingResponse> result) {
  // A success without a formation can't be played, so it throws instead of passing for a refusal.
  // Being called inside the coroutines, this reaches whoever awaits the match.
  if (result.Succeeded() && (!result.data || !result.data->playerFormation))
    throw std::runtime_error("[Server] matchmaking not return corect pvp match response");
  // Only this code gets an exception of its own, which lets the caller tell it from the errors
  // that Answer() deals with.
  if (result.error && result.error->code == noTicket) throw NoTicketLeft();
  return std::move(result).Answer();
}

Task<std::optional<MatchMakingResponse>> BattleService::StartPvpMatch(Cancellation cancellation) {
  co_return Tested(co_await _httpClient.GenericRequest<MatchMakingResponse>(
      QovHttpPathConst::PostStartPvp, MethodType::Post, MatchmakingCommand(), {.cancellation = cancellation}));
}

Task<std::optional<MatchMakingResponse>> BattleService::StartPvpMatchWithUser(std::string text, Guid revengeMatchId,
                                                                              Cancellation cancellation) {
  co_return Tested(co_await _httpClient.GenericRequest<MatchMakingResponse>(
      QovHttpPathConst::PostStartPvpWithUser, MethodType::Post,
      StartPvpWithUserCommand(std::move(text), revengeMatchId), {.cancellation = cancellation}));
}

Task<ServiceResult<SubmitBattleResultResponse>> BattleService::SubmitPvpMatch(SubmitBattleResultCommand command,
                                                                              bool showLoading) {
  // First those who fought: the backend takes no result with heroes that it doesn't know.
  if (_app.profile && _app.baselines[ProfileSyncTag::Heroes].IsUnsent(*_app.profile))
    co_await _app.profileService.SyncDiffHeroes();
  auto result = co_await _httpClient.GenericRequest<SubmitBattleResultResponse>(
      QovHttpPathConst::PostEndPvp(command.matchId), MethodType::Post, command, {.showLoading = showLoading});
  // The app takes over the star count from the backend's answer; without data it keeps the one it
  // has.
  if (result.Succeeded() && result.data) _app.star = result.data->star;
  co_return result;
}

Task<std::optional<SubmitBattleResultResponse>> BattleService::SubmitPveMatch(SubmitPveBattleResultCommand command) {
  // Without a login nothing is sent, and the caller gets none.
  if (!_app.isLoggedIn) co_return std::nullopt;
  auto result = co_await _httpClient.GenericRequest<SubmitBattleResultResponse>(QovHttpPathConst::PostEndPve,
                                                                                MethodType::Post, command);
  co_return std::move(result).Answer();
}

// ---- lists

Task<std::optional<std::vector<GetPlayerBattleReponseItem>>> BattleService::GetOpponents() {
  auto result = co_await _httpClient.GetDataAsync<std::vector<GetPlayerBattleReponseItem>>(
      QovHttpPathConst::GetOpponentAvailable);
  co_return std::move(result).Answer();
}

Task<std::optional<std::vector<PlayerAttackPvpBattleRecord>>> BattleService::GetLatestAttackPvpRecords() {
  auto result = co_await _httpClient.GetDataAsync<std::vector<PlayerAttackPvpBattleRecord>>(
      QovHttpPathConst::GetLatestAttackPvpRecord);
  co_return std::move(result).Answer();
}

using DefenseLog = std::vector<PlayerDefenseBattleResponse>;

/// None after a failure, which is not worth keeping for an hour.
static Task<std::optional<DefenseLog>> FetchDefenseLog(QovHttpClient& client) {
  auto result = co_await client.GetDataAsync<DefenseLog>(QovHttpPathConst::GetLatestDefensePvpRecord);
  co_return std::move(result).Answer();
}

Task<DefenseLog> BattleService::GetLatestDefensePvpRecords() {
  // Tested before the cache is asked, so that a log kept from earlier isn't shown to somebody who
  // isn't signed in.
  if (!_app.isLoggedIn) co_return DefenseLog();
  auto log = co_await CacheHelper::TryToGetAsync(
      CacheHelper::CacheDefenseBattleLog, [this] { return FetchDefenseLog(_httpClient); }, TimeSpan::FromHours(1));
  // A failure becomes an empty log here, so callers can't tell it from having had no defences.
  co_return log.value_or(DefenseLog());
}

Task<bool> BattleService::SetClaimDefenseRewardAsync(std::vector<Guid> matchIds, std::string claimId,
                                                     UnpaidClaims::Notes notes) {
  const SetBattleClaimedCommand command{{}, std::move(matchIds)};
  // Captures by reference: `command` and `claimId` live in this coroutine's frame, which lasts
  // until the awaited Claim is through. Each sending carries the same id, by which the backend
  // knows a repeated claim from a new one.
  const auto send = [&] {
    return _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::ClaimedReward, MethodType::Post, command,
                                                            {.id = claimId});
  };
  const std::string player = _app.id;
  // The notes are not moved, because the loop below may still need them.
  const auto result = co_await UnpaidClaims::Claim(notes, send);
  // A refusal says that another claim was paid only if this one had an id to compare; without one
  // the notes are left to what Claim has done with them.
  const bool isSomebodyElses = !claimId.empty() && result.error && result.error->code == refused;
  // The player may have changed during the request, and then the notes are no longer this player's
  // to take.
  if (isSomebodyElses && _app.id == player)
    for (const auto& [claim, id] : notes) UnpaidClaims::Take(claim);
  // Dropped after a failure as well: the claim may have arrived all the same, and the next reading
  // should show how the matches stand at the backend.
  CacheHelper::RemoveDataAsync(CacheHelper::CacheDefenseBattleLog);
  co_return result.Succeeded();
}

// ---- souls

Task<std::vector<DefenderCollectedHeroSoulViewModel>> BattleService::GetDefenderCollectedSould() {
  auto result = co_await _httpClient.GetDataAsync<std::vector<DefenderCollectedHeroSoulViewModel>>(
      QovHttpPathConst::GetDefenderCollectedSoul, {.showLoading = true});
  co_return std::move(result).Answer().value_or(std::vector<DefenderCollectedHeroSoulViewModel>());
}

Task<bool> BattleService::ClaimedDefenderCollectedSould(std::vector<std::string> ids, UnpaidClaims::Notes notes) {
  // Nothing to claim counts as done: no request is sent, and the notes are not touched.
  if (ids.empty()) co_return true;
  const ClaimDefenderCollectedSoulsCommand command{{}, std::move(ids)};
  const auto send = [&] {
    return _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostClaimedDefenderCollectedSoul,
                                                            MethodType::Post, command, {.showLoading = true});
  };
  co_return (co_await UnpaidClaims::Claim(std::move(notes), send)).Succeeded();
}

}  // namespace Qov
