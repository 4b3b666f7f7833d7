#include "game/core/time/world_time_api.h"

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

    if (one.isKnown && *one.answer) AddWith<CloudTime>(*NewNode("doubts"), R"({"url": ")" + game.root + R"(/time"})");
    game.Frame(2);
    const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime();
    const double ahead = (now - (one.isKnown ? expected : DateTime::UtcNow())).TotalSeconds();
    CHECK(std::abs(ahead) < 1);
    CHECK(WorldTimeAPI::GetCurrentDateTime().ToUtc() >= now);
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
  CHECK(WorldTimeAPI::GetWindowsTimeZoneId("Europe/Berlin") == "Europe/Berlin");
}
