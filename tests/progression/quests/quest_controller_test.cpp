/*
 * Plays the daily quests inside a running game. Tables go in through SetupData, a day is begun
 * with SetupQuestProfile, events move the quests, and the outcome is read from the player's
 * PlayerDailyReward. Tables come before the day, because beginning a day fills the player's list
 * from them. Controller, clock and profile are shared through singletons, so a test sets up what
 * it depends on before it looks. Claims of points are answered some frames later, and much of the
 * last test is about what may happen in between.
 */
#include "game/progression/quests/quest_controller.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/image_view.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/chapter_pay.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_claim.h"
#include "game/gear/gear_manager.h"
#include "game/progression/quests/item_ui_quest.h"
#include "tests/drivers/testbed.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

QuestController& Quests() { return *QuestController::Instance(); }
PlayerDailyReward& Today() { return *QuestController::TodayQuest(); }

// The value often is how many times the deed is wanted, and score is what the finished quest adds
// to the day's and the week's points.
GameDailyQuestItemConfig Quest(int id, QuestType type, int often, int score = 10) {
  GameDailyQuestItemConfig quest;
  quest.id = id, quest.questType = int(type), quest.easyValue = often, quest.questScore = score;
  return quest;
}

GameDailyQuestPointConfig Milestone(int points, std::vector<GameResource> pays) {
  GameDailyQuestPointConfig milestone;
  milestone.scoreRequest = points, milestone.rewards = std::move(pays);
  return milestone;
}

GameResource Some(CurrencyType type, int amount) { return {ItemCategory::Currency, int(type), amount}; }

// The date is taken as local time and turned into UTC for the clock, so the player's calendar
// shows the wanted day in whatever time zone the test runs. dayOpenApp is written last:
// SetupQuestProfile still finds the day of the previous visit in the profile.
void BeginOn(DateTime day) {
  WorldTimeAPI::SetCurrentUtc(day.As(DateTime::Kind::Local).ToUtc());
  Quests().SetupQuestProfile(day.DayOfYear());
  Qov::QovApp::Instance().profile->dayOpenApp = day.DayOfYear();
}

/// The kinds that have moved, and how far.
std::string Counted() {
  std::string counted;
  // Entries whose quest is gone from the table give a null item and are passed over. The order is
  // that of the player's list, and every part ends with a blank, which is why the expected strings
  // end with one too.
  for (const PlayerQuestItem& quest : Today().listPlayerQuestItem)
    if (const QuestItem* item = Quests().GetQuestFromPlayerQuest(quest); item && quest.currentValue != 0)
      counted +=
          EnumToText(TypeOf<QuestType>(), int64_t(item->questType)) + " " + std::to_string(quest.currentValue) + " ";
  return counted;
}

// One quest for every name in the enum, with the enum value plus one as its id, so a kind added
// later is covered without touching the tests. The goal of 5 lies below amounts such as 37 or 1500
// on purpose: progress is expected to run past the goal uncut.
void BeginWithEachKind() {
  std::vector<GameDailyQuestItemConfig> all;
  for (const auto& [name, type] : TypeOf<QuestType>().names) all.push_back(Quest(int(type) + 1, QuestType(type), 5));
  Quests().SetupData(all, {}, {});
  BeginOn({2031, 3, 4});
}

}  // namespace

TEST_CASE("each kind of quest has a picture") {
  DataFolder device;
  StartedGame game;
  BeginWithEachKind();
  CHECK(Today().listPlayerQuestItem.size() == TypeOf<QuestType>().names.size());
  // A row is built for every quest as the screen would do it. The node name Picture ties the test
  // to the layout of quest_row: if the node is renamed, the name here has to follow. A kind
  // without a sprite is reported by its enum name.
  for (const PlayerQuestItem& quest : Today().listPlayerQuestItem) {
    Node& row = *Copy(GetAsset<Node>("progression/quests/quest_row"));
    row.Get<ItemUIQuest>()->SetData(quest);
    for (const ImageView* picture : row.GetAllInChildren<ImageView>(true))
      if (picture->node->name == "Picture")
        CHECK_MESSAGE(picture->GetSprite(),
                      EnumToText(TypeOf<QuestType>(), int64_t(Quests().GetQuestFromPlayerQuest(quest)->questType)));
  }
}

