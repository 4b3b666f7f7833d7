/*
 * Shows one day of the calendar and claims it on a tap. SetData fills the view, and LoadBg sets
 * what depends on the day being claimed or open. Claim leaves the payment to PayClaim, with
 * ClaimDailyReward as the step that records it, and refreshes all the day views once the shown
 * rewards are closed.
 */
#include "game/progression/sign_in/item_ui_day_daily_reward.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/economy/reward_claim.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/home/home_ui.h"
#include "game/progression/sign_in/daily_reward_manager.h"

namespace Varnholt {

void ItemUIDayDailyReward::OnStart() {
  Get<Button>()->clicked.Add(this, [this] { Claim(); });
}

void ItemUIDayDailyReward::SetData(int day, std::vector<GameResource> resources) {
  _day = day;
  listResources = std::move(resources);
  txtDay->SetText(Localized("DAY_NUMBER", {day}));
  ItemRewardShowUI::ShowList(contentListResource, itemRewardShowUI, listResources);
  LoadBg();
}

void ItemUIDayDailyReward::LoadBg() {
  const bool isOpen = DailyRewardManager::CanClaimDailyReward(_day);
  tagClaimed->SetActive(DailyRewardManager::HasClaimDailyReward(_day));
  vfxClaim->SetActive(isOpen);
  bg->SetLook(isOpen ? bgCanClaim : bgNormal);
  Get<Button>()->SetInteractable(isOpen);
  if (isOpen) txtDay->SetText(Localized("CLAIM") + " ");
}

Task<> ItemUIDayDailyReward::Claim() {
  // Switched off before the wait, so that a second tap can't start another claim. If nothing was
  // paid, LoadBg switches it on again when the day is still open.
  Get<Button>()->SetInteractable(false);
  // The take step holds copies of the day and of the date of the tap, so it needs nothing from
  // this view and a payment that runs past midnight still counts for the day it began on.
  const auto rewards = co_await PayClaim({
      .name = DailyRewardManager::claimName,
      .rewards = listResources,
      .location = "sign_in_popup",
      .event = "sign_in_day_" + std::to_string(_day),
      .take = [day = _day,
               date = PlayerDay::Today()] { return DailyRewardManager::Instance()->ClaimDailyReward(day, date); },
      .gain = "sign_in " + std::to_string(PlayerDay::Number()),
  });
  EventDispatcher::PostEvent(EventID::LoadNotify);
  // The view may have gone during the payment; the others have been notified by then.
  if (!IsAlive()) co_return;
  if (!rewards) co_return LoadBg();
  HomeUI::Instance()->ToggleTopBotContent(false);
  auto closed = [] {
    HomeUI::Instance()->ToggleTopBotContent(true);
    // After a claim over midnight the next one is open.
    for (ItemUIDayDailyReward* day : FindAll<ItemUIDayDailyReward>()) day->LoadBg();
  };
  ShowClaimed(*rewards, &AreaOf(*node), {HomeUI::Instance(), closed});
}

}  // namespace Varnholt
