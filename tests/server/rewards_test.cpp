/*
 * Checks that whatever a player is given arrives exactly once, even when answers get lost, phones
 * are late or a second phone joins in. Notices, codes, league ranks, boxes and buildings are
 * claimed by request. The battle pass also pays by letter what was left unclaimed when its season
 * ended. For that the cases of Passes report progress with Send, move the clock past the season
 * and read the letters with Owed.
 */
#include "server/content/content.h"
#include "server/net/handlers.h"
#include "tests/server/neighbours.h"

using namespace Server;

TEST_CASE("a reward is claimed once, and not lost when the answer is") {
  struct {
    const char *name, *route, *body;
  } const cases[] = {
      {"notice for all", "api/v1/game/notice-board/claim-global", R"({"GlobalNoticeBoardId":1})"},
      {"own notice", "api/v1/game/notice-board/claim-player", R"({"PlayerNoticeBoardId":-1})"},
      {"gift code", "api/v1/game/giftcode/1/mark-claim", "{}"},
      {"league rank", "api/v1/game/leagues/claims", R"({"LeagueSeasonId":%,"Ranks":[0,1]})"},
  };
  TestBackend test;
  Phone phone(test.backend);
  const int64_t player = phone.SignIn("device 1")["Id"].Integer();
  test.backend.LeaveNotice(player, {{}, -1, {}, "Sorry", "We broke something."});
  Phone other(test.backend, "device 1");
  const std::string season = phone.Get("api/v1/game/leagues/active")["Id"].Text();
  for (const auto& [name, route, body] : cases) {
    CAPTURE(name);
    std::string text = body;
    if (size_t hole = text.find('%'); hole != text.npos) text.replace(hole, 1, season);
    CHECK(phone.Post(route, ParseJson(text)).IsTable());
    // The same phone may repeat its claim for a while and gets its answer again. Another phone of
    // the same player is refused at once, and six minutes later so is the first.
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
  // Codes are found in capitals or small letters alike, so this is the one that was just claimed.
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
  // A report without a trophy count must not reset the 70 from before.
  phone.Post(route, Value::Table());
  // Reports are merged: the higher trophy count stays, so 40 doesn't lower 70, while the milestone
  // claimed in the same late report is still taken over.
  progress.Set("Trophy", 40);  // by a device that has been away for a while
  progress.Set("Milestones", ParseJson(R"([{"Milestone":1,"Freemium":true}])"));
  phone.Post(route, progress);
  CHECK(phone.Get(route)["Trophy"].Integer() == 70);
  CHECK(phone.Get(route)["Milestones"][0]["Freemium"].Bool());
  test.backend.PassTime(TimeSpan::FromDays(42));
  phone.SignIn("device 1");
  // The report names the old season, so its trophies don't count towards the new one, which begins
  // at 0.
  phone.Post(route, progress);  // of the season that is over
  CHECK(phone.Get(route)["Trophy"].Integer() == 0);
}

namespace {

/// Ada and Bo climb the battle pass.
struct Passes : Neighbours {
  static constexpr const char* route = "api/v1/game/battle-passes/active/self";
  static void Send(Phone& phone, int64_t season, int trophy, bool isPremium, const char* claimed = "[]") {
    phone.Post(route, Value::Table{{"SeasonId", season},
                                   {"Trophy", trophy},
                                   {"IsPremiumActived", isPremium},
                                   {"Milestones", ParseJson(claimed)}});
  }
  static int64_t Season(Phone& phone) { return phone.Get("api/v1/game/battle-passes/active")["Id"].Integer(); }
  void EndSeason(int count = 1) {
    // A season lasts 42 days. Everybody has to sign in again after such a leap.
    backend.PassTime(TimeSpan::FromDays(42 * count));
    SignIn();
  }
  /// All that waits in letters, as "currency x amount".
  static std::string Owed(Phone& phone) {
    const Value letters = Letters(phone);
    std::string owed;
    for (const Value& letter : letters.Items()) {
      if (letter["Message"].Text() != "NOTICE_PASS") continue;  // the league has its own
      for (const Value& one : letter["Rewards"].Items()) owed += one["id"].Text() + " x " + one["amount"].Text() + "; ";
    }
    return owed;
  }
};

}  // namespace

TEST_CASE_FIXTURE(Passes, "a season of the battle pass that has ended still pays what was reached, once") {
  const int64_t season = Season(ada);
  // Milestone 1 is reached with no trophies at all, and 60 are enough for milestone 2. Without the
  // bought pass these owe 1 x 400 and 4 x 40, with it also 2 x 30 and 10000 x 3. In the third case
  // both rewards of milestone 1 and the premium one of milestone 2 are claimed, which leaves 4 x
  // 40.
  struct {
    const char* name;
    int trophy;
    bool isPremium;
    const char* claimed;
    std::string owed;
  } const cases[] = {
      {"nothing claimed", 60, false, "[]", "1 x 400; 4 x 40; "},
      {"bought", 60, true, "[]", "1 x 400; 2 x 30; 4 x 40; 10000 x 3; "},
      {"partly claimed", 60, true, R"([{"Milestone":1,"Freemium":true,"Premium":true},{"Milestone":2,"Premium":true}])",
       "4 x 40; "},
      {"all claimed", 0, false, R"([{"Milestone":1,"Freemium":true}])", ""},
  };
  for (const auto& [name, trophy, isPremium, claimed, owed] : cases)
    for (const int seasonsAway : {1, 3}) {
      CAPTURE(name);
      CAPTURE(seasonsAway);
      // Each case plays on two devices, whose names end in 1 or 3. One looks for its letters after
      // one season, the other only after three.
      Phone phone(backend, std::string(name) + char('0' + seasonsAway));
      Send(phone, season, trophy, isPremium, claimed);
      CHECK(Owed(phone) == "");
    }
  EndSeason();
  auto check = [&](int seasonsAway) {
    for (const auto& one : cases) {
      CAPTURE(one.name);
      const std::string device = std::string(one.name) + char('0' + seasonsAway);
      Phone phone(backend, device);
      CHECK(Owed(phone) == one.owed);
      CHECK(Owed(phone) == one.owed);
      // Owed takes a reference to a phone that it may change, and a temporary can't be passed as
      // one. The pointer gives it an object that lives until the comparison is done.
      CHECK(Owed(phone) == Owed(*std::make_unique<Phone>(backend, device)));
    }
  };
  check(1);
  EndSeason(2);
  check(3);
  check(1);  // no second letter
}

TEST_CASE_FIXTURE(Passes, "what a phone brings late of a season that has ended counts, and only the rest is paid") {
  const int64_t season = Season(ada);
  Send(ada, season, 60, false);
  EndSeason();
  // With 110 trophies a third milestone is reached, worth 3 x 50, and the first is reported as
  // claimed. So 4 x 40 and 3 x 50 are owed.
  Send(ada, season, 110, false, R"([{"Milestone":1,"Freemium":true}])");  // before it asks for the letters
  CHECK(Owed(ada) == "4 x 40; 3 x 50; ");
  // This report no longer mentions the claim, but what was once claimed stays so. The next one
  // adds the bought pass, and only its three rewards come on top of the letters already sent.
  Send(ada, season, 110, false);
  Send(ada, season, 110, true);  // by another phone, which had bought the pass
  CHECK(Owed(ada) == "4 x 40; 3 x 50; 2 x 30; 10000 x 3; 1 x 1600; ");
  EndSeason();
  CHECK(Owed(ada) == "4 x 40; 3 x 50; 2 x 30; 10000 x 3; 1 x 1600; ");
  Send(ada, season + 5, 110, true);  // of a season that has yet to come
  // Two seasons have ended so far, so five more carry the clock past `season + 5`. Had the early
  // report been kept, that season would now owe at least 1 x 400.
  EndSeason(5);
  CHECK(Owed(ada) == "4 x 40; 3 x 50; 2 x 30; 10000 x 3; 1 x 1600; ");
}

TEST_CASE_FIXTURE(Passes,
                  "what a phone was paid for its battle pass isn't paid again when it couldn't say what it claimed") {
  const int64_t season = Season(ada);
  Send(ada, season, 60, false);
  // The gain carries the name of milestone 1's reward in this season. The progress never says that
  // it was claimed, so this name is all that keeps the 400 from being paid again.
  const PlayerGain paid{{}, BattlePassParticipantDto::NameOf(int(season), 1, true), 739'000, 739'000, {{1, 400}}};
  ada.Post("api/v2/game/profile/sync/partial/assets",
           Value::Table{{"Gains", Value::List{ToValue(TypeOf<PlayerGain>(), &paid)}}});
  EndSeason();
  CHECK(Owed(ada) == "4 x 40; ");
  CHECK(ada.Profile()["Gains"].Size() == 2);
}

TEST_CASE_FIXTURE(Passes, "what a season of the battle pass still owes is worth what it was worth in its ladder") {
  Send(ada, Season(ada), 0, false);
  Send(bo, Season(bo), 0, false);
  // Bo's level is set while the season still runs. Ada has none set and is owed the plain 400.
  bo.Post("api/v1/game/profile/sync/partial/rpg", ParseJson(R"({"RpgLevel":12})"));
  EndSeason();
  CHECK(Owed(ada) == "1 x 400; ");
  int grown = 0;
  backend.ActAs(0, [&](Call& call) {
    // Takes the expected amount from the same table that pays chapters, with Bo's level as the
    // chapter. The check that it exceeds 400 makes sure that Bo's letter really differs from
    // Ada's.
    grown = call.content.chapterPay.Grown(GameResource{ItemCategory::Currency, 1, 400}, 12).amount;
  });
  CHECK(grown > 400);
  CHECK(Owed(bo) == "1 x " + std::to_string(grown) + "; ");
}

TEST_CASE("boxes give gear, and the best for certain after a while") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  int epics = 0;
  Value opened;
  for (int i = 0; i < 3; ++i) {
    opened = phone.Post("api/v2/shop/gacha/consume", ParseJson(R"({"GachaBoxId":1,"Amount":10})"));
    CHECK(opened["Resources"].Size() == 10);
    // Counts gear of rarity 2. Chance decides in which draw it comes, but among 30 there must be
    // one.
    for (const Value& item : opened["Resources"].Items()) epics += item["gear"]["Rarity"].Integer() == 2;
  }
  CHECK(epics >= 1);
  // OpenCount counts boxes and not requests: 3 * 10 = 30.
  CHECK(opened["OpenCount"].Integer() == 30);
  CHECK(phone.Profile()["GachaBoxes"] == ParseJson(R"([{"GachaBoxId":1,"OpenCount":30}])"));
}

