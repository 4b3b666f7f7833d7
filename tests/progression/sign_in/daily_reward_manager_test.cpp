/*
 * Checks which present of the sign-in calendar is open for a given state of the profile, and how
 * claiming moves it on. Two sorts of numbers meet here: days of the calendar, from 1 to lastDay,
 * and dates as PlayerDay gives them. The calendar is loaded first, then the manager needs frames
 * to get set up before presents are claimed.
 */
#include "game/progression/sign_in/daily_reward_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

constexpr int lastDay = 3;

PlayerDailyReward& Progress() { return Qov::QovApp::Instance().profile->dailyRewardProfile; }

void SetUpCalendar() {
  std::vector<DailyRewardDay> days;
  for (int day = 1; day <= lastDay; ++day)
    days.push_back({day, {{ItemCategory::Currency, int(CurrencyType::Coin), day}}});
  DailyRewardManager::Instance()->LoadDailyRewardConfigs(days);
}

/// 0 when there is none.
int OpenDay() {
  for (const DailyRewardDay& one : DailyRewardManager::Instance()->GetDailyRewardData())
    if (DailyRewardManager::CanClaimDailyReward(one.day)) return one.day;
  return 0;
}

}  // namespace

TEST_CASE("the calendar goes on day by day, and begins anew once nothing of it is left") {
  DataFolder device;
  StartedGame game;
  SetUpCalendar();
  // A date from last December has a greater number than today's in January. The manager therefore
  // has to ask whether the dates differ, not which is greater.
  const int today = PlayerDay::Today(), lateLastYear = today + 1;
  // Fields are the last day claimed, the days claimed, the date of that claim and the day expected
  // to be open, 0 for none. With 1 and 2 claimed, today's date gives 0 and another date gives 3.
  // With all three claimed, another date gives 1 again. The greatest int is there because adding
  // one to it would overflow.
  struct {
    const char* player;
    int last;
    std::vector<int> claimed;
    int date, open;
  } cases[] = {
      {"new", 0, {}, -1, 1},
      {"back after New Year", 2, {1, 2}, lateLastYear, 3},
      {"has been here today", 2, {1, 2}, today, 0},
      {"at the end today", 3, {1, 2, 3}, today, 0},
      {"at the end on another day", 3, {1, 2, 3}, lateLastYear, 1},
      {"beyond the end, as it was longer", 7, {1, 2, 3, 4, 5, 6, 7}, lateLastYear, 1},
      {"damaged: the next day is taken", 1, {1, 2, 3}, lateLastYear, 1},
      {"damaged: nowhere", std::numeric_limits<int>::max(), {}, lateLastYear, 1},
  };
  for (const auto& one : cases) {
    CAPTURE(one.player);
    Progress().dayClaimDailyReward = one.last;
    Progress().listClaimedDailyRewards = one.claimed;
    Progress().dateClaimDailyReward = one.date;
    // Signing in takes several frames, so the task is held in a variable and frames are run until
    // it is done.
    const Task<> signIn = DailyRewardManager::Instance()->OnLoadProfileSuccess();
    while (!signIn.IsDone()) game.Frame();
    CHECK(OpenDay() == one.open);
    CHECK(DailyRewardManager::HasRewardCanClaim() == (one.open > 0));
  }
}

TEST_CASE("after the last present the next day brings the first one, with the game open") {
  DataFolder device;
  StartedGame game;
  SetUpCalendar();
  while (!DailyRewardManager::IsSetUp()) game.Frame();
  Progress().dayClaimDailyReward = lastDay - 1;
  Progress().listClaimedDailyRewards = {1, 2};
  CHECK(DailyRewardManager::Instance()->ClaimDailyReward(lastDay, PlayerDay::Today()));
  game.Pass(2);
  CHECK(OpenDay() == 0);
  // The profile isn't loaded again here: the running game has to notice the new date by itself and
  // start the calendar over.
  WorldTimeAPI::SetCurrentUtc(WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromDays(1));
  game.Pass(2);
  CHECK(OpenDay() == 1);
}

TEST_CASE("a present taken at midnight is yesterday's, and leaves today's") {
  DataFolder device;
  StartedGame game;
  SetUpCalendar();
  DailyRewardManager& calendar = *DailyRewardManager::Instance();
  while (!DailyRewardManager::IsSetUp()) game.Frame();
  const int today = PlayerDay::Today();
  // The second argument is the date the present belongs to. Day 1 goes to yesterday, so day 2 is
  // still open today; once that is taken, day 3 is refused for the same date.
  CHECK(calendar.ClaimDailyReward(1, today - 1));
  CHECK(!calendar.ClaimDailyReward(1, today - 1));
  CHECK(OpenDay() == 2);
  CHECK(calendar.ClaimDailyReward(2, today));
  CHECK(!calendar.ClaimDailyReward(3, today));
  CHECK(!DailyRewardManager::HasRewardCanClaim());
  // A date other than the last one is enough, even an earlier one. With that the calendar is
  // complete and its last date is yesterday, so today opens day 1.
  CHECK(calendar.ClaimDailyReward(lastDay, today - 1));
  CHECK(OpenDay() == 1);
}
