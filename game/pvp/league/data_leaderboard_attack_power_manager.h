#pragma once
#include "engine/routines/task.h"
#include "game/backend/services/leaderboard_service.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// The players with the strongest teams.
class DataLeaderboardAttackPowerManager : public Singleton<DataLeaderboardAttackPowerManager> {
public:
  /// From the backend, at most once a minute unless the player's own power has changed. None when it can't be had.
  Task<std::optional<Qov::LeaderboardResponse>> GetDataAsync();

  void OnEnable() override;
  void OnDisable() override;

private:
  void RefreshAtHome(const std::string& scene);
  void Forget();

  Lock mutex;
  FIELDS(DataLeaderboardAttackPowerManager)
};

}  // namespace Varnholt
