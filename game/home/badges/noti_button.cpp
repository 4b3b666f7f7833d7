/*
 * Keeps a dot in step with the answer to one question, chosen by the button's kind. Events,
 * enabling and coming back to the game just set isOld, and OnLate then looks once, so ten changes
 * in a frame cost one look. Each look also renews dueAt, which brings the next one when no event
 * does. Answers known at once are shown directly; the others go through Ask.
 */
#include "game/home/badges/noti_button.h"

#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/progression/quests/quest_controller.h"
#include "game/progression/sign_in/daily_reward_manager.h"

namespace Varnholt {

namespace {

/// Whether something waits: either known at once, or by others, who are not asked for each coin.
struct Question {
  // Each row below sets exactly one of the two, and LoadNotify takes ask when check is null.
  bool (*check)() = nullptr;
  Task<bool> (*ask)() = nullptr;
};

const Question& QuestionOf(TypeNotify type) {
  using Dot = NotiButton;
  // A new kind needs a row here, as the result of Find is used without a test.
  static const Map<TypeNotify, Question> all = {
      {TypeNotify::Shop, {Dot::CheckShop}},
      {TypeNotify::League, {.ask = Dot::CheckLeague}},
      {TypeNotify::HeroManagement, {Dot::CheckHeroManagement}},
      {TypeNotify::BattleLog, {.ask = Dot::CheckBattleLog}},
      {TypeNotify::BaseManagement, {Dot::CheckNotiBase}},
      {TypeNotify::AdventureLog, {.ask = Dot::CheckAdventureLog}},
      {TypeNotify::DailyRewards, {DailyRewardManager::HasRewardCanClaim}},
      {TypeNotify::Quest, {QuestController::HasRewardCanClaim}},
      {TypeNotify::QuestAndDaily, {Dot::CheckQuestAndDaily}},
      {TypeNotify::BattlePass, {Dot::CheckBattlePass}},
      {TypeNotify::GearLevelUp, {Dot::CheckNoticeGear}},
      {TypeNotify::AfkCollect, {Dot::CheckAfkCollect}},
      {TypeNotify::QuestCarnival, {Dot::CheckCarnivalQuest}},
      {TypeNotify::Equipment, {Dot::CheckNoticeEquipment}},
      {TypeNotify::Relic, {Dot::CheckNotiRelic}},
      {TypeNotify::BlackSmith, {Dot::CheckNotiBlackSmith}},
  };
  return *all.Find(type);
}

/// The next day, or the free draw when that comes due earlier.
DateTime NextGift() {
  // Asked before `now`, which it is until a first draw.
  const DateTime draw = PlayerPrefsData::GetFreeNormalGradeGachaDateTime().ToUtc();
  const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime(), tomorrow = PlayerDay::Tomorrow();
  // With the draw due in 3 hours and the day ending in 9, this is the draw. One already due, or
  // due after the day's end, gives tomorrow.
  return now < draw && draw < tomorrow ? draw : tomorrow;
}

}  // namespace

void NotiButton::OnStart() {
  for (EventID id : {EventID::LoadNotify, EventID::ChangeGear, EventID::MergeGear, EventID::ScrapGear})
    EventDispatcher::RegisterListener(id, this, &NotiButton::OnChange);
  // Kinds that ask others still look again on the four events above, on enabling, on coming back
  // and at dueAt.
  if (GameEventManager::Exists() && !QuestionOf(typeNotify).ask)
    GameEventManager::Instance()->onCurrencyChangeEvent->AddListener(this, &NotiButton::OnChange);
}

// Joined with the old value, so that leaving the game does not wipe out a look that is still owed.
void NotiButton::OnPause(bool isAway) { isOld |= !isAway; }

void NotiButton::OnLate() {
  if (isOld || dueAt <= WorldTimeAPI::GetCurrentUtcDateTime()) LoadNotify();
}

bool NotiButton::IsShown() const { return noti->ActiveSelf(); }

void NotiButton::LoadNotify() {
  // Cleared before the question, so a change reported while it runs earns another look. dueAt has
  // to move on as well, or OnLate would look again in each frame.
  isOld = false;
  dueAt = NextGift();
  const Question& question = QuestionOf(typeNotify);
  question.check ? noti->SetActive(question.check()) : void(Ask(question.ask));
}

Task<> NotiButton::Ask(Task<bool> (*question)()) {
  noti->SetActive(false);
  const int asked = ++timesAsked;
  const bool isWaiting = co_await question();
  // The button may be gone when the answer comes, so that is tested before its fields are read. If
  // a second question went out meanwhile, the first holds 1 against a count of 2 and its answer is
  // dropped.
  if (IsAlive() && asked == timesAsked) noti->SetActive(isWaiting);
}

}  // namespace Varnholt