TEST_CASE("quests of the campaign can be done once all of it is won") {
  DataFolder device;
  AtHome home(29);
  QuestController::QuestGo(QuestType::PlayPve);
  // The scene gets a second to load before it is looked for.
  home.Pass(1);
  CHECK(AddressableSceneManager::IsSceneLoaded(SceneName::UIPVE));
}

TEST_CASE("what the player does counts for the quests of its kind, also beside one that is gone from the table") {
  DataFolder device;
  StartedGame game;
  BeginWithEachKind();
  // Table ids are enum values plus one, so 4711 finds no quest. Whoever handles an event has to
  // step over such an entry and still count for its neighbours.
  Today().listPlayerQuestItem.push_back({.id = 99, .questId = 4711});

  // Events without an amount count one, those with an int count that amount. A gear type or a bool
  // is no amount: Weapon counts one, and true for OpenChest moves OpenFreeChest as well. Five
  // ticket events feed the single kind SpendGameModeTicket. The payload's type matters, since
  // std::any hands a value back only as exactly the type that was put in.
  struct {
    EventID event;
    std::any payload;
    std::string counted;
  } deeds[] = {
      {EventID::PlayPve, {}, "PlayPve 1 "},
      {EventID::GetFreeResource, {}, "GetFreeResource 1 "},
      {EventID::LevelUpHero, {}, "UpgradeHero 1 "},
      {EventID::DefeatCreep, 37, "DefeatCreep 37 "},
      {EventID::DestroyBuilding, {}, "DestroyBuilding 1 "},
      {EventID::Login, {}, "Login 1 "},
      {EventID::UpdateGear, GearType::Weapon, "UpdateGear 1 "},
      {EventID::SpendGems, 80, "SpendGems 80 "},
      {EventID::SpendGold, 1500, "SpendGold 1500 "},
      {EventID::SpendStamina, 5, "SpendStamina 5 "},
      {EventID::OpenChest, false, "OpenChest 1 "},
      {EventID::OpenChest, true, "OpenChest 1 OpenFreeChest 1 "},
      {EventID::ScrapGear, 3, "ScrapGear 3 "},
      {EventID::SpendDefenderTicket, {}, "SpendGameModeTicket 1 "},
      {EventID::SpendSoulRushTicket, {}, "SpendGameModeTicket 1 "},
      {EventID::SpendGoldRushTicket, {}, "SpendGameModeTicket 1 "},
      {EventID::SpendTowerModeTicket, {}, "SpendGameModeTicket 1 "},
      {EventID::SpendPvpTicket, {}, "SpendGameModeTicket 1 "},
      {EventID::UpgradeDefenderTower, {}, "UpgradeDefenderTower 1 "},
      {EventID::LoseGame, {}, "LoseGame 1 "},
      {EventID::OpenRelic, {}, "OpenRelic 1 "},
  };
  for (const auto& deed : deeds) {
    EventDispatcher::PostEvent(deed.event, nullptr, deed.payload);
    CHECK(Counted() == deed.counted);
    // Progress is wiped after every deed, so the next string shows what that one event did and
    // nothing added up from before.
    for (PlayerQuestItem& quest : Today().listPlayerQuestItem) quest.Reset();
  }
}

