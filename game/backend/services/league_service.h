#pragma once
#include "game/backend/services/base_service.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/profile/league_records.h"
#include "game/data/requests/season_requests.h"

namespace Qov {

/// The season of the league and the player's place in it.
class LeagueService : public BaseService {
public:
  using BaseService::BaseService;
  Task<std::optional<LeagueSeasonViewModel>> GetActiveLeague();
  Task<std::optional<PlayerLeagueResponse>> GetUserLeague();
  Task<bool> ClaimLeagueRewards(int leagueSeasonId, std::vector<GameLeagueRank> ranks, UnpaidClaims::Notes notes = {});
  Task<> AddLeaguePoint(int point);
};

}  // namespace Qov
