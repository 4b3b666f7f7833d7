/*
 * Fills one line of the quest screen and carries its taps to the controller and the screen.
 * SetData keeps copies of the player's quest and of its table entry, and the other methods work
 * from these, so it has to come before them. ShowState asks the controller by id each time, so it
 * can also redraw the line alone after a claim.
 */
#include "game/progression/quests/item_ui_quest.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/data/money_format.h"
#include "game/progression/quests/ui_quest.h"

namespace Varnholt {

void ItemUIQuest::OnStart() {
  claimButton->clicked.Add(this, &ItemUIQuest::Claim);
  goButton->clicked.Add(this, &ItemUIQuest::Go);
}

void ItemUIQuest::SetData(const PlayerQuestItem& quest) {
  const QuestController& quests = *QuestController::Instance();
  dataQuest = quest;
  // The quest must have an entry in the tables, since what is found is copied straight away.
  questItem = *quests.GetQuestFromPlayerQuest(quest);
  const int target = quests.GetQuestRequestValue(quest);
  const std::string most = MoneyFormat::FormatMoney(target, "F1");
  txtScore->SetText(std::to_string(questItem.questScore));
  txtProgress->SetText(MoneyFormat::FormatMoney(quest.currentValue, "F1") + "/" + most);
  txtDescription->SetText(QuestController::GetDescriptionQuest(questItem.questType, most));
  // 3 of 4 fills the bar to 0.75; a target of 0 counts as reached and avoids dividing by zero.
  sliderProgress->SetValue(target > 0 ? float(quest.currentValue) / float(target) : 1);
  // A kind without a picture of its own keeps the one already set.
  if (const Ref<Sprite>* known = pictures.Find(questItem.questType)) picture->SetSprite(*known);
  ShowState();
}

void ItemUIQuest::ShowState() {
  const bool isClaimed = QuestController::CheckHasClaimDaiLyQuest(dataQuest.id);
  const bool isDone = QuestController::Instance()->CheckCanClaimDailyQuest(dataQuest.id);
  claimed->SetActive(isClaimed);
  vfxCanClaim->SetActive(isDone);
  claimButton->node->SetActive(isDone);
  // The way there is offered only while the quest is neither done nor claimed.
  goButton->node->SetActive(!isDone && !isClaimed);
  bg->SetLook(isDone ? bgCanClaim : bgNormal);
  txtDescription->SetColor(isDone ? canClaimColor : normalColor);
}

void ItemUIQuest::Claim() {
  const int ofDay = QuestController::TodayQuest()->todayQuestXp, ofWeek = QuestController::TodayQuest()->weeklyQuestXp;
  const Vec3 from = claimButton->node->Position();
  QuestController::Instance()->ClaimDailyQuest(dataQuest, [&] {
    ShowState();
    UIQuest::instance->ShowGain(from, questItem.questScore, ofDay, ofWeek);
  });
}

void ItemUIQuest::Go() { UIQuest::instance->LeaveFor(questItem.questType); }

}  // namespace Varnholt
