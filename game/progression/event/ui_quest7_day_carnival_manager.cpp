/*
 * Draws the event's screen from the tables and the player's progress, and leaves claiming to the
 * controller. Opening it builds the day buttons and the point bar, then clicks the default tab.
 * SwitchTab and ShowDay both end in ReloadData, which builds the list anew from the two things
 * they share, the current day and the current tab. A tap on the claim button goes to the
 * controller, which calls back for each milestone paid. OnEnable reads the player's progress at
 * once, so it must exist before the screen opens.
 */
#include "game/progression/event/ui_quest7_day_carnival_manager.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/pop_in.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"
#include "game/progression/event/btn_select_day_carnival.h"
#include "game/progression/event/button_tap_quest_carnival.h"
#include "game/progression/event/item_ui_carnival_welfare.h"
#include "game/progression/event/item_ui_quest7_day_carnival.h"
#include "game/progression/event/item_ui_quest7_day_carnival_point.h"
#include "game/progression/event/quest_carnival_controller.h"

namespace Varnholt {

static QuestCarnivalController& Event7Day() { return *QuestCarnivalController::Instance(); }

// ---- coming and going

void UIQuest7DayCarnivalManager::OnStart() {
  btnClose->clicked.Add(this, &UIQuest7DayCarnivalManager::Close);
  btnClaim->clicked.Add(this, &UIQuest7DayCarnivalManager::OnClaimClicked);
  // OnQuestClaim posts this same event, so the claim button follows claims made elsewhere as well
  // as those on this screen.
  EventDispatcher::RegisterListener(EventID::LoadNotify, this, &UIQuest7DayCarnivalManager::ShowWhetherClaimable);
}

void UIQuest7DayCarnivalManager::OnEnable() {
  if (HomeUI::Exists()) HomeUI::Instance()->HideContent();
  LoadingFX::ToggleIfThere(false);
  ShowDataDefault();
  CoreAnalytic::SafeLogEvent(false, EventName::days_quest_popup_appear);
  const int day = QuestCarnivalController::Quest7DayCarnival()->countingDay;
  // Goes through the enum's own table of names, so a new kind of quest is reported without a
  // change here.
  for (const auto& [name, type] : TypeOf<DayCarnivalQuestType>().names)
    PosEventQuestStatus(day, DayCarnivalQuestType(type),
                        QuestCarnivalController::GetCurrentValue(DayCarnivalQuestType(type)));
}

void UIQuest7DayCarnivalManager::PosEventQuestStatus(int day, DayCarnivalQuestType type, int value) {
  CoreAnalytic::SafeLogEvent(false, EventName::days7_quest_status,
                             {{EventParam::day_log, std::to_string(day)},
                              {EventParam::quest_type, EnumToText(TypeOf<DayCarnivalQuestType>(), int64_t(type))},
                              {EventParam::current_value, value}});
}

void UIQuest7DayCarnivalManager::Close() {
  // A second tap while the screen is leaving ends here; otherwise it would be hidden and unloaded
  // twice.
  if (std::exchange(isLeaving, true)) return;
  // Not awaited, so the home screen comes back without waiting for the unloading.
  Leave();
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromBattlePass();
}

Task<> UIQuest7DayCarnivalManager::Leave() {
  // Shut before the hiding starts, so that nothing on the screen can be tapped on its way out.
  content->Get<AlphaGroup>()->interactable = false;
  PopIn::Hide(*content);
  return AddressableSceneManager::UnloadAfter(content);
}

// ---- days and tabs

void UIQuest7DayCarnivalManager::ShowDataDefault() {
  InitListBtnSelectDay();
  LoadDataQuestPoint();
  const int lastDay = std::max(0, int(listBtnSelectDay.size()) - 1);
  // The event's day may run past the last button: with 7 buttons, a countingDay of 9 gives 6.
  // Without buttons, lastDay is held at 0, as clamp needs a range that isn't turned round. This
  // must be set before a tab is chosen, since SwitchTab shows currentDay.
  currentDay = std::clamp(QuestCarnivalController::Quest7DayCarnival()->countingDay, 0, lastDay);
  btnDefault->BtnClick();
}

void UIQuest7DayCarnivalManager::InitListBtnSelectDay() {
  for (Node* old : parentListContentListBtn->Children()) Destroy(old);
  listBtnSelectDay.clear();
  for (const ListQuestInDayCarnival& day : Event7Day().questDataDefault->listQuestCarnival) {
    listBtnSelectDay.push_back(Copy(btnSelectDay, parentListContentListBtn.Get()));
    listBtnSelectDay.back()->SetData(day.day);
  }
}

void UIQuest7DayCarnivalManager::SwitchTab(TabQuestCarnivalType type, const Ref<ButtonTapQuestCarnival>& button) {
  // There is no earlier tab on the first choice.
  if (currentButton) currentButton->UnSelect();
  currentButton = button;
  button->Select();
  tabQuestCarnivalType = type;
  ShowDay(currentDay);
}

void UIQuest7DayCarnivalManager::ShowDay(int day) {
  for (const auto& button : listBtnSelectDay) button->UnSelect();
  // The same number is the button's place here and the day looked up in the tables by ReloadData,
  // so the tables must count days from 0 and in order. A number without a button selects none, but
  // its list is still loaded.
  if (day >= 0 && day < std::ssize(listBtnSelectDay)) listBtnSelectDay[day]->Select();
  currentDay = day;
  ReloadData();
}

void UIQuest7DayCarnivalManager::ReloadData() {
  // Quests and packs share this parent, so the old lines go first, whichever tab they came from.
  for (Node* old : parentListContent->Children()) Destroy(old);
  tabQuestCarnivalType == TabQuestCarnivalType::Welfare ? InitListWelfare() : InitListQuest(currentDay);
  if (auto* list = parentListContent->GetInParents<ScrollView>()) list->SetNormalizedPosition({0, 1});
}

/// What can be claimed stands first, what has been claimed last.
void UIQuest7DayCarnivalManager::InitListQuest(int day) {
  const QuestCarnivalController& event = Event7Day();
  // A copy, so that filtering and sorting leave the player's saved list as it is.
  std::vector<PlayerQuestCarnivalItem> quests = QuestCarnivalController::Quest7DayCarnival()->listPlayerQuestItem;
  std::erase_if(quests, [&](const PlayerQuestCarnivalItem& own) {
    const QuestDayCarnivalItem* quest = event.questDataDefault->Find(own.questCarnivalId);
    return !quest || quest->day != day;
  });
  std::ranges::stable_sort(quests, {}, [&](const PlayerQuestCarnivalItem& own) {
    // Pairs compare from the left, with false before true: claimable is (false, false), unfinished
    // (false, true), claimed (true, true). A quest that is being paid counts as claimed and moves
    // to the end. Within a group the player's order stays.
    return std::pair(event.CheckHasClaimDaiLyQuestCarnival(own.questCarnivalId),
                     !event.CheckCanClaimDailyQuestCarnival(own.questCarnivalId));
  });
  for (const PlayerQuestCarnivalItem& quest : quests)
    Copy(itemUIQuest7DayCarnival, parentListContent.Get())->SetData(quest);
}

void UIQuest7DayCarnivalManager::InitListWelfare() {
  const std::vector<ListPackInDayCarnival>& days = Event7Day().packDataDefault->listPackCarnival;
  const auto today = std::ranges::find(days, currentDay, &ListPackInDayCarnival::day);
  // A day without packs leaves the list empty.
  if (today == days.end()) return;
  std::vector<PackInDayCarnivalData> packs = today->listPack;
  // Packs that can still be bought move to the front, each group in table order. This works on a
  // copy, so the tables keep theirs.
  std::ranges::stable_partition(
      packs, [](const PackInDayCarnivalData& pack) { return Event7Day().CheckCanBuyPackCarnival(pack.id); });
  for (const PackInDayCarnivalData& pack : packs) Copy(itemUICarnivalWelfare, parentListContent.Get())->SetData(pack);
}

// ---- the way to the big box

void UIQuest7DayCarnivalManager::LoadDataQuestPoint() {
  const std::vector<Quest7DayCarnivalPoint>& points = Event7Day().dataQuestPointDefault->listQuestPoint;
  // The last milestone is the full bar, so the table must be in rising order. An empty table or a
  // last score of 0 gives 1, which keeps the divisions below from dividing by zero.
  const float all = points.empty() ? 1 : float(std::max(1, points.back().questScoreRequest));
  sliderQuestPoint->SetValue(float(QuestCarnivalController::Quest7DayCarnival()->totalQuestXp) / all);
  // Only as many as both the tables and the screen have. With a last score of 300, a milestone at
  // 60 stands at 0.2 of the bar.
  for (int i = 0; i < int(std::min(points.size(), listQuestPoint.size())); ++i)
    listQuestPoint[i]->SetData(points[i], i, float(points[i].questScoreRequest) / all);
  ShowWhetherClaimable();
}

void UIQuest7DayCarnivalManager::OnQuestClaim() {
  LoadDataQuestPoint();
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

void UIQuest7DayCarnivalManager::ShowWhetherClaimable() {
  const bool isClaimable = Event7Day().HasQuesCarnivalPointCanClaim();
  claimCall->SetActive(isClaimable);
  btnClaim->Get<Panel>()->SetGrey(!isClaimable);
}

void UIQuest7DayCarnivalManager::OnClaimClicked() {
  // Runs once for each milestone paid, after the player has seen the rewards. The index is the
  // place in the tables, so the screen needs an item for each milestone there; at throws when one
  // is lacking.
  auto show = [this](int index) {
    listQuestPoint.at(index)->ShowDataClaimed();
    SoundManager::instance->PlayChestOpen();
  };
  auto placeOf = [this](int index) { return Ref<Rectangle>(&AreaOf(*listQuestPoint.at(index)->node)); };
  // With nothing reached, the controller returns without calling either of them.
  Event7Day().ClaimDailyQuestCarnivalPoints({this, show}, placeOf);
}

void UIQuest7DayCarnivalManager::ShowInPlaceOfLast(const Ref<Node>& reward) {
  // Showing the same reward again must not switch it off first, hence the comparison.
  if (currentReward && currentReward != reward) currentReward->SetActive(false);
  currentReward = reward;
  reward->SetActive(true);
}

}  // namespace Varnholt
