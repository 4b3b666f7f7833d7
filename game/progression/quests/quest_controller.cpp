/*
 * Keeps the signed-in player's daily quests, from the day they are dealt to the milestones that
 * pay for them. Game events arrive through the listeners set in OnStart and raise the matching
 * quests in the player's profile. A claimed quest adds its score to the day's and the week's
 * track, and reached milestones of a track are then paid together by a coroutine. SetupData must
 * have filled the tables before SetupQuestProfile deals quests from them; only after that does the
 * regular look at the clock begin new days. Rewards whose day or week ended during payment wait
 * under a second name and join the next claim.
 */
#include "game/progression/quests/quest_controller.h"

#include "engine/time/clock.h"
#include "engine/ui/rectangle.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/player_day.h"
#include "game/data/tables/chapter_pay.h"
#include "game/economy/daily_tickets.h"
#include "game/economy/kept_rolls.h"
#include "game/economy/reward_claim.h"
#include "game/progression/reached_milestones.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

namespace {

constexpr int monday = 1;
// The claim flags are made at least this long, and CanClaim refuses an index beyond them. With
// five flags, a sixth milestone in the table could be reached but not claimed.
constexpr size_t mostMilestones = 5;   // that can be claimed, of a day and of a week
constexpr float timeBetweenLooks = 1;  // at the day, in seconds
constexpr int easy = 0, normal = 1, hard = 2;

std::string NameOf(QuestType type) { return EnumToText(TypeOf<QuestType>(), int64_t(type)); }

// Keeps the order of the table, because a milestone's place in it is also its index in the claim
// flags.
std::vector<QuestPoint> PointsOf(const std::vector<GameDailyQuestPointConfig>& configs) {
  std::vector<QuestPoint> points;
  for (const GameDailyQuestPointConfig& config : configs) points.push_back({config.scoreRequest, config.rewards});
  return points;
}

// Searches by the quest's own id, not by questId, which names the row of the table. The pointer
// leads into the profile's list, so it must not be kept while that list may grow or be sorted, as
// UIQuest does.
PlayerQuestItem* FindQuest(int id) {
  PlayerDailyReward* today = QuestController::TodayQuest();
  if (!today) return nullptr;
  auto quest = std::ranges::find(today->listPlayerQuestItem, id, &PlayerQuestItem::id);
  return quest == today->listPlayerQuestItem.end() ? nullptr : &*quest;
}

std::string LateNameOf(const std::string& claim) { return claim + "_late"; }

/// Its day ended before it could be paid, and no milestone shows any more that it was reached.
void KeepForNextClaim(const std::string& name) {
  const std::vector<GameResource> rewards = KeptRolls::Find(name);
  if (rewards.empty()) return;
  // Kept under the new name before it is dropped under the old one, so that there is no moment
  // when the rewards stand under neither.
  KeptRolls::Keep(LateNameOf(name), {}, rewards);
  KeptRolls::Drop(name, rewards);
  EventDispatcher::PostEvent(EventID::LoadNotify);
}

}  // namespace

// Any number other than normal or hard gets the easy value.
int QuestItem::GetValueByDiff(int difficulty) const {
  return difficulty == hard ? hardValue : difficulty == normal ? normalValue : easyValue;
}

void QuestController::OnStart() { RegisterEventsQuest(); }

PlayerDailyReward* QuestController::TodayQuest() {
  const std::shared_ptr<VnUserProfile>& profile = QovApp::Instance().profile;
  return profile ? &profile->dailyRewardProfile : nullptr;
}

// Without forceSave the changes are only marked, and the caller has to sync once it has finished
// its other changes, as ClaimDailyQuest does.
void QuestController::SaveTodayQuest(bool forceSave) {
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Daily, false);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Profile, false);
  if (forceSave) QovApp::Instance().SyncChangedData();
}

// ---- the table

void QuestController::SetupData(const std::vector<GameDailyQuestItemConfig>& dailyQuests,
                                const std::vector<GameDailyQuestPointConfig>& dailyQuestPoints,
                                const std::vector<GameDailyQuestPointConfig>& weeklyQuestPoints) {
  // Emptied first, so that a second call replaces the quests instead of adding them twice.
  // Pointers from GetQuestFromPlayerQuest don't outlive this.
  questDataDefault.clear();
  for (const GameDailyQuestItemConfig& quest : dailyQuests)
    questDataDefault.push_back({quest.id, QuestType(quest.questType), quest.easyValue, quest.normalValue,
                                quest.hardValue, quest.questScore, quest.questDiff});
  daily.milestones = PointsOf(dailyQuestPoints);
  weekly.milestones = PointsOf(weeklyQuestPoints);
}

