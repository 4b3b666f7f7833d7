/*
 * Reads the active season and the player's standing from the backend, claims rank rewards and
 * reports points. Each method is one request; only the claim goes through UnpaidClaims, with the
 * notes the caller gives.
 */
#include "game/backend/services/league_service.h"

#include "game/backend/http/qov_http_path_const.h"

namespace Qov {

Task<std::optional<LeagueSeasonViewModel>> LeagueService::GetActiveLeague() {
  auto result = co_await _httpClient.GetDataAsync<LeagueSeasonViewModel>(QovHttpPathConst::GetActiveLeague);
  co_return std::move(result).Answer();
}

Task<std::optional<PlayerLeagueResponse>> LeagueService::GetUserLeague() {
  auto result = co_await _httpClient.GetDataAsync<PlayerLeagueResponse>(QovHttpPathConst::GetUserLeague);
  co_return std::move(result).Answer();
}

Task<bool> LeagueService::ClaimLeagueRewards(int leagueSeasonId, std::vector<GameLeagueRank> ranks,
                                             UnpaidClaims::Notes notes) {
  // Lives in the coroutine until the claim is over, which it must, as `send` refers to it.
  const ReceiveRankRewardsCommand command{{}, leagueSeasonId, std::move(ranks)};
  const auto send = [&] {
    return _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::ClaimUserLeague, MethodType::Post,
                                                            command);
  };
  co_return (co_await UnpaidClaims::Claim(std::move(notes), send)).Succeeded();
}

Task<> LeagueService::AddLeaguePoint(int point) {
  // The result is dropped, so the caller learns only that the request has ended, not whether the
  // points were taken.
  co_await _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::AddLeaguePoint, MethodType::Post,
                                                            AddLeaguePointToPlayerCommand{{}, point});
}

}  // namespace Qov
