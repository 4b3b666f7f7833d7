/*
 * Places one milestone on the bar and shows whether it waits, can be claimed or is claimed. The
 * index decides the look: the start shows the player's total instead of a threshold and borrows
 * the claimed look, and both the start and the big box have a picture. Claiming is not done here;
 * a tap only opens a short preview of the reward.
 */
#include "game/progression/event/item_ui_quest7_day_carnival_point.h"

#include "engine/animation/animator.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/event/ui_quest7_day_carnival_manager.h"

namespace Varnholt {

constexpr int startOfBar = 0, bigBox = 5;
constexpr float untilItMoves = 0.1f, previewStays = 1;  // seconds

void ItemUiQuest7DayCarnivalPoint::OnStart() { btn->clicked.Add(this, &ItemUiQuest7DayCarnivalPoint::ShowReward); }

void ItemUiQuest7DayCarnivalPoint::SetData(const Quest7DayCarnivalPoint& questPoint, int pointIndex, float part) {
  index = pointIndex;
  node->SetActive(true);
  // Both anchors meet in one point: a part of 0.4 pins the milestone 40% along its parent, at half
  // height.
  AreaOf(*node).SetAnchors({{part, 0.5f}, {part, 0.5f}});
  const int points =
      index == startOfBar ? QuestCarnivalController::Quest7DayCarnival()->totalQuestXp : questPoint.questScoreRequest;
  txtQuestPoint->SetText(std::to_string(points));
  const bool isPicture = index == startOfBar || index == bigBox;
  blockPoint->node->SetActive(isPicture);
  normalQuestPoint->SetActive(!isPicture);
  ItemRewardShowUI::ShowList(parentListReward, itemRewardShowUI, questPoint.listReward);
  reward->SetActive(false);
  ShowState();
}

void ItemUiQuest7DayCarnivalPoint::ShowState() {
  const QuestCarnivalController& event = *QuestCarnivalController::Instance();
  // A show still waiting from an earlier call would otherwise start after the milestone was
  // claimed.
  CancelCalls("ShowCanClaim");
  if (index == startOfBar || event.CheckHasClaimDaiLyQuestCarnivalPoint(index)) {
    ShowDataClaimed();
    // ShowDataClaimed has just made it tappable, but the start has no reward to preview.
    return btn->SetInteractable(index != startOfBar);
  }
  const bool isClaimable = event.CheckCanClaimDailyQuestCarnivalPoint(index);
  glow->SetActive(isClaimable);
  btn->SetInteractable(!isClaimable);  // one button of the screen claims all
  if (!isClaimable) return canClaim->SetTrigger("off");
  iconPoint->SetSprite(iconPointCanClaim);
  After("ShowCanClaim", untilItMoves);
}

void ItemUiQuest7DayCarnivalPoint::ShowCanClaim() { canClaim->SetTrigger("show"); }

void ItemUiQuest7DayCarnivalPoint::ShowDataClaimed() {
  btn->SetInteractable(true);
  iconPoint->SetSprite(iconPointClaimed);
  if (index == bigBox) blockPoint->SetSprite(iconPointClaimed);
  glow->SetActive(false);
  canClaim->SetTrigger("off");
}

// ---- what it pays

void ItemUiQuest7DayCarnivalPoint::ShowReward() {
  UIQuest7DayCarnivalManager::Instance()->ShowInPlaceOfLast(reward);
  // A second tap after 0.6 seconds keeps the preview until 1.6, not 1.0.
  CancelCalls("HideReward");
  After("HideReward", previewStays);
}

void ItemUiQuest7DayCarnivalPoint::HideReward() { reward->SetActive(false); }

}  // namespace Varnholt
