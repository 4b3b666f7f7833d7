/*
 * Asks the backend for the leaderboard in a single request and hands its answer on as an optional,
 * keeping nothing in between.
 */
#include "game/backend/services/leaderboard_service.h"

#include "game/backend/http/qov_http_path_const.h"

namespace Qov {

Task<std::optional<LeaderboardResponse>> LeaderboardService::GetTopPlayer(bool showLoading) {
  auto result = co_await _httpClient.GetDataAsync<LeaderboardResponse>(
      QovHttpPathConst::GetLeaderboardAttackPowerLeague, {.showLoading = showLoading});
  co_return std::move(result).Answer();
}

}  // namespace Qov
