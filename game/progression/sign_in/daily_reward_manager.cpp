/*
 * Keeps a player's progress through the calendar: the last claimed day, its date and the list of
 * claimed days, all stored in the profile and not here. Nothing can be claimed until
 * OnLoadProfileSuccess has tied the manager to the current profile; another profile ends that by
 * itself, since IsSetUp compares the two. ClaimDailyReward records a claim and saves it, while the
 * caller pays the reward.
 */
#include "game/progression/sign_in/daily_reward_manager.h"

#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/reward_claim.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

static PlayerDailyReward& Progress() { return QovApp::Instance().profile->dailyRewardProfile; }
// With dayClaimDailyReward at 2 day 3 passes, and after a reset to 0 it is day 1.
static bool IsNext(int day) {
  return day - 1 == Progress().dayClaimDailyReward && !DailyRewardManager::HasClaimDailyReward(day);
}

void DailyRewardManager::OnStart() {
  EventDispatcher::RegisterListener(EventID::NewDay, this, &DailyRewardManager::BeginAnewIfOver);
}

Task<> DailyRewardManager::OnLoadProfileSuccess() {
  const std::shared_ptr<VnUserProfile> profile = QovApp::Instance().profile;
  co_await WorldTimeAPI::Loaded();
  if (!IsAlive() || QovApp::Instance().profile != profile) co_return;  // somebody else plays by now
  // Must be set before BeginAnewIfOver, which does nothing while IsSetUp is false. The weak
  // pointer keeps no old profile alive.
  setUpFor = profile;
  BeginAnewIfOver();
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

void DailyRewardManager::BeginAnewIfOver() {
  // With 7 days in the table and day 7 claimed, no day 8 is found. The date check below leaves the
  // finished calendar standing until the next day, and an empty table, for which none_of is true,
  // must not wipe the progress.
  const bool isOver = std::ranges::none_of(dailyRewardData, IsNext, &DailyRewardDay::day);
  if (IsSetUp() && isOver && !dailyRewardData.empty() && Progress().dateClaimDailyReward != PlayerDay::Today())
    ResetProgressDailyReward();
}

bool DailyRewardManager::IsSetUp() {
  return Exists() && QovApp::Instance().profile && Instance()->setUpFor.lock() == QovApp::Instance().profile;
}

void DailyRewardManager::ResetProgressDailyReward() {
  Progress().dateClaimDailyReward = Progress().dayClaimDailyReward = 0;
  Progress().listClaimedDailyRewards.clear();
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Daily, true);
}

bool DailyRewardManager::HasClaimDailyReward(int day) {
  return std::ranges::count(Progress().listClaimedDailyRewards, day) > 0;
}

bool DailyRewardManager::CanClaimDailyReward(int day, int date) {
  return IsSetUp() && date != Progress().dateClaimDailyReward && IsNext(day);
}

bool DailyRewardManager::IsAnyDayOpen() const {
  return std::ranges::any_of(dailyRewardData, [](const DailyRewardDay& one) { return CanClaimDailyReward(one.day); });
}

bool DailyRewardManager::ClaimDailyReward(int day, int date) {
  if (!CanClaimDailyReward(day, date)) return false;
  Progress().dayClaimDailyReward = day;
  Progress().listClaimedDailyRewards.push_back(day);
  // The date that the caller passed, which may be yesterday's: a claim begun on day 41 of the year
  // and finished on day 42 leaves day 42 free for the next reward.
  Progress().dateClaimDailyReward = date;
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Daily, true);
  CoreAnalytic::SafeLogEvent(false, EventName::sign_in_rewards_claim, {{EventParam::sign_in_day, day}});
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  EventDispatcher::PostEvent(EventID::Login, this);
  BeginAnewIfOver();  // taken at midnight, it was yesterday's last one
  // Comes after BeginAnewIfOver, so that a reset goes out with the same sync.
  QovApp::Instance().SyncChangedData();
  return true;
}

bool DailyRewardManager::HasRewardCanClaim() {
  return IsSetUp() && Progress().dateClaimDailyReward != PlayerDay::Today() && !IsBeingClaimed(claimName);
}

}  // namespace Varnholt
