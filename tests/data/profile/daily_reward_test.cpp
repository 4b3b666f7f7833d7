/*
 * Checks how PlayerDailyReward::JoinClaims joins what two devices know of daily and weekly
 * rewards. The weekly test makes a record for each side from a Week and joins them both ways
 * round, so the order of the devices mustn't matter. The daily test sets the fields by hand, and
 * doctest runs its opening lines again for each subcase.
 */
#include "game/data/profile/daily_reward.h"

#include <doctest/doctest.h>

using namespace Varnholt;

namespace {

/// What one device knows of the presents of the week.
struct Week {
  DateTime monday;
  std::vector<bool> claimed;
  int points = 0;
};

PlayerDailyReward OnTuesday(const Week& week) {
  PlayerDailyReward daily;
  daily.dayInit = 7;
  daily.weekInit = PlayerDailyReward::DayNumber(week.monday);
  daily.listGiftClaimWeekly = week.claimed;
  daily.weeklyQuestXp = week.points;
  return daily;
}

}  // namespace

TEST_CASE("the presents of a week are paid once, whichever device claims them, and none is lost") {
  const DateTime never, last(2024, 12, 30), now(2025, 1, 6), nextCentury(2101, 1, 3);
  struct Case {
    const char* what;
    Week one, other, both;
  };
  // For the same Monday the claims are united and the higher points stay: 60 and 40 give 60, not
  // 100. For different Mondays the later week replaces the other whole, unless it lies after the
  // moment passed to JoinClaims, as the one in 2101 does.
  const Case cases[] = {
      {"claimed on both", {now, {true, false}, 60}, {now, {false, true}, 40}, {now, {true, true}, 60}},
      {"nobody has met a Monday so far", {never, {true}, 20}, {never, {false}, 50}, {never, {true}, 50}},
      {"only one has met the last Monday",
       {last, {true, true}, 90},
       {now, {false, true}, 40},
       {now, {false, true}, 40}},
      {"one has met the first Monday ever", {never, {true}, 90}, {last, {false}, 0}, {last, {false}, 0}},
      {"the clock of one was wrong",
       {nextCentury, {true, true}, 90},
       {now, {false, true}, 40},
       {now, {false, true}, 40}},
  };
  for (const Case& one : cases)
    for (bool isSwapped : {false, true}) {
      CAPTURE(one.what);
      CAPTURE(isSwapped);
      PlayerDailyReward daily = OnTuesday(isSwapped ? one.other : one.one);
      daily.JoinClaims(OnTuesday(isSwapped ? one.one : one.other), DateTime::UtcNow());
      CHECK(daily.listGiftClaimWeekly == one.both.claimed);
      CHECK(daily.weeklyQuestXp == one.both.points);
      CHECK(daily.weekInit == PlayerDailyReward::DayNumber(one.both.monday));
    }
}

TEST_CASE("what was done on a day counts for that day alone, wherever the backend stands") {
  const DateTime now = DateTime::UtcNow();
  const int day = now.DayOfYear();
  PlayerDailyReward today, before;
  today.latestUseAdsToAfkCollect = before.latestUseAdsToAfkCollect = now;
  today.currentAfkCollectByAdsSlot = 3;
  SUBCASE("chances used on another device") {
    today.JoinClaims(before, now, false);
    // With equal times the lower number wins, so chances spent elsewhere don't come back.
    CHECK(today.currentAfkCollectByAdsSlot == 0);
  }
  SUBCASE("those of an evening before") {
    // One second is enough: the later record keeps its 3, whether or not midnight lies in between.
    before.latestUseAdsToAfkCollect = now - TimeSpan::FromSeconds(1);
    today.JoinClaims(before, now, false);
    CHECK(today.currentAfkCollectByAdsSlot == 3);
  }
  SUBCASE("a calendar from seven months ago, or from the day after, in the west") {
    today.listClaimedDailyRewards = {1, 2}, before.listClaimedDailyRewards = {1};
    // The first is 210 days back, wrapped round the year: day 300 gives 90, day 100 gives 256. The
    // fields are set again in each round because JoinClaims works on today itself.
    for (int yearsDay : {day > 210 ? day - 210 : day + 156, day + 1}) {
      today.dateClaimDailyReward = day, today.dayClaimDailyReward = 2;
      before.dateClaimDailyReward = yearsDay, before.dayClaimDailyReward = 1;
      today.JoinClaims(before, now, false);
      CHECK(today.dayClaimDailyReward == 2);
    }
  }
}
