/*
 * Fills the day views from the manager's table whenever the calendar is enabled or a new day
 * begins, and once more if the manager is set up only after that.
 */
#include "game/progression/sign_in/ui_daily_reward.h"

#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/tables/chapter_pay.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "game/progression/sign_in/item_ui_day_daily_reward.h"

namespace Varnholt {

void UIDailyReward::OnWake() {
  EventDispatcher::RegisterListener(EventID::NewDay, this, &UIDailyReward::InitListReward);
  EventDispatcher::RegisterListener(EventID::LoadNotify, this, &UIDailyReward::OnNews);
}

void UIDailyReward::OnEnable() {
  InitListReward();
  CoreAnalytic::SafeLogEvent(false, EventName::sign_in_popup_appear,
                             {{EventParam::is_claimable_rewards, DailyRewardManager::HasRewardCanClaim()}});
}

/// The calendar may begin anew as it is set up.
void UIDailyReward::OnNews() {
  // LoadNotify is also posted after a claim. The flag keeps such news from refilling the views, so
  // only the step from not set up to set up counts.
  if (!isSetUp && DailyRewardManager::IsSetUp()) InitListReward();
}

void UIDailyReward::InitListReward() {
  isSetUp = DailyRewardManager::IsSetUp();
  const std::vector<DailyRewardDay>& days = DailyRewardManager::Instance()->GetDailyRewardData();
  for (size_t i = 0; i < listDayDailyRewards.size(); ++i) {
    // With 7 views and 5 days the last two views are hidden; days beyond the number of views
    // aren't shown.
    listDayDailyRewards[i]->node->SetActive(i < days.size());
    if (i < days.size()) listDayDailyRewards[i]->SetData(days[i].day, ChapterPay::ForPlayer(days[i].listResources));
  }
}

}  // namespace Varnholt
