#pragma once
#include "game/core/singleton.h"
#include "game/progression/daily_tables.h"

namespace Varnholt {

/// The calendar of rewards for signing in.
class DailyRewardManager : public Singleton<DailyRewardManager> {
public:
  void LoadDailyRewardConfigs(std::vector<DailyRewardDay> days) { dailyRewardData = std::move(days); }
  const std::vector<DailyRewardDay>& GetDailyRewardData() const { return dailyRewardData; }

  /// With the profile of the player who signed in: a calendar that was claimed to its end begins anew on another day.
  Task<> OnLoadProfileSuccess();
  void ResetProgressDailyReward();
  /// None before the calendar has its screen.
  static bool HasRewardCanClaim() { return false; }

private:
  std::vector<DailyRewardDay> dailyRewardData;
  FIELDS(DailyRewardManager)
};

}  // namespace Varnholt