const QuestItem* QuestController::GetQuestFromPlayerQuest(const PlayerQuestItem& quest) const {
  auto item = std::ranges::find(questDataDefault, quest.questId, &QuestItem::id);
  return item == questDataDefault.end() ? nullptr : &*item;
}

// Gives 0 for a quest that the table doesn't hold, which any progress would satisfy. CanClaim
// therefore also asks for the row itself.
int QuestController::GetQuestRequestValue(const PlayerQuestItem& quest) const {
  const QuestItem* item = GetQuestFromPlayerQuest(quest);
  return item ? item->GetValueByDiff(quest.diff) : 0;
}

// The type comes from a number in the table, which may have no name: 5, for example, lies in the
// gap between DestroyBuilding and Login. Such a type gets an empty text.
std::string QuestController::GetDescriptionQuest(QuestType questType, const std::string& value) {
  const auto& names = TypeOf<QuestType>().names;
  const bool isKnown =
      std::ranges::any_of(names, [&](const auto& known) { return known.second == int64_t(questType); });
  return isKnown ? Localized("QUEST_" + NameOf(questType), {value}) : "";
}

// ---- days

void QuestController::SetupQuestProfile(int today) {
  today == QovApp::Instance().profile->dayOpenApp ? LoadTodayQuest() : GenerateListQuestToday();
  // Set only after the quests are in place. Until then LookAtDay finds that the current profile is
  // not the one set up, and leaves it alone.
  setUpFor = QovApp::Instance().profile;
  DailyTickets::Refill();
}

void QuestController::LoadTodayQuest() {
  PlayerDailyReward& today = *TodayQuest();
  // The saved list counts only if it was dealt on the day the profile was opened; an empty or
  // older one is dealt anew.
  if (today.listPlayerQuestItem.empty() || today.dayInit != QovApp::Instance().profile->dayOpenApp)
    return GenerateListQuestToday();
  for (const Track* track : {&daily, &weekly}) {
    std::vector<bool>& claimed = today.*track->claimed;
    // Only ever lengthens. Three saved flags become five, with the first three unchanged and the
    // new ones false.
    claimed.resize(std::max(claimed.size(), mostMilestones));
  }
}

void QuestController::Track::Begin(PlayerDailyReward& today) {
  today.*points = 0;
  (today.*claimed).assign(mostMilestones, false);
  // A claim that is still waiting for its payment compares this number with the one it started
  // with, and so learns that the flags now belong to a new day or week.
  ++timesBegun;
}

/// Once on each Monday, whichever device meets it first.
void QuestController::BeginWeek() {
  PlayerDailyReward& today = *TodayQuest();
  // The day is stored in the profile, so dealing quests again on the same Monday doesn't wipe the
  // points already gained.
  if (today.weekInit == PlayerDay::Number()) return;
  today.weekInit = PlayerDay::Number();
  weekly.Begin(today);
}

void QuestController::GenerateListQuestToday() {
  PlayerDailyReward& today = *TodayQuest();
  // Must be read before the next line fills the list.
  const bool isFirst = today.listPlayerQuestItem.empty();
  RandomNewQuestToday(today.listPlayerQuestItem);
  if (PlayerDay::Date().DayOfWeek() == monday) BeginWeek();
  // A profile that starts on another day than Monday has not been through BeginWeek, and without
  // flags no weekly milestone could be claimed.
  if (today.listGiftClaimWeekly.size() < mostMilestones) today.listGiftClaimWeekly.assign(mostMilestones, false);
  daily.Begin(today);
  // Has to come before the login check, which compares with it, and after the new list is dealt,
  // so that the login counts for the new quests.
  today.dayInit = PlayerDay::Today();
  // Taken in the day's first second, while the list was still that of the day before.
  if (!isFirst && today.dateClaimDailyReward == today.dayInit) AddValueQuest(QuestType::Login, 1);
  SaveTodayQuest(true);
}

