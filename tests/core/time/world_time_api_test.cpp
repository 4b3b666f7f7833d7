/*
 * Tests where the game's clock gets its time: from the Date header of a web site, from the JSON of
 * a cloud function, from what an earlier start has learned, or from the device. A local TestServer
 * plays both servers, and the tests run frames until IsTimeLoaded. Device goes through several
 * starts of the app with one data folder, moving the time that has passed and the device's date
 * separately.
 */
#include "game/core/time/world_time_api.h"

#include "engine/format/clock_ahead.h"
#include "engine/time/device_clock.h"
#include "game/data/saves/core_data.h"
#include "game/startup/cloud_time.h"
#include "tests/engine/add_with.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_server.h"

using namespace Varnholt;

TEST_CASE("the clock asks a web site, then our own function, then believes the device") {
  ExpectError("Failed to parse date string");
  ExpectError("Server time: ");
  const DateTime expected(2025, 1, 7, 8, 5, 9, DateTime::Kind::Utc);
  struct {
    // An empty date leaves the header out. The second one has the weekday written in full, which
    // fails to parse and sends the clock on to the function; the third answer, 15:05:09 at +07:00,
    // is the same moment as 08:05:09 UTC.
    const char *date, *answer;
    bool isKnown;
  } cases[] = {
      {"Tue, 07 Jan 2025 08:05:09 GMT", "", true},
      {"Tuesday, 07 Jan 2025 08:05:09 GMT", R"({"utc": "2025-01-07T08:05:09Z", "unix": 1736237109})", true},
      {"", R"({"utc": "2025-01-07T15:05:09+07:00"})", true},
      {"", R"({"utc": "soon"})", false},
      {"", "<html>", false},
  };
  for (const auto& one : cases) {
    CAPTURE(one.date);
    CAPTURE(one.answer);
    DataFolder folder;
    TestServer game;
    game.server.Get("/", [&](const httplib::Request& request, httplib::Response& response) {
      CHECK(request.method == "HEAD");
      if (*one.date) response.set_header("Date", one.date);
    });
    game.server.Get("/time", [&](const httplib::Request&, httplib::Response& response) {
      response.set_content(one.answer, "application/json");
    });
    Node* node = NewNode("clock");
    auto* clock = &AddWith<WorldTimeAPI>(
        *node, R"({"googleUrl": ")" + game.root + R"(/", "cloudTimeFuncUrl": ")" + game.root + R"(/time"})");
    while (!clock->IsTimeLoaded()) game.Frame();

    // Where the function's answer was used, CloudTime now asks the same address, and the clock
    // must still agree with it.
    if (one.isKnown && *one.answer) AddWith<CloudTime>(*NewNode("doubts"), R"({"url": ")" + game.root + R"(/time"})");
    game.Frame(2);
    const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime();
    // Without a usable answer the device's own time is the measure.
    const double ahead = (now - (one.isKnown ? expected : DateTime::UtcNow())).TotalSeconds();
    CHECK(std::abs(ahead) < 1);
    CHECK(WorldTimeAPI::GetCurrentDateTime().ToUtc() >= now);
    // In debug mode the device's time counts, even though the servers have just told one in
    // January 2025.
    node->Add<CoreData>()->globalData.isDebug = true;
    CHECK(std::abs((WorldTimeAPI::GetCurrentUtcDateTime() - DateTime::UtcNow()).TotalSeconds()) < 1);
  }
}

TEST_CASE("a clock without a network doesn't keep anybody waiting") {
  TestServer game;
  const double start = Time::Real();
  auto* clock = NewNode("clock")->Add<WorldTimeAPI>();
  while (!clock->IsTimeLoaded()) game.Frame();
  CHECK(Time::Real() - start < 2);
  CHECK(WorldTimeAPI::GetWindowsTimeZoneId("Asia/Bangkok") == "SE Asia Standard Time");
  // A zone without a Windows name of its own in the table comes back as it was given.
  CHECK(WorldTimeAPI::GetWindowsTimeZoneId("Europe/Berlin") == "Europe/Berlin");
}

namespace {

/// A device on which the app is started again and again, and a server that knows the time or can't be reached.
struct Device {
  // Counts the hours in `passed` as well; the device's date follows at the next Start.
  void Pass(double hours) { Time::PassOnDevice(hours * 3600), passed += hours; }
  void Reboot(double hoursOff) {
    Pass(hoursOff);
    Time::RebootDevice();
  }
  /// Hours that the game's clock has gone since the beginning, by its next start.
  double Start(bool isHeard, double dateAhead = 0) {
    // The date is set from the value at the beginning, so a `dateAhead` holds for one start and
    // doesn't add up.
    SetClockAhead(ahead + TimeSpan::FromHours(passed + dateAhead));
    TestServer game;
    game.server.Get("/", [&](const httplib::Request&, httplib::Response& response) {
      if (isHeard) response.set_header("Date", (begin + TimeSpan::FromHours(passed)).ToText(DateTime::http));
    });
    auto* clock = &AddWith<WorldTimeAPI>(*NewNode("clock"), R"({"googleUrl": ")" + game.root + R"(/"})");
    while (!clock->IsTimeLoaded()) game.Frame();
    // Rounded to a tenth of an hour, so that the seconds the test itself takes don't matter.
    return std::round((WorldTimeAPI::GetCurrentUtcDateTime() - begin).TotalHours() * 10) / 10;
  }

  DataFolder folder;
  DateTime begin = DateTime::UtcNow();
  // What the device's date was off by before the test, kept so that later shifts build on it.
  TimeSpan ahead = ClockAhead();
  double passed = 0;
};

}  // namespace

TEST_CASE("what a server has told holds at the next start before one answers, until the device goes off") {
  Device device;
  device.Start(true);
  device.Pass(5);
  bool isKnown = true;
  SUBCASE("the app begins anew") {}
  SUBCASE("the device does") { device.Reboot(0), isKnown = false; }
  TestLoop game;
  NewNode("clock")->Add<WorldTimeAPI>();
  // Asked before any frame has run, so no server can have answered yet.
  CHECK(WorldTimeAPI::IsKnown() == isKnown);
  if (isKnown) CHECK(std::abs((WorldTimeAPI::GetCurrentUtcDateTime() - device.begin).TotalHours() - 5) < 0.1);
}

TEST_CASE("the clock goes on while nothing runs, and turning the device's date moves it by a day at most, once") {
  // In hours, as all of Device's times are: about 833 days.
  constexpr double years = 20'000;
  Device device;
  CHECK(device.Start(true, years) == 0);  // nobody had relied on the date so far
  device.Pass(5);
  CHECK(device.Start(false, years) == 5);
  device.Reboot(3);
  CHECK(device.Start(false) == 8);
  CHECK(device.Start(false, years) == 8);
  device.Reboot(0);
  // The turned date may add 24 hours to the five that are certain: 5 + 24 = 29, and not 8 + 24.
  CHECK(device.Start(false, years) == 29);  // it has surely been on for five hours
  device.Reboot(0);
  CHECK(device.Start(false, years) == 29);
  device.Reboot(0);
  // Turning the date far back doesn't take the clock back either.
  CHECK(device.Start(false, -years) == 29);
  device.Pass(2);
  // The server says 10 by now, but the clock doesn't run backwards. It waits at 29 until the real
  // time has passed that, which the last check reaches with 10 + 18 + 2 = 30.
  CHECK(device.Start(true) == 29);  // stands, until it is as late
  device.Pass(18);
  CHECK(device.Start(false) == 29);
  device.Pass(2);
  CHECK(device.Start(true) == 30);
}
