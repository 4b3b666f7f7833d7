#include "tests/server/test_backend.h"

using namespace Server;

TEST_CASE("a reward is claimed once, and not lost when the answer is") {
  struct {
    const char *name, *route, *body;
  } const cases[] = {
      {"notice for all", "api/v1/game/notice-board/claim-global", R"({"GlobalNoticeBoardId":1})"},
      {"own notice", "api/v1/game/notice-board/claim-player", R"({"PlayerNoticeBoardId":1})"},
      {"gift code", "api/v1/game/giftcode/1/mark-claim", "{}"},
      {"league rank", "api/v1/game/leagues/claims", R"({"LeagueSeasonId":%,"Ranks":[0,1]})"},
  };
  TestBackend test;
  Phone phone(test.backend);
  const int64_t player = phone.SignIn("device 1")["Id"].Integer();
  test.backend.LeaveNotice(player, {{}, 0, {}, "Sorry", "We broke something."});
  Phone other(test.backend, "device 1");
  const std::string season = phone.Get("api/v1/game/leagues/active")["Id"].Text();
  for (const auto& [name, route, body] : cases) {
    CAPTURE(name);
    std::string text = body;
    if (size_t hole = text.find('%'); hole != text.npos) text.replace(hole, 1, season);
    CHECK(phone.Post(route, ParseJson(text)).IsTable());
    CHECK(phone.Post(route, ParseJson(text)).IsTable());
    CHECK(other.Post(route, ParseJson(text)).IsNull());
    test.backend.PassTime(TimeSpan::FromMinutes(6));
    CHECK(phone.Post(route, ParseJson(text)).IsNull());
    CHECK(phone.status == 400);
  }
}

TEST_CASE("notices and gift codes that were claimed are gone") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  auto notices = [&] { return phone.Get("api/v2/game/profile/all")["NoticeBoard"]["GlobalNoticeBoards"].Size(); };
  const size_t before = notices();
  phone.Post("api/v1/game/notice-board/claim-global", ParseJson(R"({"GlobalNoticeBoardId":1})"));
  CHECK(notices() == before - 1);

  auto check = [&](const char* code) {
    return phone.Post("api/v1/game/giftcode/check", Value::Table{{"GiftCode", code}});
  };
  Value gift = check("varnholt");
  CHECK(gift["Consumable"].Bool());
  CHECK(gift["Rewards"].Size() == 2);
  phone.Post("api/v1/game/giftcode/" + gift["Id"].Text() + "/mark-claim");
  CHECK(check("VARNHOLT")["Consumed"].Bool());
  CHECK(!check("FIRSTWINTER")["Consumable"].Bool(true));
  CHECK(check("guessed").IsNull());
}

TEST_CASE("progress in the battle pass belongs to its season") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  const char* route = "api/v1/game/battle-passes/active/self";
  Value season = Phone(test.backend).Get("api/v1/game/battle-passes/active");
  CHECK(season["Milestones"].Size() == 40);
  Value progress = phone.Get(route);
  CHECK(progress["SeasonId"] == season["Id"]);
  progress.Set("Trophy", 70);
  phone.Post(route, progress);
  phone.Post(route, Value::Table());
  progress.Set("Trophy", 40);  // by a device that has been away for a while
  progress.Set("Milestones", ParseJson(R"([{"Milestone":1,"Freemium":true}])"));
  phone.Post(route, progress);
  CHECK(phone.Get(route)["Trophy"].Integer() == 70);
  CHECK(phone.Get(route)["Milestones"][0]["Freemium"].Bool());
  test.backend.PassTime(TimeSpan::FromDays(42));
  phone.SignIn("device 1");
  phone.Post(route, progress);  // of the season that is over
  CHECK(phone.Get(route)["Trophy"].Integer() == 0);
}

TEST_CASE("boxes give gear, and the best for certain after a while") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  int epics = 0;
  Value opened;
  for (int i = 0; i < 3; ++i) {
    opened = phone.Post("api/v2/shop/gacha/consume", ParseJson(R"({"GachaBoxId":1,"Amount":10})"));
    CHECK(opened["Resources"].Size() == 10);
    for (const Value& item : opened["Resources"].Items()) epics += item["gear"]["Rarity"].Integer() == 2;
  }
  CHECK(epics >= 1);
  CHECK(opened["OpenCount"].Integer() == 30);
  CHECK(phone.Profile()["GachaBoxes"] == ParseJson(R"([{"GachaBoxId":1,"OpenCount":30}])"));
}

TEST_CASE("a draw whose answer was lost isn't made twice, also when the clock was wrong that day") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  test.backend.TurnClock(TimeSpan::FromDays(-400));
  test.backend.Kill();
  REQUIRE(test.backend.Start());
  phone.requestId = "draw 1";
  const auto draw = [&] {
    return phone.Post("api/v2/shop/gacha/consume", ParseJson(R"({"GachaBoxId":1,"Amount":1})"));
  };
  const Value drawn = draw();
  CHECK(draw() == drawn);
  test.backend.TurnClock(TimeSpan::FromDays(400));
  test.backend.PassTime(TimeSpan::FromMinutes(6));
  CHECK(draw() == drawn);
}

TEST_CASE("a new building is the player's once the phone says so, up to its number") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  const Value before = phone.Profile()["Buildings"];
  const auto ask = [&] { return phone.Post("api/v1/shop/purchase/building", ParseJson(R"({"BuildingId":2})")); };
  const Value unpaid = ask();
  CHECK(phone.Profile()["Buildings"] == before);

  Value owned = before;
  int bought = 0;
  for (Value answer; (answer = ask()).IsList(); ++bought) {
    owned = answer;
    for (const Value& building : unpaid.Items())  // its price may be on the way
      if (!std::ranges::count(before.Items(), building)) CHECK(!std::ranges::count(owned.Items(), building));
    phone.Post("api/v1/game/profile/sync/partial/map", Value::Table{{"Buildings", owned}});
  }
  CHECK(bought == 4);  // with the two of a new player there are six
  CHECK(owned.Size() == before.Size() + 4);
  CHECK(phone.Profile()["Buildings"] == owned);
}
