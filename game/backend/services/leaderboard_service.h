#pragma once
#include "game/backend/services/base_service.h"

namespace Qov {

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

/// The players with the strongest teams.
class LeaderboardService : public BaseService {
public:
  using BaseService::BaseService;
  /// Unless told otherwise, the player waits for it.
  Task<std::optional<LeaderboardResponse>> GetTopPlayer(bool showLoading = true);
};

}  // namespace Qov