TEST_CASE("quests and their points begin anew each day, those of the week on a Monday") {
  DataFolder device;
  StartedGame game;
  Quests().SetupData({Quest(1, QuestType::PlayPve, 3)}, {}, {});
  const DateTime thursday(2031, 1, 2), friday(2031, 1, 3), monday(2031, 1, 6), newYear(2031, 1, 1),
      lastDay(2030, 12, 31);
  // isKept stands for the day's progress and points, isWeekKept for the week's points and claimed
  // gifts. Days are compared as days of the year: from 31 December to 1 January the number falls
  // from 365 to 1, which must still count as a new day. That New Year is a Wednesday, so the week
  // goes on.
  struct {
    const char* how;
    DateTime before, now;
    bool isKept, isWeekKept;
  } visits[] = {
      {"twice a day", thursday, thursday, true, true},
      {"the next day", thursday, friday, false, true},
      {"on a Monday", friday, monday, false, false},
      {"after New Year", lastDay, newYear, false, true},
  };
  for (const auto& visit : visits) {
    CAPTURE(visit.how);
    BeginOn(visit.before);
    // A quest done 2 times out of 3, 40 points and a claimed weekly gift at index 1 are what the
    // second visit finds. On the next day the 2 and the day's 40 become 0, while the week's 40 and
    // the gift stay.
    Today().listPlayerQuestItem = {{.id = 0, .questId = 1, .currentValue = 2, .diff = 0}};
    Today().todayQuestXp = Today().weeklyQuestXp = 40;
    Today().listGiftClaimWeekly = {false, true, false, false, false};
    BeginOn(visit.now);
    CHECK(Today().listPlayerQuestItem.at(0).currentValue == (visit.isKept ? 2 : 0));
    CHECK(Today().todayQuestXp == (visit.isKept ? 40 : 0));
    CHECK(Today().weeklyQuestXp == (visit.isWeekKept ? 40 : 0));
    CHECK(Quests().CheckHasClaimDaiLyQuestPointWeekly(1) == visit.isWeekKept);
  }

  Quests().SetupData({Quest(1, QuestType::Login, 1)}, {}, {});
  // No Login event is posted here, so the expected 1 has to come from beginning the day, for a
  // player whose sign-in date is already that day.
  Today().dateClaimDailyReward = friday.DayOfYear();  // before the list of that day is there
  BeginOn(friday);
  CHECK(Today().listPlayerQuestItem.at(0).currentValue == 1);

  Today().weeklyQuestXp = 40;
  Qov::QovApp::Instance().profile->dayOpenApp = friday.DayOfYear();  // another phone's, which has begun the Monday
  BeginOn(monday);
  CHECK(Today().weeklyQuestXp == 40);
}

