/*
 * Works the screen for quests and sign-in presents from the home screen, by presses and tab
 * changes, with frames run in between so that the screen can follow. It covers payment under
 * repeated presses, a clock that arrives after the screen was opened, and the medals that fly off
 * when the screen closes.
 */
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/economy/currency_manager.h"
#include "game/home/home_ui.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

TEST_CASE("a present is paid once, however many fingers take it") {
  DataFolder device;
  AtHome home(5);
  // Takes away the date of the last claim, so that the first present can be taken today.
  Qov::QovApp::Instance().profile->dailyRewardProfile.dateClaimDailyReward = 0;
  // The calendar has two days, which is why no Present3 may appear.
  DailyRewardManager::Instance()->LoadDailyRewardConfigs(
      {{1, {{ItemCategory::Currency, int(CurrencyType::Coin), 7}}}, {2, {}}});
  HomeUI::OpenQuestAndDailyReward(TabSelected::TabDailyReward);
  home.Pass(1);
  CHECK(!FindNode("Present3"));
  const int before = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin);
  // Three presses fall into the same frame and a fourth comes a second later. The 7 coins of the
  // table are worth 15 in this chapter, so a second payment would show as 30.
  for (int finger = 0; finger < 3; ++finger) Press("Present1");
  home.Pass(1);
  Press("Present1");
  home.Pass(1);
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin) == before + 15);  // in the sixth chapter
  CHECK(DailyRewardManager::HasClaimDailyReward(1));
  CHECK(!DailyRewardManager::HasClaimDailyReward(2));
}

TEST_CASE("screens that are open before the game's clock has its time follow the day it brings") {
  DataFolder device;
  AtHome home(5);
  // Without this node the game has no time of its own until a new clock is added further down.
  Destroy(WorldTimeAPI::Instance());
  home.Frame();
  VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  const int yesterday = PlayerDay::Today() - 1;
  PlayerDailyReward& daily = profile.dailyRewardProfile;
  DailyRewardManager::Instance()->LoadDailyRewardConfigs({{1, {{ItemCategory::Currency, int(CurrencyType::Coin), 7}}}});
  // Everything is left as a player would have left it yesterday: the calendar's one present taken
  // and all quests claimed. On a new day both have to open again, the calendar because nothing of
  // it is left.
  daily.dayClaimDailyReward = 1, daily.listClaimedDailyRewards = {1};
  daily.dateClaimDailyReward = daily.dayInit = profile.dayOpenApp = yesterday;
  for (PlayerQuestItem& quest : daily.listPlayerQuestItem) quest.hasClaim = true;
  // The state is loaded as a new profile object, as signing in would do. The references profile
  // and daily belong to the old one from here on, so nothing below may use them.
  Qov::QovApp::Instance().profile = std::make_shared<VnUserProfile>(profile);
  AuthenticationManager::Instance()->LoadPlayerProfile(AuthenticationManager::DEFAULT_USER_ID,
                                                       Qov::QovApp::Instance().profile);
  HomeUI::OpenQuestAndDailyReward(TabSelected::TabDailyReward);
  home.Pass(1);
  // As long as there is no time, the date in the profile isn't held to be over: the present stays
  // claimed and no quest offers Go.
  CHECK(Inside("Present1", "Claimed").IsActive());
  CHECK(!DailyRewardManager::HasRewardCanClaim());
  TabQuestAndDailyReward::Instance()->SwitchTab(TabSelected::TabQuest);
  home.Pass(0.5f);
  CHECK(!FindNode("Go"));

  // The quest tab stays open while the clock loads, so its Go buttons have to appear without the
  // tab being opened again. The other tab is then looked at as well.
  NewNode("clock")->Add<WorldTimeAPI>();
  while (!WorldTimeAPI::Instance()->IsTimeLoaded()) home.Frame();
  home.Pass(0.1f);
  CHECK(FindNode("Go"));
  TabQuestAndDailyReward::Instance()->SwitchTab(TabSelected::TabDailyReward);
  home.Pass(0.1f);
  CHECK(!Inside("Present1", "Claimed").IsActive());
  CHECK(DailyRewardManager::CanClaimDailyReward(1));
}

TEST_CASE("the quest points of a visit fly home as it ends, once the battle pass is there to take them") {
  // In the first chapter the 30 points send no medals; in the sixth they fly as 10 medals, and 3
  // points as 3.
  DataFolder device;
  struct {
    int chapter, points;
    size_t medals;
  } visits[] = {{0, 30, 0}, {5, 30, 10}, {5, 3, 3}, {5, 0, 0}};
  for (const auto& visit : visits) {
    CAPTURE(visit.chapter);
    CAPTURE(visit.points);
    AtHome home(visit.chapter);
    HomeUI::OpenQuestAndDailyReward(TabSelected::TabQuest);
    home.Pass(1);
    // The points are put in directly, in place of claiming quests during the visit.
    TabQuestAndDailyReward::Instance()->battlePassTrophy = visit.points;
    TabQuestAndDailyReward::Instance()->Close();
    // Short enough that the medals are still in the air, long enough that the screen itself is
    // gone.
    home.Pass(0.3f);
    CHECK(FindAll<CurrencyIconPoolMember>().size() == visit.medals);
    CHECK(!TabQuestAndDailyReward::Exists());
  }
}
