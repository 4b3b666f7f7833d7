/*
 * Keeps the player's side of the seven-day event: which day it is, how far each kind of quest has
 * come and when that is saved. SetupData fills the catalogues and has to come before
 * SetupQuestProfile, which makes a new player's quest list from them. From then on events from the
 * rest of the game move the counters in the profile, each of which serves all quests of its type.
 * Changes are marked on the profile first and then sent by a sync.
 */
#include "game/progression/event/quest_carnival_controller.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/player_day.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

namespace {

constexpr size_t mostMilestones = 6;                      // that can be claimed
constexpr int dayAfterAll = 8, beyondAnyQuest = 999'999;  // for developers

// Null without a profile or without such a counter. The pointer leads into the vector, so it must
// not be kept across an AddCounters that adds to it.
PlayerQuestCarnivalProgress* CounterOf(DayCarnivalQuestType type) {
  PlayerCarnivalQuest* event = QuestCarnivalController::Quest7DayCarnival();
  if (!event) return nullptr;
  auto counter =
      std::ranges::find(event->listPlayerQuestProgress, type, &PlayerQuestCarnivalProgress::questCarnivalType);
  return counter == event->listPlayerQuestProgress.end() ? nullptr : &*counter;
}

/// Those that are missing. Chapters were cleared before the event, too.
bool AddCounters() {
  bool isAnyNew = false;
  // Going through the type's names gives a player in the middle of the event a counter for a type
  // added since, and leaves the others as they are.
  for (const auto& [name, number] : TypeOf<DayCarnivalQuestType>().names) {
    const auto type = DayCarnivalQuestType(number);
    if (CounterOf(type)) continue;
    const int reached = type == DayCarnivalQuestType::ClearChapter ? QovApp::Instance().profile->rpgLevel : 0;
    QuestCarnivalController::Quest7DayCarnival()->listPlayerQuestProgress.push_back({type, reached});
    isAnyNew = true;
  }
  return isAnyNew;
}

/// The gift of a new day can be taken before the event hears of that day.
void CountEarlyLogin(int today) {
  // Login counts days, not calls: a gift taken while countingDay was 2 left the counter at 3, and
  // once the day is 3 this makes it 4.
  if (QovApp::Instance().profile->dailyRewardProfile.dateClaimDailyReward != today) return;
  if (PlayerQuestCarnivalProgress* logins = CounterOf(DayCarnivalQuestType::Login))
    logins->currentValue = QuestCarnivalController::Quest7DayCarnival()->countingDay + 1;
}

}  // namespace

void QuestCarnivalController::OnWake() {
  Singleton::OnWake();
  if (!questDataDefault) questDataDefault = NewAsset<Quest7DayCarnivalData>();
  if (!packDataDefault) packDataDefault = NewAsset<Pack7DayCarnivalData>();
  if (!dataQuestPointDefault) dataQuestPointDefault = NewAsset<Quest7DayCarnivalPointData>();
}

void QuestCarnivalController::OnStart() { RegisterEventsQuest(); }

void QuestCarnivalController::SetupData(const GameCarnivalConfig& carnivalConfig) {
  questDataDefault->Setup(carnivalConfig.questDay);
  packDataDefault->Setup(carnivalConfig.packs);
  dataQuestPointDefault->Setup(carnivalConfig.questPoints);
}

PlayerCarnivalQuest* QuestCarnivalController::Quest7DayCarnival() {
  const std::shared_ptr<VnUserProfile>& profile = QovApp::Instance().profile;
  // It points into the profile and is no good once that is replaced.
  return profile ? &profile->carnivalQuest : nullptr;
}

void QuestCarnivalController::SaveCarnivalQuest(bool forceSave) {
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Carnival, false);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Profile, false);
  // Without forceSave the change is only marked here, and a later sync has to send it.
  if (forceSave) QovApp::Instance().SyncChangedData();
}

// ---- days

void QuestCarnivalController::SetupQuestProfile(int today) {
  PlayerCarnivalQuest& event = *Quest7DayCarnival();
  if (event.listPlayerQuestItem.empty()) return GenerateListQuest();
  // A shorter list grows with unclaimed entries, and a longer one is not cut.
  event.listGiftClaim.resize(std::max(event.listGiftClaim.size(), mostMilestones));
  // Has to be asked before dayOpenApp is set to today. A gap counts as one day: opened on day 100
  // and then on 103, countingDay rises from 2 to 3.
  const bool isNewDay = today != QovApp::Instance().profile->dayOpenApp;
  if (isNewDay) ++event.countingDay;
  // AddCounters stands first so that it runs on a new day as well; behind the test of isNewDay it
  // would be skipped then.
  if (!AddCounters() && !isNewDay) return;
  CountEarlyLogin(today);
  SaveCarnivalQuest(true);
}

