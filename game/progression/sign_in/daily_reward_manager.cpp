#include "game/progression/sign_in/daily_reward_manager.h"

#include "game/backend/qov_app.h"
#include "game/core/time/world_time_api.h"

namespace Varnholt {

using Qov::QovApp;

Task<> DailyRewardManager::OnLoadProfileSuccess() {
  const std::shared_ptr<VnUserProfile> profile = QovApp::Instance().profile;
  co_await WorldTimeAPI::Loaded();
  if (!IsAlive() || QovApp::Instance().profile != profile) co_return;  // somebody else plays by now
  const PlayerDailyReward& daily = profile->dailyRewardProfile;
  const size_t days = dailyRewardData.size();
  if (size_t(daily.dayClaimDailyReward) == days && daily.listClaimedDailyRewards.size() == days &&
      daily.dateClaimDailyReward != WorldTimeAPI::GetCurrentDateTime().DayOfYear())
    ResetProgressDailyReward();
}

void DailyRewardManager::ResetProgressDailyReward() {
  PlayerDailyReward& daily = QovApp::Instance().profile->dailyRewardProfile;
  daily.dateClaimDailyReward = daily.dayClaimDailyReward = 0;
  daily.listClaimedDailyRewards.clear();
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Daily, true);
}

}  // namespace Varnholt
