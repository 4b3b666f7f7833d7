#pragma once
#include "game/backend/services/base_service.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/profile/league_records.h"

namespace Qov {

struct ReceiveRankRewardsCommand : UpperCaseRecord {
  int leagueSeasonId = 0;
  std::vector<GameLeagueRank> ranks;
  bool operator==(const ReceiveRankRewardsCommand&) const = default;
  FIELDS(ReceiveRankRewardsCommand, leagueSeasonId, ranks)
};
struct AddLeaguePointToPlayerCommand : UpperCaseRecord {
  int leaguePoint = 0;
  bool operator==(const AddLeaguePointToPlayerCommand&) const = default;
  FIELDS(AddLeaguePointToPlayerCommand, leaguePoint)
};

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
