/// The league with its boards, and the battle pass.
#pragma once
#include "game/data/profile/league_records.h"

namespace Qov {

// One request names a single season and a list of its ranks; two requests are equal only when the
// ranks also stand in the same order.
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

// The rank is a field of the entry, so it need not be worked out from the entry's place in the
// list.
struct UserLeaderboardViewModel : UpperCaseRecord {
  int rank = 0;
  int64_t playerId = 0;
  int avatarId = 0;
  std::string nickName;
  int attackPower = 0;
  FIELDS(UserLeaderboardViewModel, rank, playerId, avatarId, nickName, attackPower)
};
struct LeaderboardResponse : UpperCaseRecord {
  std::vector<UserLeaderboardViewModel> topPlayerLeaderboard;
  FIELDS(LeaderboardResponse, topPlayerLeaderboard)
};

// Equal when the season is the same, as there is nothing else to compare.
struct ResetBattlePassCommand : UpperCaseRecord {
  int seasonId = 0;
  bool operator==(const ResetBattlePassCommand&) const = default;
  FIELDS(ResetBattlePassCommand, seasonId)
};

}  // namespace Qov
