// Somebody who comes every day, does what the quests ask for and takes all there is, while everything is counted.
#include "engine/files/files.h"
#include "engine/input/sight.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/player_day.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"
#include "game/progression/quests/quest_controller.h"
#include "server/backend.h"
#include "server/net/handlers.h"
#include "tests/drivers/clocks.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/damages.h"
#include "tests/drivers/home/day_books.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

constexpr double longestOpening = 20;  // seconds
constexpr int mostRounds = 30;         // of claims on one screen
// A day has a chance of one in this many to begin with a change of time zone.
constexpr int daysInOnePlace = 3;

/// What players do, as the game posts it, up to so often a day.
struct Deed {
  EventID event;
  // The deeds with 0 are not posted by DoDeeds; LiveDay reads from the profile how often they
  // happened.
  int most;
  enum { Once, InOne, Chest } posts = Once;  // each time, all together, or with whether it was free
  // -1 stands for no quest of that kind, here and in the field below.
  QuestType quest{-1};
  DayCarnivalQuestType questOfEvent{-1};
};
// The one place that ties events to quests: DoDeeds posts from it, and CheckCounters finds through
// it which count a quest must agree with.
constexpr Deed deeds[] = {
    {EventID::PlayPve, 6, Deed::Once, QuestType::PlayPve},
    {EventID::DefeatCreep, 700, Deed::InOne, QuestType::DefeatCreep},
    {EventID::DestroyBuilding, 12, Deed::Once, QuestType::DestroyBuilding},
    {EventID::LevelUpHero, 5, Deed::Once, QuestType::UpgradeHero, DayCarnivalQuestType::UpgradeHero},
    {EventID::UpdateGear, 5, Deed::Once, QuestType::UpdateGear},
    {EventID::SpendStamina, 40, Deed::InOne, QuestType::SpendStamina},
    {EventID::OpenChest, 2, Deed::Chest, QuestType::OpenChest},
    {EventID::GetFreeResource, 2, Deed::Once, QuestType::GetFreeResource, DayCarnivalQuestType::GetFreeResource},
    {EventID::ObtainGear, 4, Deed::Once, QuestType{-1}, DayCarnivalQuestType::ObtainGear},
    {EventID::SpendGems, 90, Deed::InOne, QuestType::SpendGems, DayCarnivalQuestType::SpendGem},
    {EventID::QuickCollect, 0, Deed::Once, QuestType{-1}, DayCarnivalQuestType::AfkCollect},
    {EventID::Login, 0, Deed::Once, QuestType::Login},
};

// The plain count, kept by the testbed from one day to the next. `today` is emptied each day for
// the daily quests, while `ever` goes on for the event, whose quests run over several days.
struct Life {
  int days = 0;
  std::map<EventID, int> today, ever;
  int pointsOfWeek = 0;
};

const VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }

void Count(Life& life, EventID event, int times) { life.today[event] += times, life.ever[event] += times; }

void DoDeeds(Testbed& game, bool areAllDone = false) {
  Life& life = game.Kept<Life>();
  for (const Deed& deed : deeds) {
    // The 1 makes the most itself possible: a `most` of 6 gives 0 to 6.
    const int times = areAllDone ? deed.most : game.Any(size_t(deed.most) + 1);
    Count(life, deed.event, times);
    // One post carries the whole number, so 700 creeps don't take 700 posts. None is made for
    // zero.
    if (deed.posts == Deed::InOne && times > 0) EventDispatcher::PostEvent(deed.event, nullptr, times);
    // Of the chests of a call, the first is posted as free and the others as not.
    for (int i = 0; i < times && deed.posts != Deed::InOne; ++i)
      EventDispatcher::PostEvent(deed.event, nullptr, deed.posts == Deed::Chest ? std::any(i == 0) : std::any());
  }
  EventDispatcher::PostEvent(EventID::LoadNotify);  // comes with each in the game, from what it pays or costs
}

// ---- taking what there is

