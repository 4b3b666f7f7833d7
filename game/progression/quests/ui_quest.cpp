/*
 * Shows the daily quests with the day's and the week's milestones, and lets the player claim them.
 * Each opening, and each change of day while it is open, rebuilds the list, the markers, the bars
 * and the countdown from the player's profile. When a quest has been claimed, medals fly to the
 * first markers and the bars fill up after a delay; until then the bars are not set directly.
 * Claims are made by QuestController, which calls back for each milestone paid. A player must be
 * signed in while data is loaded.
 */
#include "game/progression/quests/ui_quest.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/progression/quests/item_ui_quest.h"
#include "game/progression/quests/item_ui_quest_point.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"

namespace Varnholt {

constexpr float scrollsAfter = 0.4f;  // seconds
constexpr float refillTime = 0.75f, refillDelay = 0.75f;
constexpr int mostMedals = 10;
constexpr float medalSize = 30, medalSpread = 250;

static const QuestController& Quests() { return *QuestController::Instance(); }

void UIQuest::OnStart() {
  btnClaim->clicked.Add(this, &UIQuest::OnClaimClicked);
  btnClaimWeekly->clicked.Add(this, &UIQuest::OnWeeklyClaimClicked);
  EventDispatcher::RegisterListener(EventID::NewDay, this, &UIQuest::OnRefreshDay);
  EventDispatcher::RegisterListener(EventID::LoadNotify, this, &UIQuest::OnNews);
}

// The listeners belong to the dispatcher, not to this screen, so each one added in OnStart must be
// removed here.
void UIQuest::OnDestroy() {
  EventDispatcher::RemoveListener(EventID::NewDay, this, &UIQuest::OnRefreshDay);
  EventDispatcher::RemoveListener(EventID::LoadNotify, this, &UIQuest::OnNews);
  FastSingleton::OnDestroy();
}

void UIQuest::OnEnable() {
  scrollRectQuest->SetEnabled(false);
  LoadDataQuest();
  // Without this, a screen closed and opened again within 0.4 seconds would be released by the
  // call left from the first opening, too early.
  CancelCalls("LetScroll");
  After("LetScroll", scrollsAfter);
  CoreAnalytic::SafeLogEvent(false, EventName::daily_quest_popup_appear,
                             {{EventParam::is_claimable_quest, Quests().HasQuestCanClaim()},
                              {EventParam::is_claimable_milestone, Quests().HasQuestMileStoneCanClaim()}});
}

void UIQuest::LetScroll() { scrollRectQuest->SetEnabled(true); }

void UIQuest::OnRefreshDay() {
  // A hidden screen needs no update, because OnEnable loads everything anyway.
  if (IsActive()) LoadDataQuest();
}

/// Right after the sign-in the quests may still be those of an earlier day.
void UIQuest::OnNews() {
  const PlayerDailyReward* today = QuestController::TodayQuest();
  // LoadNotify also comes after every quest claim. Comparing the days keeps the list from being
  // rebuilt, and jumping back to its top, each time.
  if (today && today->dayInit != shownDay) OnRefreshDay();
}

void UIQuest::LoadDataQuest() {
  shownDay = QuestController::TodayQuest()->dayInit;
  InitListQuest();
  LoadDataQuestPoint();
  // Stops the earlier countdown, so that only one writes the text.
  countdown.Stop();
  countdown = StartRoutine(LoadTime());
}

Routine UIQuest::LoadTime() {
  // The wait stands in the loop's last part, so the text is there at once and not after a second.
  for (;; co_await RealSeconds(1)) {
    const TimeSpan left = PlayerDay::Tomorrow() - WorldTimeAPI::GetCurrentUtcDateTime();
    txtTime->SetText(Localized("QUESTS_REFRESH_IN", {int(left.TotalHours()), left.Minutes(), left.Seconds()}));
  }
}

// ---- the list

/// What can be claimed comes first, and what has been claimed last.
static auto PlaceOf(const PlayerQuestItem& quest) {
  const int target = Quests().GetQuestRequestValue(quest);
  // False sorts before true: claimable quests give (false, false), unfinished ones (true, false)
  // and claimed ones (true, true). The test for 0 prevents a division by zero when a quest has no
  // target.
  return std::tuple(!Quests().CanClaim(quest), quest.hasClaim, target == 0 ? 0 : quest.currentValue / target);
}

void UIQuest::InitListQuest() {
  std::vector<PlayerQuestItem>& quests = QuestController::TodayQuest()->listPlayerQuestItem;
  // Sorts the list in the profile itself, not a copy. Pointers to its quests then mean others, so
  // quests must be found again by id. Equal ones keep their order.
  std::ranges::stable_sort(quests, {}, PlaceOf);
  for (Node* old : parentListQuest->Children()) Destroy(old);
  // Quests whose row is no longer in the table stay in the profile but get no card.
  for (const PlayerQuestItem& quest : quests)
    if (Quests().GetQuestFromPlayerQuest(quest)) Copy(itemUIQuest, parentListQuest.Get())->SetData(quest);
  Rectangle& list = AreaOf(*parentListQuest);
  list.SetAnchoredPosition({list.AnchoredPosition().x, 0});
}

// ---- the milestones

/// The points that the last one asks for.
static int EndOf(const std::vector<QuestPoint>& track, const UIQuest::Markers& markers) {
  // Milestones without a marker don't count. With five milestones and four markers, the fourth one
  // marks the end of the bar.
  const size_t shown = std::min(track.size(), markers.size());
  return shown == 0 ? 0 : track[shown - 1].questScoreRequest;
}

// Points beyond the end fill the bar and no more: 120 of 100 gives 1. Without milestones the end
// is 0 and so is the part.
static float PartOf(int points, int end) { return end > 0 ? std::clamp(float(points) / float(end), 0.0f, 1.0f) : 0; }

void UIQuest::ShowTrack(const std::vector<QuestPoint>& track, const Markers& markers) const {
  for (size_t i = 0; i < markers.size(); ++i) {
    if (i >= track.size()) {
      markers[i]->node->SetActive(false);
      continue;
    }
    // Markers stand where the bar will be when they are reached. Milestones at 20, 50 and 100
    // stand at 0.2, 0.5 and 1 of its length.
    const float part = PartOf(track[i].questScoreRequest, EndOf(track, markers));
    AreaOf(*markers[i]->node).SetAnchors({{part, 0.5f}, {part, 0.5f}});
    markers[i]->SetData(track[i], int(i));
  }
}

void UIQuest::LoadDataQuestPoint() {
  ShowTrack(Quests().ListQuestPoint(), listQuestPointDaily);
  ShowTrack(Quests().ListQuestPointWeekly(), listQuestPointWeekly);
  ShowClaimButtons();
  // Setting the bars now would make them jump to their end and spoil the refill. The first tween
  // speaks for both, as ShowBars starts them together.
  const bool isGrowing = IsCallPending("RefillSlider") || refills[0].IsRunning();
  if (!isGrowing) ShowBars(0);
}

void UIQuest::ShowBars(float seconds) {
  const PlayerDailyReward& today = *QuestController::TodayQuest();
  const std::pair<Ref<Bar>, float> bars[] = {
      {sliderQuestPoint, PartOf(today.todayQuestXp, EndOf(Quests().ListQuestPoint(), listQuestPointDaily))},
      {sliderQuestPointWeekly,
       PartOf(today.weeklyQuestXp, EndOf(Quests().ListQuestPointWeekly(), listQuestPointWeekly))}};
  for (int i = 0; i < 2; ++i) {
    // An earlier tween would go on writing its own value over the new one.
    refills[i].Stop();
    const auto& [bar, part] = bars[i];
    if (seconds == 0)
      bar->SetValue(part);
    else
      refills[i] = Tween::Slide(bar, part, seconds).With(Ease::OutCubic);
  }
}

void UIQuest::RefillSlider() { ShowBars(refillTime); }

void UIQuest::RefillSliderQuestPoint(float time) {
  // Quests claimed in quick succession share one refill, which starts after the last of them.
  CancelCalls("RefillSlider");
  After("RefillSlider", time);
}

// The score decides the number of medals, up to ten: a score of 4 sends 4, and 25 sends 10.
void UIQuest::ShowGain(Vec3 from, int score, int pointsOfDay, int pointsOfWeek) {
  auto fly = [&](const Markers& markers, int points, Callback<> landed) {
    if (markers.empty() || !CurrencyEffectManager::Exists()) return landed();
    const Ref<Label>& counter = markers.front()->Points();
    CurrencyEffectManager::Instance()->AddCurrencyEffCoinTextMesh(from, markers.front()->node->Position(), points,
                                                                  score, std::min(score, mostMedals), iconMedal,
                                                                  medalSize, medalSpread, counter, std::move(landed));
  };
  fly(listQuestPointWeekly, pointsOfWeek, nullptr);
  // Must be scheduled before the day's medals start. Without an effect manager they land at once,
  // and LoadDataQuestPoint would find no refill pending and set the bars directly.
  RefillSliderQuestPoint(refillDelay);
  fly(listQuestPointDaily, pointsOfDay, {this, &UIQuest::LoadDataQuestPoint});
}

// ---- claims

void UIQuest::ShowClaimButtons() {
  auto show = [this](const Ref<Button>& button, const Ref<Node>& light, bool waits) {
    light->SetActive(waits);
    button->Get<Panel>()->SetLook(waits ? claimLook : restLook);
  };
  show(btnClaim, canClaim, Quests().HasPointsToClaim());
  show(btnClaimWeekly, canClaimWeekly, Quests().HasWeeklyPointsToClaim());
}

void UIQuest::OnClaimClicked() {
  Claim(QuestController::Instance()->ClaimDailyQuestPoints(
      {this, &UIQuest::ShowDataClaimed}, [this](int index) { return GetItemUIQuestPointRect(index); }));
}

void UIQuest::OnWeeklyClaimClicked() {
  Claim(QuestController::Instance()->ClaimDailyQuestPointsWeekly(
      {this, &UIQuest::ShowDataClaimedWeekly}, [this](int index) { return GetItemUIQuestPointWeeklyRect(index); }));
}

/// The button calls no more from the tap on, unless it fails.
Task<> UIQuest::Claim(Task<> claim) {
  // While a payment runs, CanClaim refuses the whole track, so this takes the light off the
  // button. The second call brings it back if the claim failed or something is left.
  ShowClaimButtons();
  co_await claim;
  // The screen may have been destroyed during the wait.
  if (IsAlive()) ShowClaimButtons();
}

// Every milestone that can be claimed needs a marker in the scene, because at() throws on an index
// beyond them.
void UIQuest::ShowDataClaimed(int index) { listQuestPointDaily.at(index)->ShowDataClaimed(); }
void UIQuest::ShowDataClaimedWeekly(int index) { listQuestPointWeekly.at(index)->ShowDataClaimed(); }

Ref<Rectangle> UIQuest::GetItemUIQuestPointRect(int index) const {
  return &AreaOf(*listQuestPointDaily.at(index)->node);
}
Ref<Rectangle> UIQuest::GetItemUIQuestPointWeeklyRect(int index) const {
  return &AreaOf(*listQuestPointWeekly.at(index)->node);
}

void UIQuest::ShowReward(const Ref<Node>& reward) {
  // Only one reward is open at a time. The comparison keeps one that is tapped again from being
  // switched off and on.
  if (currentReward && currentReward != reward) currentReward->SetActive(false);
  currentReward = reward;
  reward->SetActive(true);
}

// ---- to the place where a quest is worked on

Task<> UIQuest::LeaveFor(QuestType questType) {
  // The first call sets the flag and goes on; a second tap while the tab is closing ends here.
  if (std::exchange(isLeaving, true)) co_return;
  if (TabQuestAndDailyReward::Exists()) co_await TabQuestAndDailyReward::Instance()->Close();
  // Uses only the copied type and a static method, so it doesn't matter whether closing the tab
  // has destroyed this screen.
  QuestController::QuestGo(questType);
}

}  // namespace Varnholt
