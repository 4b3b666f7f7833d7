/*
 * Runs the carnival event on a small configuration of quests, milestones and one pack, inside a
 * started game. Signing in moves the event's day on, game events raise the quest counters, claimed
 * quests give points, and points open milestones. The tests feed in days and events directly, then
 * compare the event's profile and the currencies held. Days are numbers within the year, as the
 * profile stores them.
 */
#include "game/progression/event/quest_carnival_controller.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/currency_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

GameResource Pay(CurrencyType type, int amount) { return {ItemCategory::Currency, int(type), amount}; }

/// A player of the event: two days with quests, three milestones, and a pack that can be bought three times.
struct Event7Days : DataFolder, StartedGame {
  Event7Days() {
    using enum DayCarnivalQuestType;
    GameCarnivalConfig config;
    // Quests 1 and 2 belong to day 0 and give 60 points each, just enough for the milestones at 60
    // and 120. Quest 3 wants the same hero upgrades as quest 1, but belongs to day 1.
    config.questDay = {
        {{}, 0, {{{}, 1, 60, 2, 9, {Pay(CurrencyType::Coin, 100)}, UpgradeHero}, {{}, 2, 60, 1, 9, {}, SpendGem}}},
        {{}, 1, {{{}, 3, 10, 2, 9, {Pay(CurrencyType::Coin, 10)}, UpgradeHero}}}};
    config.questPoints = {{{}, 0, 0, {}},
                          {{}, 1, 60, {Pay(CurrencyType::Soul, 100)}},
                          {{}, 2, 120, {Pay(CurrencyType::Soul, 100), Pay(CurrencyType::Coin, 1)}}};
    config.packs = {
        {{}, 7, 1, 3, PackPriceType::Currency, CurrencyType::Gem, 50, 90, "", {Pay(CurrencyType::Coin, 1000)}}};
    event.SetupData(config);
    Pass(1);  // until the sign-in knows the time
    // The started game may have signed in already, so the event's progress is wiped before the
    // fixture's own first sign-in.
    own = {};
    SignIn(today);
  }
  // dayOpenApp is written last, because the event must still find the previous day there while it
  // sets up the profile.
  void SignIn(int day) {
    event.SetupQuestProfile(day);
    Qov::QovApp::Instance().profile->dayOpenApp = day;
  }
  static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }
  static void Give(CurrencyType type, int amount) { CurrencyManager::Instance()->AddCurrency(type, amount, "", ""); }
  void Claim(int quest) { event.ClaimDailyQuestCarnival({quest}, nullptr, nullptr); }

  const int today = WorldTimeAPI::GetCurrentDateTime().DayOfYear();
  QuestCarnivalController& event = *QuestCarnivalController::Instance();
  PlayerCarnivalQuest& own = *QuestCarnivalController::Quest7DayCarnival();
};

}  // namespace

TEST_CASE_FIXTURE(Event7Days, "each day of play opens the next day of the event, once") {
  CHECK(own.listPlayerQuestItem.size() == 3);
  CHECK(own.countingDay == 0);
  // A second sign-in on the same day must not count.
  SignIn(today);
  CHECK(own.countingDay == 0);
  SignIn(today + 1);
  CHECK(own.countingDay == 1);
  Qov::QovApp::Instance().profile->dayOpenApp = today + 2;  // the game stays open over midnight
  // The day counts here, at midnight, and the sign-in after it must not add it again.
  EventDispatcher::PostEvent(EventID::NewDay);
  SignIn(today + 2);
  CHECK(own.countingDay == 2);
  // A small day number after a large one is still a new day, and a pause of any length adds only
  // one.
  SignIn(3);  // after New Year, and a long pause
  CHECK(own.countingDay == 3);
  CHECK(!event.IsLockedDay(3));
  CHECK(event.IsLockedDay(4));
}

TEST_CASE_FIXTURE(Event7Days,
                  "a sign-in gift counts for its day, also when it was taken before the event knew the day") {
  int& dayOfGift = Qov::QovApp::Instance().profile->dailyRewardProfile.dateClaimDailyReward;
  // The expected values equal countingDay, plus one when the day's gift has been taken: 0 + 0,
  // then 0 + 1 after the early gift, 1 + 0 on a day without one, 2 + 1 and 3 + 1.
  auto logins = [&] { return event.GetCurrentValue(DayCarnivalQuestType::Login); };
  CHECK(logins() == 0);
  own = {};
  dayOfGift = today;
  SignIn(today);
  CHECK(logins() == 1);
  SignIn(today + 1);
  CHECK(logins() == 1);
  dayOfGift = Qov::QovApp::Instance().profile->dayOpenApp = today + 2;
  EventDispatcher::PostEvent(EventID::NewDay);
  CHECK(logins() == 3);
  dayOfGift = today + 3;
  SignIn(today + 3);
  CHECK(logins() == 4);
}