struct Screen {
  // `scene` is also how ButtonsOf keeps out buttons of the same name on other screens.
  const char *door, *scene;         // its button at home, and where that leads
  std::vector<std::string> claims;  // buttons
  // Buttons that bring up further claims on the same screen, pressed one after the other.
  std::vector<std::string> pages = {};
};
const Screen screens[] = {
    {"Quests",
     SceneName::QuestAndDailyReward,
     {"Claim", "Present1", "Present2", "Present3", "Present4", "Present5", "Present6", "Present7"},
     {"Tab"}},
    {"Carnival", SceneName::QuestCarnival, {"Claim", "ClaimAll"}, {"day_button(Clone)"}},
    {"AdventureLog", SceneName::AdventureLogScene, {"level_row(Clone)"}},
    {"BattlePass", SceneName::UIBATTLEPASS, {"Free", "Premium"}},
    {"Expedition", SceneName::AFKCollect, {"Claim", "Go"}, {"Rush"}},
};

// Null while no scene of that name is loaded, which OpenScreen uses to wait.
const Scene* FindScene(std::string_view name) {
  const auto scene = std::ranges::find(LoadedScenes(), name, &Scene::Name);
  return scene == LoadedScenes().end() ? nullptr : *scene;
}

void OpenScreen(Testbed& game, const Screen& screen) {
  game.Do(std::string("come home 60\ntap ") + screen.door);
  if (!game.RunUntil([&] { return FindScene(screen.scene); }, longestOpening))
    throw Problem(std::string(screen.scene) + " doesn't open");
  game.Do("pass 1");
}

// Holds Refs and not bare pointers, because pressing one button may remove others before their
// turn; Press then finds them empty.
std::vector<Ref<Button>> ButtonsOf(const Screen& screen, const std::vector<std::string>& names) {
  std::vector<Ref<Button>> found;
  for (Button* button : FindAll<Button>())
    if (button->node->GetScene() == FindScene(screen.scene) && std::ranges::count(names, button->node->name) > 0)
      found.push_back(button);
  return found;
}

void Press(Testbed& game, const Ref<Button>& button) {
  if (!button || !button->IsEnabled() || !button->IsInteractable()) return;
  // Clicks the button itself and not its place, so one that is scrolled out of sight is pressed as
  // well.
  button->Click();
  // A claim may start a video, bring a note that there is none, or show a reward to be dismissed.
  // Each is cleared away here, or it would lie over what comes next.
  game.Do("pass 0.1\ngone A video is playing 60");
  if (IsTextOnScreen("Ads Not Available")) game.Do("pass 0.4\ntap OK\npass 0.4");
  if (game.RunUntil([] { return IsTextOnScreen("Continue"); }, 0.4)) game.Do("pass 0.4\ntap Continue\ngone Continue 5");
}

// All that the profile keeps of claims, as one text. ClaimThere compares it before and after a
// round to learn whether any press had an effect.
std::string Marks() {
  const auto& app = Qov::QovApp::Instance();
  return ToJson(Profile().dailyRewardProfile) + ToJson(Profile().carnivalQuest) +
         ToJson(Profile().claimedAdventureProgressionLevels) + ToJson(app.extendPlayerProfile.battlePassParticipant);
}

/// Whatever of them has an answer; those that rest are pressed in vain.
void ClaimThere(Testbed& game, const Screen& screen) {
  // One claim can make another possible, so rounds go on until one changes nothing. After 30
  // rounds that each changed something, the screen is taken to give without end.
  for (int rounds = 0;; ++rounds) {
    if (rounds == mostRounds) throw Problem(std::string(screen.scene) + " always has more to claim");
    const std::string before = Marks();
    for (const Ref<Button>& claim : ButtonsOf(screen, screen.claims)) Press(game, claim);
    if (Marks() == before) return;
  }
}

// Claims first on the page that shows at the opening, then on each of the others.
void TakeAll(Testbed& game, const Screen& screen) {
  OpenScreen(game, screen);
  ClaimThere(game, screen);
  for (const Ref<Button>& page : ButtonsOf(screen, screen.pages)) Press(game, page), ClaimThere(game, screen);
  game.Do("come home 60");
}

// ---- counters

void ExpectCount(const std::string& what, int64_t counted, int64_t expected) {
  if (counted != expected)
    throw Problem(what + " stands at " + std::to_string(counted) + ", and should at " + std::to_string(expected));
}

// Throws for a quest that the table lacks, so that a new kind can't go by unchecked.
const Deed& DeedFor(QuestType quest) {
  const auto deed = std::ranges::find(deeds, quest, &Deed::quest);
  if (deed == std::end(deeds))
    throw Problem("tests/drivers/home/daily_life.cpp: `deeds` lacks the quest " +
                  EnumToText(TypeOf<QuestType>(), int(quest)));
  return *deed;
}