TEST_CASE("a quest gives its points once, and all milestones reached pay together") {
  Testbed game("--player regular --size 54x96");
  game.Do("wait Heroes 60\npass 2");
  auto held = [](CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); };
  const int coins = held(CurrencyType::Coin), gems = held(CurrencyType::Gem);
  const GameResource gear{ItemCategory::Gear, 11, 1};
  // The second list holds the day's milestones, the third the week's. Both quests together give 20
  // + 30 = 50 points, which reaches 20 and 50 exactly and misses 51 by one; its 1000 gems would
  // show at once if the limit were off. The milestone at 0 has no rewards and doesn't count as
  // something to claim.
  Quests().SetupData({Quest(1, QuestType::LoseGame, 1, 20), Quest(2, QuestType::OpenRelic, 1, 30)},
                     {Milestone(0, {}), Milestone(20, {Some(CurrencyType::Coin, 100)}),
                      Milestone(50, {Some(CurrencyType::Coin, 50), Some(CurrencyType::Gem, 7)}),
                      Milestone(51, {Some(CurrencyType::Gem, 1000)})},
                     {Milestone(0, {}), Milestone(50, {gear, gear})});
  // The day stays the same, so the old list is emptied by hand to have it filled from the new
  // table.
  Today().listPlayerQuestItem.clear();
  Quests().SetupQuestProfile(Qov::QovApp::Instance().profile->dayOpenApp);
  CHECK(!QuestController::HasRewardCanClaim());
  for (int more = 0; more < 2; ++more) {
    EventDispatcher::PostEvent(EventID::LoseGame);
    EventDispatcher::PostEvent(EventID::OpenRelic);
  }
  CHECK(QuestController::HasRewardCanClaim());
  // These copies are taken before the claims and go on saying unclaimed. In the second round
  // ClaimDailyQuest therefore has to judge by the profile's own entry, or the points would be 100
  // instead of 50.
  const std::vector<PlayerQuestItem> quests = Today().listPlayerQuestItem;
  for (int twice = 0; twice < 2; ++twice)
    for (const PlayerQuestItem& quest : quests) Quests().ClaimDailyQuest(quest);
  CHECK(Today().todayQuestXp == 50);
  CHECK(Today().weeklyQuestXp == 50);

  // The second call comes before a frame has passed, while the first claim is still under way.
  for (int twice = 0; twice < 2; ++twice) Quests().ClaimDailyQuestPoints(nullptr, nullptr);
  game.Do("pass 1");
  // Coins are scaled to the player's chapter per milestone and then added, as rounding could make
  // one scaled 150 differ. The gems arrive as they stand in the table.
  CHECK(held(CurrencyType::Coin) == coins + ChapterPay::ForPlayer(Some(CurrencyType::Coin, 100)).amount +
                                        ChapterPay::ForPlayer(Some(CurrencyType::Coin, 50)).amount);
  CHECK(held(CurrencyType::Gem) == gems + 7);
  // Scaling must work on a copy. Written back into the table, the amount would be scaled again
  // with the next claim.
  CHECK(Quests().ListQuestPoint()[1].listReward[0].amount == 100);
  CHECK(!QuestController::HasRewardCanClaim());

  auto gears = [] { return GearManager::Instance()->GetAllItemGear().size(); };
  const size_t before = gears();
  // doctest runs the whole test again for every subcase, so both start from a fresh game with the
  // weekly gifts unclaimed.
  SUBCASE("also when midnight comes before the answer, which marks nothing of the new day") {
    Quests().ClaimDailyQuestPointsWeekly(nullptr, nullptr);
    BeginOn({2031, 1, 6});  // a Monday
    // The new week reaches the same milestone while last week's claim is still unanswered. The
    // answer may bring two gears, not four, and must leave the new week's gift at index 1 open.
    Today().weeklyQuestXp = 50;
    Quests().ClaimDailyQuestPointsWeekly(nullptr, nullptr);
    CHECK(game.RunUntil([&] { return gears() > before; }, 60));
    CHECK(gears() == before + 2);
    CHECK(Today().dayInit == 6);
    CHECK(Quests().CheckCanClaimDailyQuestPointWeekly(1));
  }
  SUBCASE("also when no answer came until midnight: the next claim brings it") {
    game.Do("mood backend refuses");
    Quests().ClaimDailyQuestPointsWeekly(nullptr, nullptr);
    BeginOn({2031, 1, 6});
    CHECK(game.RunUntil([] { return !IsBeingClaimed("weekly_quest"); }, 60));
    CHECK(gears() == before);
    game.Do("mood backend works");
    // Monday has emptied the weekly points, yet there is something to claim: the refused claim of
    // last week is still owed. The day's points have no part in it.
    CHECK(Quests().HasWeeklyPointsToClaim());
    CHECK(!Quests().HasPointsToClaim());
    CHECK(QuestController::HasRewardCanClaim());
    // The first round brings the two gears that are owed, the second must not bring them again.
    for (int twice = 0; twice < 2; ++twice) {
      Quests().ClaimDailyQuestPointsWeekly(nullptr, nullptr);
      game.Do("pass 10");
      CHECK(gears() == before + 2);
      CHECK(!Quests().HasWeeklyPointsToClaim());
    }
    CHECK(!QuestController::HasRewardCanClaim());
  }
}
