#pragma once
#include "game/core/singleton.h"
#include "game/core/time/player_day.h"
#include "game/progression/daily_tables.h"

namespace Varnholt {

struct VnUserProfile;

/// The calendar of rewards for signing in: one of its days a day, in their order, however long the player stays away.
/// Once nothing of it is left, it begins anew on the next day. Dates are days of the year, as `PlayerDay` tells them.
class DailyRewardManager : public Singleton<DailyRewardManager> {
public:
  static constexpr const char* claimName = "sign_in";  // by which the road of claims knows it

  void LoadDailyRewardConfigs(std::vector<DailyRewardDay> days) { dailyRewardData = std::move(days); }
  const std::vector<DailyRewardDay>& GetDailyRewardData() const { return dailyRewardData; }

  /// With the profile of the player who signed in.
  Task<> OnLoadProfileSuccess();
  /// That has happened. Until the game's clock has its time nothing can be claimed.
  static bool IsSetUp();
  void ResetProgressDailyReward();

  static bool HasClaimDailyReward(int day);
  static bool CanClaimDailyReward(int day, int date = PlayerDay::Today());
  /// False also on the days after the last one, until the calendar begins anew.
  bool IsAnyDayOpen() const;
  /// Marks what the caller pays. False, and nothing changes, when it wasn't that day's turn on that date.
  bool ClaimDailyReward(int day, int date);
  /// Nothing was claimed today.
  static bool HasRewardCanClaim();

  void OnStart() override;

private:
  void BeginAnewIfOver();

  std::vector<DailyRewardDay> dailyRewardData;
  std::weak_ptr<VnUserProfile> setUpFor;
  FIELDS(DailyRewardManager)
};

}  // namespace Varnholt
