#include "game/progression/sign_in/ui_daily_reward.h"

#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "game/progression/sign_in/item_ui_day_daily_reward.h"

namespace Varnholt {

void UIDailyReward::OnWake() {
  EventDispatcher::RegisterListener(EventID::NewDay, this, &UIDailyReward::InitListReward);
}

void UIDailyReward::OnEnable() {
  InitListReward();
  CoreAnalytic::SafeLogEvent(false, EventName::sign_in_popup_appear,
                             {{EventParam::is_claimable_rewards, DailyRewardManager::HasRewardCanClaim()}});
}

void UIDailyReward::InitListReward() {
  const std::vector<DailyRewardDay>& days = DailyRewardManager::Instance()->GetDailyRewardData();
  for (size_t i = 0; i < listDayDailyRewards.size(); ++i) {
    listDayDailyRewards[i]->node->SetActive(i < days.size());
    if (i < days.size()) listDayDailyRewards[i]->SetData(days[i].day, days[i].listResources);
  }
}

}  // namespace Varnholt
