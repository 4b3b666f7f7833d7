#pragma once
#include "game/backend/services/base_service.h"
#include "game/data/requests/season_requests.h"

namespace Qov {

/// The players with the strongest teams.
class LeaderboardService : public BaseService {
public:
  using BaseService::BaseService;
  /// Unless told otherwise, the player waits for it.
  Task<std::optional<LeaderboardResponse>> GetTopPlayer(bool showLoading = true);
};

}  // namespace Qov
