/*
 * Draws one quest of the event and lets the player claim it or go to where it is done. SetData
 * joins the player's record with its entry in the catalogue and fills what stays the same;
 * ShowState redraws the rest and also runs on LoadNotify. A claim goes to the controller with
 * ShowPoints as its callback, which sends the points flying to the bar and passes the screen's
 * OnQuestClaim along as the next callback.
 */
#include "game/progression/event/item_ui_quest7_day_carnival.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/money_format.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/progression/event/item_ui_quest7_day_carnival_point.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/event/ui_quest7_day_carnival_manager.h"

namespace Varnholt {

// A score of 25 flies as 10 icons, one of 4 as 4.
constexpr int mostPointIcons = 10;
constexpr float pointIconSize = 30, pointSpread = 250;

void ItemUIQuest7DayCarnival::OnStart() {
  claimButton->clicked.Add(this, &ItemUIQuest7DayCarnival::Claim);
  goButton->clicked.Add(this, &ItemUIQuest7DayCarnival::Go);
  EventDispatcher::RegisterListener(EventID::LoadNotify, this, &ItemUIQuest7DayCarnival::ShowState);
}

void ItemUIQuest7DayCarnival::SetData(const PlayerQuestCarnivalItem& data) {
  // The claim needs the player's record and the redraws need the catalogue's entry, so both are
  // kept as copies.
  dataQuest = data;
  questItem = *QuestCarnivalController::Instance()->questDataDefault->Find(data.questCarnivalId);
  const std::string target = MoneyFormat::FormatMoney(questItem.valueGet, "F1");
  txtDescription->SetText(QuestCarnivalController::GetDescriptionQuest(questItem.carnivalQuestType, target));
  ItemRewardShowUI::ShowList(parentListReward, itemRewardShowUI, questItem.resources);
  ShowState();
}

void ItemUIQuest7DayCarnival::ShowState() {
  const int done = QuestCarnivalController::GetCurrentValue(questItem.carnivalQuestType);
  txtProgress->SetText(MoneyFormat::FormatMoney(done, "F1") + "/" + MoneyFormat::FormatMoney(questItem.valueGet, "F1"));
  // 3 of 4 gives 0.75. A target of 0 is divided as 1, which keeps the division valid.
  progress->SetValue(float(done) / float(std::max(1, questItem.valueGet)));

  const bool isClaimed = QuestCarnivalController::CheckHasClaimDaiLyQuestCarnival(questItem.id);
  const bool isClaimable = QuestCarnivalController::Instance()->CheckCanClaimDailyQuestCarnival(questItem.id);
  claimed->SetActive(isClaimed);
  claimButton->node->SetActive(isClaimable);
  // Go is left for the quest that has not been claimed and can't be yet.
  goButton->node->SetActive(!isClaimed && !isClaimable);
  bg->SetLook(isClaimable ? bgCanClaim : bgNormal);
  txtDescription->SetColor(isClaimable ? canClaimColor : normalColor);
}

void ItemUIQuest7DayCarnival::Go() {
  UIQuest7DayCarnivalManager::Instance()->Close();
  QuestCarnivalController::QuestGo(questItem.carnivalQuestType);
}

// ---- claiming

void ItemUIQuest7DayCarnival::Claim() {
  QuestCarnivalController::Instance()->ClaimDailyQuestCarnival(dataQuest, {this, &ItemUIQuest7DayCarnival::ShowPoints},
                                                               &AreaOf(*parentListReward));
}

/// They fly to the start of the bar, which counts them.
void ItemUIQuest7DayCarnival::ShowPoints() {
  UIQuest7DayCarnivalManager& screen = *UIQuest7DayCarnivalManager::Instance();
  const auto& counter = screen.Start();
  // The total already holds this quest's score, so it is taken off again to count up from the old
  // value: 120 with a score of 20 starts at 100.
  const int before = QuestCarnivalController::Quest7DayCarnival()->totalQuestXp - questItem.score;
  CurrencyEffectManager::Instance()->AddCurrencyEffCoinTextMesh(
      claimButton->node->Position(), counter->node->Position(), before, questItem.score,
      std::min(questItem.score, mostPointIcons), screen.iconQuestCarnivalPoint, pointIconSize, pointSpread,
      counter->Text(), {&screen, &UIQuest7DayCarnivalManager::OnQuestClaim});
}

}  // namespace Varnholt