// Nothing is drawn by chance: each row of the table becomes a quest of easy difficulty, with its
// position as id. A quest with that id is overwritten where it stands, which resets its progress
// and claim; entries with higher ids are not touched.
void QuestController::RandomNewQuestToday(std::vector<PlayerQuestItem>& quests) const {
  for (int i = 0; i < int(questDataDefault.size()); ++i) {
    auto quest = std::ranges::find(quests, i, &PlayerQuestItem::id);
    // Adding may move the whole vector, so the iterator is taken from what emplace returns.
    if (quest == quests.end()) quest = quests.emplace(quest);
    *quest = {.id = i, .questId = questDataDefault[i].id, .diff = easy};
  }
}

void QuestController::OnFrame() {
  cooldown += Time::FrameUnscaled();
  if (cooldown > timeBetweenLooks) LookAtDay();
}

void QuestController::OnPause(bool isAway) {
  // Coming back looks at once, since midnight may have passed while the game was away.
  if (!isAway) LookAtDay();
}

void QuestController::LookAtDay() {
  cooldown = 0;
  const std::shared_ptr<VnUserProfile> profile = setUpFor.lock();
  // After a change of player this stays false until SetupQuestProfile has run for the new one, so
  // no day begins on a profile that is still without its setup.
  if (!profile || profile != QovApp::Instance().profile) return;
  const int today = PlayerDay::Today();
  // Tests for a difference, not for a later day, because the day of the year falls back to its
  // start at New Year.
  if (today != profile->dayOpenApp) BeginDay(today);
  PlayerDay::Keep();
}

// The new day is stored first, so the next look doesn't begin it again. Listeners are told after
// quests and tickets are renewed and so read the new state. The sync at the end also takes along
// what the refill and the listeners changed after the save in GenerateListQuestToday.
void QuestController::BeginDay(int today) {
  QovApp::Instance().profile->dayOpenApp = today;
  GenerateListQuestToday();
  DailyTickets::Refill();
  EventDispatcher::PostEvent(EventID::NewDay, this);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  QovApp::Instance().SyncChangedData();
}

// ---- counting

template <QuestType questType>
void QuestController::CountAmount(Component*, const std::any& amount) {
  // The pointer form of any_cast gives null instead of throwing, so an event without an amount
  // counts nothing. The type must be exactly int; a long would be ignored as well.
  if (const int* much = std::any_cast<int>(&amount)) AddValueQuest(questType, *much);
}

// A free chest counts for two kinds of quest, OpenChest and OpenFreeChest. If the event carries no
// bool, it counts as a paid one.
void QuestController::CountChest(Component*, const std::any& isFree) {
  AddValueQuest(QuestType::OpenChest, 1);
  if (const bool* free = std::any_cast<bool>(&isFree); free && *free) AddValueQuest(QuestType::OpenFreeChest, 1);
}

void QuestController::RegisterEventsQuest() {
  using enum QuestType;
  auto on = [this](EventID event, auto count) { EventDispatcher::RegisterListener(event, this, count); };
  on(EventID::PlayPve, &QuestController::Count<PlayPve>);
  on(EventID::GetFreeResource, &QuestController::Count<GetFreeResource>);
  on(EventID::LevelUpHero, &QuestController::Count<UpgradeHero>);
  on(EventID::DefeatCreep, &QuestController::CountAmount<DefeatCreep>);
  on(EventID::DestroyBuilding, &QuestController::Count<DestroyBuilding>);
  on(EventID::Login, &QuestController::Count<Login>);
  on(EventID::UpdateGear, &QuestController::Count<UpdateGear>);
  on(EventID::SpendGems, &QuestController::CountAmount<SpendGems>);
  on(EventID::OpenChest, &QuestController::CountChest);
  on(EventID::ScrapGear, &QuestController::CountAmount<ScrapGear>);
  // Tickets of all these modes feed the same quest, one count per event.
  for (EventID ticket : {EventID::SpendDefenderTicket, EventID::SpendSoulRushTicket, EventID::SpendGoldRushTicket,
                         EventID::SpendTowerModeTicket, EventID::SpendPvpTicket})
    on(ticket, &QuestController::Count<SpendGameModeTicket>);
  on(EventID::UpgradeDefenderTower, &QuestController::Count<UpgradeDefenderTower>);
  on(EventID::SpendGold, &QuestController::CountAmount<SpendGold>);
  on(EventID::SpendStamina, &QuestController::CountAmount<SpendStamina>);
  on(EventID::LoseGame, &QuestController::Count<LoseGame>);
  on(EventID::OpenRelic, &QuestController::Count<OpenRelic>);
}