// Has to run once a day, after everything is claimed, as it adds the day's points to those of the
// week.
void CheckCounters(Life& life) {
  const PlayerDailyReward& daily = Profile().dailyRewardProfile;
  const PlayerCarnivalQuest& event = Profile().carnivalQuest;
  int points = 0;
  for (const PlayerQuestItem& quest : daily.listPlayerQuestItem) {
    const QuestItem& item = *QuestController::Instance()->GetQuestFromPlayerQuest(quest);
    // The values must be equal, so a quest goes on counting past its goal.
    ExpectCount("the quest " + EnumToText(TypeOf<QuestType>(), int(item.questType)), quest.currentValue,
                life.today[DeedFor(item.questType).event]);
    // Points come from claimed quests only.
    if (quest.hasClaim) points += item.questScore;
  }
  life.pointsOfWeek += points;
  ExpectCount("the points of the day", daily.todayQuestXp, points);
  ExpectCount("the points of the week", daily.weeklyQuestXp, life.pointsOfWeek);
  // The event counts its days from 0, while `days` is already 1 on the first.
  ExpectCount("the day of the event", event.countingDay, life.days - 1);
  for (const PlayerQuestCarnivalProgress& progress : event.listPlayerQuestProgress) {
    const auto deed = std::ranges::find(deeds, progress.questCarnivalType, &Deed::questOfEvent);
    // Quests of the event that no deed stands for are passed over, unlike the daily ones.
    if (deed != std::end(deeds))
      ExpectCount("the event's " + EnumToText(TypeOf<DayCarnivalQuestType>(), int(progress.questCarnivalType)),
                  progress.currentValue, life.ever[deed->event]);
  }
}

// ---- days

void SleepUntilMorning(Testbed& game) {
  // Taken before the clocks move, since Tomorrow gives a later midnight once this one has passed.
  const DateTime midnight = PlayerDay::Tomorrow();
  TimeSpan sleep = TimeSpan::FromHours(8);
  const int nights = 3, asleep = 0, open = 1;  // the third is closed after midnight
  const int night = game.Any(nights);
  if (night == asleep) {
    game.Close();
  } else {
    // Starts 3 seconds early and runs for 6, so that midnight comes while the game is open.
    SetClocks(midnight - TimeSpan::FromSeconds(3)), game.RunFor(6);
    // Sleeps at most half the time to the next midnight, to wake on the same day of the player:
    // with 24 hours to go 8 remain, with 6 it is 3.
    sleep = std::min(sleep, TimeSpan{(PlayerDay::Tomorrow() - midnight).ticks / 2});  // far in the east it is evening
  }
  SetClocks(midnight + sleep);
  // On this night the game stays open and only its clocks jump. After the other two it is opened
  // anew and has to reach the home screen.
  if (night == open) return;
  if (game.IsOpen()) game.Close();
  game.Open();
  game.Do("wait Heroes 60");
}

// Lives one day: deeds, then claims, then the check, then the night. The check must come before
// the night, because a new day starts the daily counters afresh.
void LiveDay(Testbed& game, const Step&) {
  Life& life = game.Kept<Life>();
  life.today.clear();
  ++life.days;
  // The week's points start again here, before CheckCounters adds those of today.
  if (PlayerDay::Date().DayOfWeek() == 1) life.pointsOfWeek = 0;
  if (game.Any(daysInOnePlace) == 0) game.Do("zone anywhere");
  {
    // Lives to the end of the block, so the books cover deeds and claims, but neither the check
    // nor the night.
    const DayBooks books(game);
    DoDeeds(game);
    // A copy, because the claims below change the profile; `after` is a reference and sees the
    // result.
    const PlayerDailyReward before = Profile().dailyRewardProfile;
    for (const Screen& screen : screens) TakeAll(game, screen);
    const PlayerDailyReward& after = Profile().dailyRewardProfile;
    // The slots count down with use: from 3 to 1 means two collections.
    const int watched = before.currentAfkCollectByAdsSlot - after.currentAfkCollectByAdsSlot;
    const int paid = before.currentAfkCollectByStaminaAdsSlot - after.currentAfkCollectByStaminaAdsSlot;
    Count(life, EventID::QuickCollect, watched + paid);
    // Paid collections spend stamina in the game itself and not through DoDeeds, so it is added
    // here: two at a price of 15 make 30.
    Count(life, EventID::SpendStamina, paid * Qov::RemoteConfigSDK::Values().CostAfkCollectByStamina);
    // Adds 1 if the claims have changed the date of the daily reward, else 0.
    Count(life, EventID::Login, before.dateClaimDailyReward != after.dateClaimDailyReward);
  }
  CheckCounters(life);
  SleepUntilMorning(game);
}

