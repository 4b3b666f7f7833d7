/*
 * Draws one milestone of the quest bar, and on a tap shows for a moment what it pays. Day and week
 * differ only in three questions, the current points, whether a milestone is claimed and whether
 * it can be; the weekly type answers them from the week's data.
 */
#include "game/progression/quests/item_ui_quest_point.h"

#include "engine/animation/clip_player.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/data/tables/chapter_pay.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/progression/quests/quest_controller.h"
#include "game/progression/quests/ui_quest.h"

namespace Varnholt {

constexpr float rewardStays = 1;  // seconds

int ItemUiQuestPoint::CurrentPoints() const { return QuestController::TodayQuest()->todayQuestXp; }
bool ItemUiQuestPoint::HasClaimed(int index) const {
  return QuestController::Instance()->CheckHasClaimDaiLyQuestPoint(index);
}
bool ItemUiQuestPoint::CanClaim(int index) const {
  return QuestController::Instance()->CheckCanClaimDailyQuestPoint(index);
}

int ItemUiQuestPointWeekly::CurrentPoints() const { return QuestController::TodayQuest()->weeklyQuestXp; }
bool ItemUiQuestPointWeekly::HasClaimed(int index) const {
  return QuestController::Instance()->CheckHasClaimDaiLyQuestPointWeekly(index);
}
bool ItemUiQuestPointWeekly::CanClaim(int index) const {
  return QuestController::Instance()->CheckCanClaimDailyQuestPointWeekly(index);
}

void ItemUiQuestPoint::OnStart() { Get<Button>()->clicked.Add(this, &ItemUiQuestPoint::ShowReward); }

void ItemUiQuestPoint::SetData(const QuestPoint& milestone, int index) {
  // The first place is no milestone to claim: it shows the player's current points and takes the
  // claimed look.
  const bool isCounter = index == 0;
  node->SetActive(true);
  blockPoint->SetActive(isCounter);
  normalQuestPoint->SetActive(!isCounter);
  txtQuestPoint->SetText(std::to_string(isCounter ? CurrentPoints() : milestone.questScoreRequest));
  LoadReward(milestone);
  if (isCounter || HasClaimed(index)) {
    ShowDataClaimed();
  } else {
    iconPoint->SetSprite(iconPointCanClaim);
    canClaim->Play(CanClaim(index) ? "show" : "off");
  }
  // Must come after ShowDataClaimed, which lets taps in, for the counter too. A claimable
  // milestone doesn't take the tap for its reward; an unreached or claimed one does.
  Get<Button>()->SetInteractable(!isCounter && !CanClaim(index));
}

// Also works alone after a claim, when SetData isn't run again, so it has to open the button
// itself.
void ItemUiQuestPoint::ShowDataClaimed() {
  Get<Button>()->SetInteractable(true);
  iconPoint->SetSprite(iconPointClaimed);
  canClaim->Play("off");
}

// ---- what is in it

void ItemUiQuestPoint::LoadReward(const QuestPoint& milestone) {
  ItemRewardShowUI::ShowList(parentListReward, itemRewardShowUI, ChapterPay::ForPlayer(milestone.listReward));
  reward->SetActive(false);
}

void ItemUiQuestPoint::ShowReward() {
  // Without rewards there is nothing to show.
  if (parentListReward->Children().empty()) return;
  UIQuest::instance->ShowReward(reward);
  // Drops the hiding that an earlier tap planned. Without this, a second tap after 0.6 seconds
  // would see the reward vanish 0.4 seconds later instead of after a full one. Both calls must use
  // the same name.
  CancelCalls("HideReward");
  After("HideReward", rewardStays);
}

void ItemUiQuestPoint::HideReward() { PopIn::Hide(*reward); }

}  // namespace Varnholt
