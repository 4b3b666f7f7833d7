/*
 * Tests when a player's day begins and ends, with a clock and a time zone that the tests set
 * themselves. Traveller's At moves both, stores the day that PlayerDay gives in the profile, lets
 * PlayerDay keep it, and returns what holds there. The profile carries over from one At to the
 * next, so the order of the calls within a test is part of what it checks.
 */
#include "game/core/time/player_day.h"

#include "game/backend/qov_app.h"
#include "game/core/time/world_time_api.h"
#include "tests/drivers/clocks.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

/// Looks at the day where they are, as the game does all the time.
struct Traveller {
  Traveller() {
    Qov::QovApp::Instance().profile = std::make_shared<VnUserProfile>();
    Qov::QovApp::Instance().isLoggedIn = true;
  }
  // The zone that At has set would otherwise stay in force for the tests that follow.
  ~Traveller() { SetTimeZone(""); }

  /// Gives the day of the month, and the hours that are left of it.
  std::string At(const DateTime& utc, const char* place) {
    SetTimeZone(place);
    WorldTimeAPI::SetCurrentUtc(utc.As(DateTime::Kind::Utc));
    // Today() is worked out before the assignment, so it can still see the dayOpenApp of the
    // previous call, or the one that a test has put there.
    Qov::QovApp::Instance().profile->dayOpenApp = PlayerDay::Today();
    PlayerDay::Keep();
    CHECK(PlayerDay::Watch().Date() == PlayerDay::Date());
    return std::to_string(PlayerDay::Date().Day()) + ", " +
           std::to_string(int((PlayerDay::Tomorrow() - utc).TotalHours()));
  }

  TestLoop loop;
};

}  // namespace

TEST_CASE("a day ends at midnight where the player lives, also when clocks change") {
  // Written out: governments change them, and the machine's updates with them.
  constexpr const char *berlin = "CET-1CEST,M3.5.0,M10.5.0/3", *beirut = "EET-2EEST,M3.5.0/0,M10.5.0/0",
                       *havana = "CST5CDT,M3.2.0/0,M11.1.0/1", *kolkata = "IST-5:30";
  struct {
    const char* place;
    // The pair encloses one local day, which need not have 24 hours: the first Berlin one has 23,
    // the second 25.
    DateTime before, after;  // midnight, UTC
  } const cases[] = {
      {berlin, DateTime(2027, 3, 27, 23), DateTime(2027, 3, 28, 22)},
      {berlin, DateTime(2027, 10, 30, 22), DateTime(2027, 10, 31, 23)},
      {beirut, DateTime(2027, 3, 26, 22), DateTime(2027, 3, 27, 22)},    // the next day begins at one
      {beirut, DateTime(2027, 10, 29, 21), DateTime(2027, 10, 30, 22)},  // the hour before midnight comes twice
      {havana, DateTime(2027, 3, 13, 5), DateTime(2027, 3, 14, 5)},
      {havana, DateTime(2027, 11, 7, 4), DateTime(2027, 11, 8, 5)},
      {kolkata, DateTime(2027, 12, 30, 18, 30), DateTime(2027, 12, 31, 18, 30)},
  };
  for (const auto& one : cases) {
    CAPTURE(one.place);
    CAPTURE(one.before.ToIso());
    Traveller player;
    // Three hours before the first midnight the count is taken as the base for the numbers below.
    player.At(one.before - TimeSpan::FromHours(3), one.place);
    const int before = PlayerDay::Number();
    for (DateTime time = one.before - TimeSpan::FromMinutes(150); time < one.after + TimeSpan::FromMinutes(150);
         time = time + TimeSpan::FromMinutes(10)) {
      player.At(time, one.place);
      // Both comparisons count as 0 or 1, and midnight itself belongs to the new day.
      const int passed = (time >= one.before) + (time >= one.after);
      CHECK_MESSAGE(PlayerDay::Number() == before + passed, time.ToIso());
      const DateTime next = passed == 0 ? one.before : passed == 1 ? one.after : one.after + TimeSpan::FromDays(1);
      if (passed < 2) CHECK(PlayerDay::Tomorrow() == next);
    }
  }
}