TEST_CASE_FIXTURE(Event7Days, "what the player does counts for all days, and can be claimed when its day has come") {
  using enum DayCarnivalQuestType;
  own.countingDay = 3;
  Qov::QovApp::Instance().profile->rpgLevel = 5;
  Give(CurrencyType::Gem, 200);
  CurrencyManager::Instance()->RemoveCurrency(CurrencyType::Gem, 150, "", "");
  for (EventID done : {EventID::LevelUpHero, EventID::GetFreeResource, EventID::Login, EventID::QuickCollect,
                       EventID::ClearChapter, EventID::ObtainGear, EventID::LevelUpHero})
    EventDispatcher::PostEvent(done);
  // ClearChapter shows the profile's rpgLevel of 5 and not the single event; UpgradeHero has two
  // events. Login is 3 + 1 from the day set above, and SpendGem counts the 150 spent, not the 200
  // received.
  const std::pair<DayCarnivalQuestType, int> counted[] = {{ClearChapter, 5}, {UpgradeHero, 2}, {GetFreeResource, 1},
                                                          {AfkCollect, 1},   {ObtainGear, 1},  {Login, 4},
                                                          {SpendGem, 150}};
  for (const auto& [type, value] : counted) {
    CAPTURE(int(type));
    CHECK(event.GetCurrentValue(type) == value);
  }

  own.countingDay = 0;
  CHECK(event.CheckCanClaimDailyQuestCarnival(1));
  // Quest 3 has its two upgrades already and waits only for its day.
  CHECK(!event.CheckCanClaimDailyQuestCarnival(3));
  CHECK(event.HasRewardCanClaim());
  own.countingDay = 1;
  CHECK(event.CheckCanClaimDailyQuestCarnival(3));
}

TEST_CASE_FIXTURE(Event7Days, "quests and milestones pay once, whatever the taps, and one claim takes all milestones") {
  own.countingDay = 1;
  event.CompleteAllQuest();
  const int coins = Held(CurrencyType::Coin), souls = Held(CurrencyType::Soul);
  // Repeats and the unknown quest 99 add nothing: 60 + 60 points, and the 100 coins of quest 1
  // once.
  for (int quest : {1, 1, 2, 2, 99}) Claim(quest);
  CHECK(own.totalQuestXp == 120);
  CHECK(Held(CurrencyType::Coin) == coins + 100);

  std::vector<int> seen;
  for (int tap = 0; tap < 2; ++tap)
    event.ClaimDailyQuestCarnivalPoints({&event, [&](int index) { seen.push_back(index); }}, nullptr);
  CHECK(Held(CurrencyType::Soul) == souls + 200);
  // 100 coins from the quest and 1 from the second milestone.
  CHECK(Held(CurrencyType::Coin) == coins + 101);
  CHECK(event.CheckHasClaimDaiLyQuestCarnivalPoint(1));
  CHECK(event.CheckHasClaimDaiLyQuestCarnivalPoint(2));
  CHECK(!event.CheckHasClaimDaiLyQuestCarnivalPoint(0));  // pays nothing, and counts the points
  CHECK(!event.HasQuesCarnivalPointCanClaim());
  for (int list = 0; list < 2; ++list) {  // of the quest, then of the milestones
    // The milestone callback must wait until both reward lists have been collected, so nothing is
    // seen yet at the start of either round.
    CHECK(seen.empty());
    Pass(1);
    Press("Collect");
    Pass(1);
  }
  CHECK(seen == std::vector{1, 2});
}

TEST_CASE_FIXTURE(Event7Days, "a pack takes its price each time, and can't be had beyond its limit") {
  // Brings the gems to exactly 120, whatever the player started with.
  Give(CurrencyType::Gem, 120 - Held(CurrencyType::Gem));
  const int coins = Held(CurrencyType::Coin);
  const PackInDayCarnivalData pack = *event.GetPackDataByID(7);
  int refusals = 0;
  auto buy = [&] { event.BuyPackCarnival(pack, {&event, [&] { ++refusals; }}, nullptr); };
  // Two packs at 50 leave 20 gems, so the third tap is refused.
  for (int tap = 0; tap < 3; ++tap) buy();  // the gems are enough for two
  CHECK(event.GetTimeBuyPackCarnival(7) == 2);
  CHECK(refusals == 1);
  Give(CurrencyType::Gem, 1000);
  // Now the gems suffice, but the limit of three allows just one more: 20 + 1000 - 50.
  for (int tap = 0; tap < 3; ++tap) buy();
  CHECK(event.GetTimeBuyPackCarnival(7) == 3);
  CHECK(!event.CheckCanBuyPackCarnival(7));
  CHECK(Held(CurrencyType::Coin) == coins + 3000);
  CHECK(Held(CurrencyType::Gem) == 1020 - 50);
}

TEST_CASE("whoever has yet to sign in for the event is led to the day's present") {
  DataFolder device;
  AtHome home(2);
  // Starts from the home screen and has one second to bring up the present.
  QuestCarnivalController::QuestGo(DayCarnivalQuestType::Login);
  home.Pass(1);
  CHECK(FindNode("Present1"));
}