/// Some touches, and then whatever time may bring.
void LiveWildly(Testbed& game, const Step&) {
  // An earlier step may have left the backend or the network in a bad mood, and the books need
  // both to work.
  game.Do("mood backend works\nmood network works\ncome home 600");
  {
    const DayBooks books(game);
    DoDeeds(game);
  }
  game.Do("random 12 among presents");
  // The first three cases have one chance in five each; midnight takes 3 and 4, and so two in
  // five.
  switch (game.Any(5)) {
    case 0:
      return game.Do("kill anywhere in random 4 among presents");
    case 1:
      return game.Do("wait-hours " + std::to_string(game.Any(20)));
    case 2:
      game.Close();
      // Between 5 and 64 hours away, so it can skip more than one midnight.
      MoveClocks(TimeSpan::FromHours(5 + game.Any(60)));
      return game.Open();
    default:  // midnight comes while the player is there
      SetClocks(PlayerDay::Tomorrow() - TimeSpan::FromSeconds(1 + game.Any(4)));
      game.Do("random 8 among presents");
  }
}

// ---- damage

void DamagePass(Testbed& game, int64_t player, int seed) {
  // Works on the backend's own record. A player without one is read as an empty object, and the
  // UPDATE then finds no row to change.
  game.Backend().ActAs(player, [&](Server::Call& call) {
    const auto kept = call.data.Text("SELECT content FROM battle_passes WHERE player = ?", player);
    const auto damaged = Damager(seed).Readable(FromJson<BattlePassParticipantDto>(kept.value_or("{}")));
    call.data.Do("UPDATE battle_passes SET content = ? WHERE player = ?", ToJson(damaged), player);
  });
}

/// On this device is nothing left that could stand in.
void ComeBackDamaged(Testbed& game, const Step&) {
  // Asked for while the game is still open. The damage is done after it has closed, so that the
  // running game can't save over it.
  const int64_t player = SignedInPlayer();
  game.Close();
  for (const Files::Entry& file : Files::List(Files::Persistent()))
    if (file.name.find("profile") != std::string::npos) Files::Delete(Files::Persistent() + "/" + file.name);
  // One seed for all the records, and it is logged, so that the same damage can be done again.
  const int seed = game.Any(INT32_MAX);
  for (const char* record : {"DailyRewardProfile", "CarnivalQuest", "ClaimedAdventureProgressionLevels"})
    DamageAccount(game.Backend(), player, seed, record);
  DamagePass(game, player, seed);
  Log("damaged with seed " + std::to_string(seed));
  game.Open();
  game.Do("wait Heroes 60");
  // OpenScreen throws if a screen doesn't come; nothing is claimed here.
  for (const Screen& screen : screens) OpenScreen(game, screen);
}

}  // namespace

static const StepForm damagedStep("come back damaged",
                                  "closed, and open again with damage to all that is kept of quests, calendar, event, "
                                  "battle pass, adventure log and expedition; every screen of them has to open",
                                  ComeBackDamaged);
static const StepForm liveStep(
    "live a day",
    "does by chance what quests ask for, takes all that can be claimed, and sleeps until the "
    "next morning, with the game open or closed; each counter must agree with a plain count, "
    "and the wallet with the tables",
    LiveDay);
static const StepForm takeAllStep("take all that waits",
                                  "of quests, calendar, event, battle pass, adventure log and expedition",
                                  [](Testbed& game, const Step&) {
                                    // Does each deed as often as the table allows, so that no
                                    // chance decides which claims wait. The counters are not
                                    // checked here.
                                    DoDeeds(game, true);
                                    for (const Screen& screen : screens) TakeAll(game, screen);
                                  });
static const StepForm liveWildlyStep(
    "live wildly",
    "touches on the screens of what comes with the days, while the books are kept; then a "
    "kill, midnight, or some time away",
    LiveWildly);
static const StepForm gearStep("promise gear", "comes with most presents: the backend has to make it, and may fail",
                               [](Testbed& game, const Step&) { PromiseGear(game); });

}  // namespace Varnholt