TEST_CASE("a draw whose answer was lost isn't made twice, also when the clock was wrong that day") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  // The backend is started again under the wrong clock, so the draw is noted as 400 days old once
  // the clock is right. The note has to outlast that leap, or the retry at the end would draw
  // again.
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
  // The answer offers a list with the new building, but the phone never sends it back. Until it
  // does, the profile stays as it was.
  const Value unpaid = ask();
  CHECK(phone.Profile()["Buildings"] == before);

  Value owned = before;
  int bought = 0;
  // Sending the list back is what makes each building count, and so what brings the loop to its
  // end: once the number is reached, the answer is no longer a list.
  for (Value answer; (answer = ask()).IsList(); ++bought) {
    owned = answer;
    // Picks out the one building that the unpaid answer added. No later answer may contain it, so
    // that a payment still to come can't be mistaken for that of another building.
    for (const Value& building : unpaid.Items())  // its price may be on the way
      if (!std::ranges::count(before.Items(), building)) CHECK(!std::ranges::count(owned.Items(), building));
    phone.Post("api/v1/game/profile/sync/partial/map", Value::Table{{"Buildings", owned}});
  }
  CHECK(bought == 4);  // with the two of a new player there are six
  CHECK(owned.Size() == before.Size() + 4);
  CHECK(phone.Profile()["Buildings"] == owned);
}