// Raises every quest of this kind in today's list, and goes on counting beyond the target. Syncing
// and notifying wait until after the loop, so they happen at most once per call.
void QuestController::AddValueQuest(QuestType questType, int val) {
  PlayerDailyReward* today = TodayQuest();
  if (!today) return;
  bool wasJustDone = false, isDoneNow = false;
  for (PlayerQuestItem& quest : today->listPlayerQuestItem) {
    const QuestItem* item = GetQuestFromPlayerQuest(quest);
    if (!item || item->questType != questType) continue;
    const int target = item->GetValueByDiff(quest.diff), before = quest.currentValue;
    if (before < target) QovApp::Instance().MarkProfileChange(ProfileSyncTag::Daily, false);
    // Added in 64 bits, so the sum can't overflow before Holdable turns it back into a value for
    // the field.
    quest.currentValue = Holdable(int64_t(before) + val);
    wasJustDone |= before == target;
    // True only for the step that reaches the target. With a target of 10, going from 8 to 13 sets
    // it, and going on from 13 to 14 doesn't.
    isDoneNow |= before < target && quest.currentValue >= target;
    if (questType != QuestType::DefeatCreep)
      CoreAnalytic::SafeLogEvent(false, EventName::daily_quest_status,
                                 {{EventParam::quest_name, NameOf(questType)},
                                  {EventParam::quest_require, target},
                                  {EventParam::quest_completed, quest.currentValue}});
  }
  if (wasJustDone) {
    QovApp::Instance().MarkProfileChange(ProfileSyncTag::Daily, true);
    QovApp::Instance().SyncChangedData();
  }
  // Must stay outside the loop: a listener may rebuild the quest screen, which sorts the very list
  // the loop walks through.
  if (isDoneNow) EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

// ---- quests that are done

bool QuestController::CheckHasClaimDaiLyQuest(int id) {
  const PlayerQuestItem* quest = FindQuest(id);
  return quest && quest->hasClaim;
}

bool QuestController::CheckCanClaimDailyQuest(int id) const {
  const PlayerQuestItem* quest = FindQuest(id);
  return quest && CanClaim(*quest);
}

bool QuestController::CanClaim(const PlayerQuestItem& quest) const {
  return !quest.hasClaim && GetQuestFromPlayerQuest(quest) && quest.currentValue >= GetQuestRequestValue(quest);
}

// Only the id of the argument is used, since the caller may hold an old copy; progress and claim
// are read from the profile.
void QuestController::ClaimDailyQuest(const PlayerQuestItem& ques, const std::function<void()>& onClaimed) {
  if (!CheckCanClaimDailyQuest(ques.id)) return;
  PlayerQuestItem& quest = *FindQuest(ques.id);
  // Set before any callback or event runs, so a second claim made from one of them is refused.
  quest.hasClaim = true;
  // Copied now because the callbacks below may lead to a new order of the list, after which the
  // reference would mean another quest.
  const int score = GetQuestFromPlayerQuest(quest)->questScore;
  // The full score goes to both tracks. A quest worth 10 takes a day at 40 to 50 and a week at 210
  // to 220.
  for (const Track* track : {&daily, &weekly}) {
    int& points = TodayQuest()->*track->points;
    points = Holdable(int64_t(points) + score);
  }
  SaveTodayQuest(false);
  if (onClaimed) onClaimed();
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  EventDispatcher::PostEvent(EventID::AddQuestPoint, this, score);
  if (TabQuestAndDailyReward::Exists()) TabQuestAndDailyReward::Instance()->battlePassTrophy += score;
  QovApp::Instance().SyncChangedData();
}

// ---- milestones

bool QuestController::HasClaimed(const Track& track, int index) {
  const PlayerDailyReward* today = TodayQuest();
  return today && index >= 0 && index < std::ssize(today->*track.claimed) && (today->*track.claimed)[index];
}

// Besides enough points and an unset flag, this needs an index within both the table and the
// flags. While a payment of the track is under way, none of its milestones can be claimed, so the
// same reward can't be asked for twice.
bool QuestController::CanClaim(const Track& track, int index) {
  const PlayerDailyReward* today = TodayQuest();
  return today && index >= 0 && index < std::ssize(track.milestones) && index < std::ssize(today->*track.claimed) &&
         today->*track.points >= track.milestones[index].questScoreRequest && !HasClaimed(track, index) &&
         !IsBeingClaimed(track.claimName);
}

bool QuestController::CanClaimLate(const Track& track) {
  return !IsBeingClaimed(track.claimName) && !KeptRolls::Find(LateNameOf(track.claimName)).empty();
}

// Milestones without rewards are passed over, so the claim button doesn't light up for nothing.
// Rewards left from an earlier day or week are enough by themselves.
bool QuestController::CanClaimSome(const Track& track) {
  for (int i = 0; i < std::ssize(track.milestones); ++i)
    if (!track.milestones[i].listReward.empty() && CanClaim(track, i)) return true;
  return CanClaimLate(track);
}

/// False when another device was faster.
bool QuestController::Mark(const Track& track, const std::vector<int>& indices) {
  // All flags are checked before one is set, so a refused claim leaves none of them half marked.
  if (std::ranges::any_of(indices, [&](int index) { return HasClaimed(track, index); })) return false;
  for (int index : indices) (TodayQuest()->*track.claimed)[index] = true;
  SaveTodayQuest(false);
  return true;
}

Task<> QuestController::ClaimMilestones(Track& track, Callback<int> onClaimed, PlaceOf onGetObjClaim) {
  const ReachedMilestones reached = FindReached(track.milestones, [&](int index) { return CanClaim(track, index); });
  const std::vector<int>& paying = reached.paying;
  CoreAnalytic::SafeLogEvent(false, track.claimReport, {{EventParam::chest_no, reached.count}});
  const std::string name = track.claimName, lateName = LateNameOf(name);
  const std::vector<GameResource> late = KeptRolls::Find(lateName);
  std::vector<GameResource> rewards = ChapterPay::ForPlayer(reached.rewards);
  // The late rewards join as they were kept, without going through ChapterPay here, and can be
  // paid even if no milestone is reached now.
  rewards.insert(rewards.end(), late.begin(), late.end());
  if (rewards.empty()) co_return;

  // The week's claims carry the number of the day their week began, the day's claims that of
  // today. If the week began on day 700, a claim on day 703 is still "weekly_quest 700".
  const int since = &track == &weekly ? TodayQuest()->weekInit : PlayerDay::Number();
  const std::string gain = name + " " + std::to_string(since);
  // Asked before the wait, because the answer comes from the screen, which may be closed by the
  // time the payment is through. With only late rewards there is no milestone to fly from.
  const Ref<Rectangle> from = onGetObjClaim && !paying.empty() ? onGetObjClaim(paying.back()) : nullptr;
  const std::weak_ptr<VnUserProfile> profile = QovApp::Instance().profile;
  auto isStill = [&track, begun = track.timesBegun] { return begun == track.timesBegun; };
  // Marks the milestones only if their day or week is still running; otherwise the flags already
  // belong to the next one. When Mark refuses, the late rewards stay kept, as they are dropped
  // only after it.
  auto take = [&track, isStill, paying, lateName, late] {
    if (isStill() && !Mark(track, paying)) return false;
    KeptRolls::Drop(lateName, late);
    return true;
  };
  const auto paid = co_await PayClaim({name, rewards, "daily_quest_popup", name, take, gain});
  // The payment failed and the flags that would allow another try are gone, so the rewards move to
  // the late name. If another player has signed in meanwhile, nothing is moved.
  if (!paid && !isStill() && profile.lock() == QovApp::Instance().profile) KeepForNextClaim(name);
  if (!paid) co_return;
  auto seen = [isStill, onClaimed, paying] {
    // Asked again for each index, since a new day may begin between two callbacks, and its markers
    // must not show as claimed.
    for (int index : paying)
      if (isStill()) onClaimed(index);
  };
  ShowClaimed(*paid, from, {this, seen});
}

// ---- what waits

bool QuestController::HasRewardCanClaim() {
  // Exists comes first, so callers may ask before the controller has been created.
  return Exists() && (Instance()->HasQuestCanClaim() || Instance()->HasQuestMileStoneCanClaim());
}

bool QuestController::HasQuestCanClaim() const {
  const PlayerDailyReward* today = TodayQuest();
  return today &&
         std::ranges::any_of(today->listPlayerQuestItem, [&](const PlayerQuestItem& quest) { return CanClaim(quest); });
}

bool QuestController::HasQuestMileStoneCanClaim() const {
  // A milestone that asks for 0 points is reached as soon as the day begins, so it doesn't call
  // the player, though it can be claimed.
  for (int i = 0; i < std::ssize(daily.milestones); ++i)
    if (daily.milestones[i].questScoreRequest >= 1 && CanClaim(daily, i)) return true;
  return CanClaimLate(daily) || CanClaimLate(weekly);
}

}  // namespace Varnholt