void QuestCarnivalController::GenerateListQuest() {
  PlayerCarnivalQuest& event = *Quest7DayCarnival();
  for (const QuestDayCarnivalItem& quest : questDataDefault->QuestItems())
    event.listPlayerQuestItem.push_back({quest.id});
  AddCounters();
  event.totalQuestXp = event.countingDay = 0;
  event.listGiftClaim.assign(mostMilestones, false);
  event.dayInit = PlayerDay::Today();
  // Needs the Login counter made above and countingDay at 0, which gives a first login of 1.
  CountEarlyLogin(event.dayInit);
  SaveCarnivalQuest(true);
}

/// The game is open at midnight.
void QuestCarnivalController::OnChangeDay() {
  PlayerCarnivalQuest* event = Quest7DayCarnival();
  if (!event) return;
  ++event->countingDay;
  CountEarlyLogin(QovApp::Instance().profile->dayOpenApp);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Carnival, true);
}

// ---- counting

void QuestCarnivalController::RegisterEventsQuest() {
  using enum DayCarnivalQuestType;
  auto on = [this](EventID event, auto count) { EventDispatcher::RegisterListener(event, this, count); };
  on(EventID::LevelUpHero, &QuestCarnivalController::Count<UpgradeHero>);
  on(EventID::SpendGems, &QuestCarnivalController::CountGems);
  on(EventID::GetFreeResource, &QuestCarnivalController::Count<GetFreeResource>);
  on(EventID::Login, &QuestCarnivalController::Count<Login>);
  on(EventID::QuickCollect, &QuestCarnivalController::Count<AfkCollect>);
  on(EventID::ClearChapter, &QuestCarnivalController::Count<ClearChapter>);
  on(EventID::ObtainGear, &QuestCarnivalController::Count<ObtainGear>);
  on(EventID::NewDay, &QuestCarnivalController::OnChangeDay);
}

void QuestCarnivalController::CountGems(Component*, const std::any& amount) {
  // The pointer form of any_cast gives null for an empty or differently typed payload, which is
  // then ignored instead of throwing.
  if (const int* much = std::any_cast<int>(&amount)) AddValueQuest(DayCarnivalQuestType::SpendGem, *much);
}

void QuestCarnivalController::AddValueQuest(DayCarnivalQuestType type, int val) {
  using enum DayCarnivalQuestType;
  PlayerQuestCarnivalProgress* counter = CounterOf(type);
  if (!counter) return;
  // Login and chapters are read from the profile, so val is ignored and a repeated event does not
  // count twice. The others are summed in 64 bits, so that the sum cannot overflow before Holdable
  // gets it.
  counter->currentValue = type == Login          ? Quest7DayCarnival()->countingDay + 1
                          : type == ClearChapter ? QovApp::Instance().profile->rpgLevel
                                                 : Holdable(int64_t(counter->currentValue) + val);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Carnival, false);
  QovApp::Instance().SyncChangedData();
}

int QuestCarnivalController::GetCurrentValue(DayCarnivalQuestType type) {
  const PlayerQuestCarnivalProgress* counter = CounterOf(type);
  return counter ? counter->currentValue : 0;
}

std::string QuestCarnivalController::GetDescriptionQuest(DayCarnivalQuestType questType, const std::string& value) {
  // The text key is made of the type's name, so a renamed type needs a renamed text.
  for (const auto& [name, number] : TypeOf<DayCarnivalQuestType>().names)
    if (DayCarnivalQuestType(number) == questType) return Localized("EVENT_QUEST_" + name, {value});
  return "";
}

void QuestCarnivalController::CompleteAllQuest() {
  PlayerCarnivalQuest& event = *Quest7DayCarnival();
  event.countingDay = dayAfterAll;
  for (PlayerQuestCarnivalProgress& counter : event.listPlayerQuestProgress)
    counter.currentValue = Holdable(int64_t(counter.currentValue) + beyondAnyQuest);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Carnival, false);
  QovApp::Instance().SyncChangedData();
}

// ---- where a quest leads

/// The expedition has its button from that chapter on.
static void OpenExpedition() {
  const int chapter = Qov::RemoteConfigSDK::Values().levelRpgUnlockExpedition;
  // With an unlock at chapter 3, chapter 2 gets the notice and chapter 3 opens.
  if (QovApp::Instance().profile->TouchedRpgIndex().chapter < chapter) return HomeUI::ShowLockedFeature(chapter);
  HomeUI::OnAFKCollectBtnClick();
}

void QuestCarnivalController::QuestGo(DayCarnivalQuestType questType) {
  using enum DayCarnivalQuestType;
  if (!HomeUI::Exists()) return;
  if (questType == Login) return HomeUI::OpenQuestAndDailyReward(TabSelected::TabDailyReward);
  if (questType == AfkCollect) return OpenExpedition();
  if (questType == UpgradeHero) return HomeUI::Instance()->ClickHeroPanel();
  // Any type not named so far ends in the shop, a new one too; only chapters go on.
  if (questType != ClearChapter) return HomeUI::Instance()->ClickShop();
  HomeUI::Instance()->HideContent();
  HomeUI::OpenOver(SceneName::UIPVE);
}

}  // namespace Varnholt