TEST_CASE("a journey begins no day and takes none away") {
  Traveller player;
  const auto at = [](int day, int hour) { return DateTime(2027, 3, day, hour); };
  CHECK(player.At(at(9, 20), "+1") == "9, 3");
  SUBCASE("to the west the day goes on, over midnight at home, and the way back gives the hours back") {
    CHECK(player.At(at(10, 0), "+1") == "10, 23");
    // It is 20:00 on the ninth there, but the tenth has begun and isn't taken back. It lasts until
    // midnight after the tenth in the new place, 5:00 UTC on the eleventh, hence 28 hours.
    CHECK(player.At(at(10, 1), "-5") == "10, 28");  // where it is still the ninth
    CHECK(player.At(at(11, 4), "-5") == "10, 1");
    // At home it is 5:00 on the eleventh, yet the day keeps the end that it got in the west.
    CHECK(player.At(at(11, 4), "+1") == "10, 1");
    CHECK(player.At(at(11, 5), "+1") == "11, 18");
  }
  SUBCASE("to the east it ends as it would have at home, unless it is the same day there") {
    CHECK(player.At(at(9, 21), "+9") == "9, 2");  // where it is the tenth
    CHECK(player.At(at(9, 23), "+9") == "10, 16");
    // Both places have the tenth, so the new place's midnight counts: from 15:00 there, nine hours
    // are left.
    CHECK(player.At(at(10, 3), "+12") == "10, 9");
  }
  SUBCASE("no number of changes adds a day") {
    // At this moment it is the tenth at +14 and the ninth at -11, so each change crosses a date.
    for (int change = 0; change < 10; ++change) player.At(at(9, 21), change % 2 ? "-11" : "+14");
    CHECK(player.At(at(9, 22), "+1") == "9, 1");
  }
}

TEST_CASE("a day that an older phone, or a wrong clock, has counted") {
  Traveller player;
  VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  const DateTime noon(2027, 3, 9, 12);
  struct {
    const char* what;
    // Noon is on day 68 of 2027, so 67 is yesterday and 69 tomorrow. A number 364 days back is 10
    // March 2026, also day 69, which is why that pair means a day long gone and not tomorrow.
    int number, day;  // counted, and of the year
    const char* shown;
  } const cases[] = {
      {"nobody has counted", 0, 0, "9, 12"},
      {"an older phone, yesterday", 0, 67, "9, 12"},
      {"an older phone, east of here", 0, 69, "10, 36"},
      {"the same, after this one", PlayerDailyReward::DayNumber(noon), 69, "10, 36"},
      {"the same, when it was the last one before a year's rest", PlayerDailyReward::DayNumber(noon) - 364, 69,
       "9, 12"},
      {"a clock that was years off", PlayerDailyReward::DayNumber(noon) + 700, 38, "9, 12"},
  };
  for (const auto& one : cases) {
    INFO(one.what);
    profile.dailyRewardProfile.dayNumber = one.number;
    profile.dayOpenApp = one.day;
    CHECK(player.At(noon, "+0") == one.shown);
  }
}

TEST_CASE("the next day lies ahead, also while nobody knows how many have passed") {
  Traveller player;
  const DateTime noon(2027, 3, 9, 12);
  player.At(noon, "+0");
  NewNode("clock")->Add<WorldTimeAPI>();  // nobody has answered it
  CHECK(player.At(noon + TimeSpan::FromDays(5), "+0") == "9, 12");
  // Midnight at +9 would be three hours away, but the day still ends twelve hours on, as it did
  // before the change of place.
  CHECK(player.At(noon + TimeSpan::FromDays(5), "+9") == "9, 12");
}
