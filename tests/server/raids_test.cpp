/*
 * Plays raids through the requests that phones send, and checks what attacker, defender and store
 * are left with. A raid takes two steps: a start answers with a match that holds the defender's
 * base, and a result submitted for that match pays the attacker and fills the defender's log.
 * Every case but one builds its own Neighbours, so that no raid carries over from case to case.
 * Time passes only on the backend's clock, which the cases move by hand, because tickets, seasons
 * and the least duration of a raid hang on it.
 */
#include <map>

#include "server/net/handlers.h"
#include "tests/server/earlier_store.h"
#include "tests/server/neighbours.h"

using namespace Server;

TEST_CASE("an opponent can be found, raided and avenged") {
  Neighbours test;
  Value match = test.Start(test.ada, "Bo");
  CHECK(match["Defender"]["NickName"].Text() == "Bo");
  CHECK(match["defenderFormation"]["Castle"]["VariantId"].Text() == "castle_1");
  CHECK(match["defenderFormation"]["Buildings"].Size() == 1);  // the other one is in store
  // Only the attacker can settle a match. Bo is the defender here, and his attempt leaves the
  // match open for Ada's result below.
  CHECK(test.Submit(test.bo, match, won).IsNull());
  Value result = test.Submit(test.ada, match, won);
  // A new player stands at 50 stars and this win adds 12. The raid that Ada loses further down
  // leaves her at 62.
  CHECK(result["Star"].Integer() == 62);
  CHECK(result["Rewards"][0] ==
        ParseJson(R"({"itemCategory":0,"id":1,"amount":84,"imageKey":null,"gear":null,"processed":false})"));
  test.backend.PassTime(TimeSpan::FromDays(1));
  test.SignIn();
  // The first accepted result settles a match for good. This retry even says `lost`, yet it gets
  // the answer that `won` got, so sending again can't change the outcome.
  CHECK(test.Submit(test.ada, match, lost) == result);  // the first answer was lost on its way

  // The third argument names the raid to avenge. Ada was the attacker in this one and has nothing
  // to avenge, so the match goes ahead as a plain raid.
  Value again = test.Start(test.ada, "Bo", match["MatchId"]);  // which is no revenge
  CHECK(test.Submit(test.ada, again, lost)["Star"].Integer() == 62);

  // Asks for Bo's log anew at each call, so that every check sees the entry as it is by then. The
  // result is a null Value if the raid isn't in the log.
  auto log = [&] {
    const Value raids = test.bo.Get("api/v3/game/battle/pvp/history/defense");
    for (const Value& raid : raids.Items())
      if (raid["MatchId"] == match["MatchId"]) return raid;
    return Value();
  };
  CHECK(log()["Attacker"]["NickName"].Text() == "Ada");
  CHECK(log()["Revengeable"].Bool());
  CHECK(!log()["IsRevenged"].Bool());
  Value soul = test.bo.Get("api/v1/game/battle/pvp/history/collected-souls")[0];
  CHECK(soul["Position"]["z"].Integer() == 2);
  // A soul is collected by an id that is made of its match's id and a suffix. Once collected it is
  // no longer offered.
  test.bo.Post("api/v1/game/battle/pvp/history/collected-souls",
               Value::Table{{"SoulIds", Value::List{soul["MatchId"].Text() + "_1"}}});
  CHECK(test.bo.Get("api/v1/game/battle/pvp/history/collected-souls").Size() == 0);

  Phone cy(test.backend, "device 3");
  // A revenge belongs to the defender and must go against the attacker. Cy had no part in the
  // raid, and Widow Thistle didn't attack Bo, so both are refused. Bo's revenge on Ada is used up
  // by its result, even though he loses, and can't be started again.
  CHECK(test.Start(cy, "Ada", match["MatchId"]).IsNull());
  CHECK(test.Start(test.bo, "Widow Thistle", match["MatchId"]).IsNull());
  test.Submit(test.bo, test.Start(test.bo, "Ada", match["MatchId"]), lost);
  CHECK(log()["IsRevenged"].Bool());
  CHECK(test.Start(test.bo, "Ada", match["MatchId"]).IsNull());
  // Bo's lost revenge now stands in Ada's own log. She held it off, so it has rewards for her as
  // the defender.
  Value held = test.ada.Get("api/v3/game/battle/pvp/history/defense")[0];
  CHECK(held["DefenderRewards"].Size() == 2);
  test.ada.Post("api/v1/game/battle/pvp/history/claimed", Value::Table{{"MatchIds", Value::List{held["MatchId"]}}});
  CHECK(test.ada.Get("api/v3/game/battle/pvp/history/defense")[0]["IsReceivedRewards"].Bool());
  CHECK(test.ada.Get("api/v1/game/battle/pvp/history/attack")[0]["Defender"]["NickName"].Text() == "Bo");

  // The attacker in `held` is Bo, so he looks up his own profile by its id here.
  Value ada = test.bo.Get("api/v1/game/profile/" + held["Attacker"]["Id"].Text());
  CHECK(ada["NickName"].Text() == "Bo");
  CHECK(ada["TeamHeroIds"] == ParseJson("[1]"));
  CHECK(test.bo.Get("api/v1/game/profile/-1").IsNull());
}

TEST_CASE("a raid pays what its time is worth in the chapter that goes with that castle") {
  Neighbours test;
  constexpr const char* whole = R"({"Status":1,"CompletePercentage":1,"Heroes":[{"HeroId":1}]})";
  auto coins = [&](const char* name) {
    return test.Submit(test.ada, test.Start(test.ada, name), whole)["Rewards"][0]["amount"].Number();
  };
  // The factor by which 100 coins grow in a chapter should also be the factor between two raids.
  // If Grown made 250 of them in chapter 13, Professor Mould's base would have to pay about 2.5
  // times as much as Barnaby Crumb's, give or take a tenth. Dividing by the smallest raid cancels
  // whatever all three have in common.
  std::map<int, double> battles;  // of a chapter, compared with the first
  test.backend.ActAs(0, [&](Call& call) {
    for (int chapter : {13, 28})
      battles[chapter] = call.content.chapterPay.Grown({.id = int(CurrencyType::Coin), .amount = 100}, chapter).amount;
  });
  const double smallest = coins("Barnaby Crumb");
  CHECK(coins("Professor Mould") / smallest == doctest::Approx(battles[13] / 100).epsilon(0.1));
  CHECK(coins("Ada Undertow") / smallest == doctest::Approx(battles[28] / 100).epsilon(0.1));
}

TEST_CASE("whoever looks for a raid finds one, not the same again soon, and never themselves") {
  Neighbours test;
  std::vector<std::string> last;
  // None of these matches gets a result. Thirty starts are more than the twenty raids of a day,
  // and still none is refused.
  for (int i = 0; i < 30; ++i) {
    const std::string name = test.ada.Post("api/v1/game/battle/pvp/start")["Defender"]["NickName"].Text();
    CHECK(name != "");
    CHECK(name != "Ada");
    // Looks at the last five names at most. In the first rounds there are fewer, and without
    // std::min the iterator would point before the start of the vector.
    CHECK(std::count(last.end() - std::min<int>(5, int(last.size())), last.end(), name) == 0);
    last.push_back(name);
  }
  CHECK(std::ranges::count(last, "Bo") > 0);
  CHECK(test.Start(test.ada, "Ada").IsNull());
  CHECK(test.Start(test.ada, "Nobody").IsNull());
  CHECK(test.ada.status == 400);
  CHECK(test.ada.Get("api/v1/game/battle/opponents/availables").Size() > 5);
}

TEST_CASE("a day brings no more raids than tickets, whoever looks for them; but every revenge") {
  Neighbours test;
  const DateTime now = DateTime::UtcNow();
  test.backend.PassTime(now.Date() + TimeSpan::FromDays(1) - now);  // midnight would bring new ones
  test.SignIn();
  // Lets a minute pass first, because a win that is reported too soon after its start is refused
  // whatever tickets are left.
  auto fight = [&](const Value& match) {
    test.backend.PassTime(TimeSpan::FromMinutes(1));
    return !test.SubmitAtOnce(test.ada, match, won).IsNull();
  };
  // Counts only results that were accepted. The bound of 100 ends the loop if tickets should never
  // run out.
  auto count = [&](auto start) {
    int raids = 0;
    for (Value match = start(); !match.IsNull() && raids < 100; match = start()) raids += fight(match);
    return raids;
  };
  // Gives Ada a raid to avenge for later, when her tickets are spent.
  test.Submit(test.bo, test.Start(test.bo, "Ada"), won);
  // These 25 starts take no ticket, or fewer than 20 raids would be left below. A ticket goes when
  // a result is accepted.
  for (int i = 0; i < 25; ++i)
    CHECK(!test.ada.Post("api/v1/game/battle/pvp/start").IsNull());  // somebody else each time
  auto startSlowly = [&] {
    test.backend.PassTime(TimeSpan::FromMinutes(1));
    return test.Start(test.ada, "Bo");
  };
  // Both matches start while there are tickets, a minute apart, and are held back. `early` is
  // submitted after the last ticket went and is refused with 403; `alsoEarly` waits for the next
  // day.
  const Value early = startSlowly(), alsoEarly = startSlowly();
  test.backend.PassTime(TimeSpan::FromMinutes(1));
  const int most = count([&] { return test.ada.Post("api/v1/game/battle/pvp/start"); });
  CHECK(most == 20);
  CHECK(test.ada.status == 403);
  CHECK(test.Start(test.ada, "Bo").IsNull());
  CHECK(!fight(early));
  CHECK(test.ada.status == 403);

  const Value raid = test.ada.Get("api/v3/game/battle/pvp/history/defense")[0];
  // Two matches may be started for the same revenge, since neither has a result yet. The first
  // result uses the revenge up, so the second is refused. That the first is accepted with no
  // ticket left shows that revenges don't need one.
  const Value revenge = test.Start(test.ada, "Bo", raid["MatchId"]),
              twice = test.Start(test.ada, "Bo", raid["MatchId"]);
  CHECK(fight(revenge));
  CHECK(!fight(twice));
  const Value log = test.bo.Get("api/v3/game/battle/pvp/history/defense");
  // Bo may avenge every plain raid, but not Ada's revenge. Otherwise two players could go on
  // avenging each other without tickets.
  for (const Value& one : log.Items()) CHECK(one["Revengeable"].Bool() == (one["MatchId"] != revenge["MatchId"]));
  CHECK(test.Start(test.bo, "Ada", revenge["MatchId"]).IsNull());

  test.backend.PassTime(TimeSpan::FromDays(1));
  test.SignIn();
  CHECK(fight(alsoEarly));
  // `alsoEarly` was started the day before but took a ticket of the day on which its result came,
  // so 20 - 1 = 19 are left.
  CHECK(count([&] { return test.Start(test.ada, "Bo"); }) == most - 1);
}

TEST_CASE("nobody razes a base in no time, or without heroes") {
  Neighbours test;
  const Value match = test.Start(test.ada, "Bo");
  constexpr const char* nearlyWon = R"({"Status":2,"CompletePercentage":0.99,"Heroes":[{"HeroId":1}]})";
  // The same match is tried twice right after its start. A loss with 99 percent razed is refused
  // like a win, so the time needed depends on the damage and not just on the outcome.
  for (const char* result : {won, nearlyWon}) CHECK(test.SubmitAtOnce(test.ada, match, result).IsNull());
  // Giving up at once is fine when nothing was razed.
  CHECK(!test.SubmitAtOnce(test.ada, test.Start(test.ada, "Bo"), R"({"Status":2,"Heroes":[]})").IsNull());
  CHECK(test.Submit(test.ada, match, R"({"Status":1,"CompletePercentage":1,"Heroes":[]})").IsNull());
  // The three refused results haven't used up the match, which still takes a proper one.
  CHECK(!test.Submit(test.ada, match, won).IsNull());
}

/// Revenges take no ticket, and throw-away accounts give any number of reasons for them.
TEST_CASE("nobody wins two raids at once") {
  Neighbours test;
  // Each raid that Bo loses gives Ada one revenge, so she can have two matches open at the same
  // time.
  for (int i = 0; i < 2; ++i) test.Submit(test.bo, test.Start(test.bo, "Ada"), lost);
  Value::List revenges;
  const Value lostRaids = test.ada.Get("api/v3/game/battle/pvp/history/defense");
  for (const Value& raid : lostRaids.Items()) revenges.push_back(test.Start(test.ada, "Bo", raid["MatchId"]));
  REQUIRE(revenges.size() == 2);
  test.backend.PassTime(TimeSpan::FromMinutes(1));
  CHECK(!test.SubmitAtOnce(test.ada, revenges[0], won).IsNull());
  // Both matches are a minute old, but the first win has used that minute up. Time counts towards
  // one win only, so the raid after this one needs a minute of its own.
  CHECK(test.SubmitAtOnce(test.ada, revenges[1], won).IsNull());
  const Value next = test.Start(test.ada, "Bo");
  test.backend.PassTime(TimeSpan::FromMinutes(1));
  CHECK(!test.SubmitAtOnce(test.ada, next, won).IsNull());
}

TEST_CASE("islanders have won some raids, and lost some") {
  Neighbours test;
  const Value best = test.ada.Get("api/v1/game/leagues/active/self")["TopPlayerLeaderboard"];
  for (const Value& player : best.Items()) {
    // Everybody starts at 50 stars, so whoever has no more than that needn't have won anything
    // yet.
    if (player["Star"].Integer() <= 50) continue;
    CHECK(player["WinRate"].Number() > 0.5);
    CHECK(player["WinRate"].Number() < 0.85);
  }
}

TEST_CASE("opponents are of about the same strength") {
  Neighbours test;
  // Sets Ada's strength, then takes the castle level of whomever she is matched with as the
  // measure of theirs.
  auto found = [&](int power) {
    test.ada.Post("api/v2/game/profile/sync/partial/heroes", Value::Table{{"AttackPower", power}});
    return test.ada.Post("api/v1/game/battle/pvp/start")["defenderFormation"]["CastleLevel"].Integer();
  };
  CHECK(found(1'000) <= 2);
  CHECK(found(1'000'000) > 10);
}

TEST_CASE("those who are about as strong are raided about as often") {
  constexpr int players = 200, raids = 5;  // of each
  // `apart` is the step in strength from one player to the next, and `alone` is added to the base
  // of the last one only. With 10 and 0, player 200 has a base power of 10000 + 200 * 10 = 12000;
  // with 0 and 1, it is 10001 against 10000 for all others.
  int apart = 0, alone = 0;
  SUBCASE("all alike") {}
  SUBCASE("one a little stronger than all others") { alone = 1; }
  SUBCASE("no two alike") { apart = 10; }
  TestBackend test;
  test.backend.ActAs(0, [&](Call& call) {
    // The rows inserted next take the ids from `first` on without a gap. The loop below relies on
    // that when it turns a count into a player and a defender's id into an index.
    const int64_t first = *call.data.Number("SELECT max(id) + 1 FROM players");
    call.data.Do(R"(
      INSERT INTO players(local_id, league_rank, is_judged, base_power, attack_power)
        WITH RECURSIVE number(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM number WHERE n < ?1)
        SELECT 'one of many ' || n, 1, 1, 10000 + n * ?2 + (n = ?1) * ?3, 10050 + n * ?2 FROM number)",
                 players, apart, alone);
    // Gives every new player a copy of one islander's base, so that there is something to raid and
    // only the power tells them apart.
    call.data.Do(R"(
      INSERT INTO profiles(player, member, content)
        SELECT id, member, content FROM players, profiles WHERE id >= ?
          AND member IN ('Buildings', 'ModuleDatas', 'BridgePositions', 'CastleLevel')
          AND player = (SELECT min(id) FROM players WHERE is_islander = 1))",
                 first);
    std::vector<int> found(players);
    // Each of the 200 players looks for a raid five times. Islanders who are found don't count, so
    // a player is found five times on average at most, and nobody may be found more than 15 times.
    for (int raid = 0; raid < raids * players; ++raid) {
      call.player = first + raid % players;
      const int64_t defender = StartPvp(call).defender->id;
      if (defender >= first) ++found[size_t(defender - first)];
    }
    CHECK(std::ranges::max(found) <= 3 * raids);
  });
}

TEST_CASE("islanders come by while a player is away") {
  Neighbours test;
  auto visits = [&] { return test.ada.Get("api/v3/game/battle/pvp/history/defense"); };
  CHECK(visits().Size() == 0);
  test.backend.PassTime(TimeSpan::FromHours(17));
  test.ada.SignIn("device 1");
  CHECK(visits().Size() == 2);
  // Looking at the log again must not bring further visitors.
  CHECK(visits().Size() == 2);
  test.backend.PassTime(TimeSpan::FromDays(30));
  test.ada.SignIn("device 1");
  // Visits don't add up with the time away: 17 hours brought two, and thirty days more bring the
  // log to just five.
  CHECK(visits().Size() == 5);
  CHECK(visits()[0]["Attacker"]["Role"].Integer() == 1);
}

TEST_CASE("every raid that was held off is paid, however many came at once, and souls don't pile up") {
  Neighbours test;
  constexpr int raids = 40;
  constexpr const char* fallen = R"({"Status":2,"Heroes":[{"HeroId":1,"Dead":true}]})";
  for (int raid = 0; raid < raids; ++raid) test.Submit(test.ada, test.Start(test.ada, "Bo"), fallen);
  // Forty heroes fell, one in each raid, but no more than 30 souls are kept.
  test.backend.ActAs(0, [](Call& call) { CHECK(call.data.Number("SELECT count(*) FROM souls") == 30); });
  int paid = 0;
  // The log needn't show all forty raids in one answer. Each round claims what is unpaid before
  // the next one looks, and raids already paid are left out, so the sum is 40 only if none is
  // missed or offered twice.
  for (int look = 0; look < 3; ++look) {
    Value::List matches;
    const Value log = test.bo.Get("api/v3/game/battle/pvp/history/defense");
    for (const Value& raid : log.Items())
      if (!raid["IsReceivedRewards"].Bool()) matches.push_back(raid["MatchId"]);
    paid += int(matches.size());
    test.bo.Post("api/v1/game/battle/pvp/history/claimed", Value::Table{{"MatchIds", matches}});
  }
  CHECK(paid == raids);
}

TEST_CASE("a raid that was held off is paid to one claim, whichever phones make it how often") {
  Neighbours test;
  test.Submit(test.ada, test.Start(test.ada, "Bo"), lost);
  const Value match = test.bo.Get("api/v3/game/battle/pvp/history/defense")[0]["MatchId"];
  Phone other(test.backend, "device 2");
  // The request id tells a retry from a new claim. Under the same id the phone gets its success
  // again, while another id for the same raid is refused, since that raid is paid.
  auto claim = [&](Phone& phone, const char* id) {
    phone.requestId = id;
    phone.Post("api/v1/game/battle/pvp/history/claimed", Value::Table{{"MatchIds", Value::List{match}}});
    return phone.status == 200;
  };
  CHECK(claim(test.bo, "defence/one"));
  CHECK(!claim(other, "defence/two"));
  CHECK(claim(test.bo, "defence/one"));  // the answer was lost
  other.requestId = "";
  // By loading the whole profile, this phone becomes the one on which Bo plays on. A claim under
  // the old id is then good here and refused on the first phone.
  other.Get("api/v2/game/profile/all");
  CHECK(claim(other, "defence/one"));     // on whose phone the note arrived
  CHECK(!claim(test.bo, "defence/one"));  // which has yet to hear that it was paid there
}

TEST_CASE("a raid is paid to the phone with which its player goes on") {
  Neighbours test;
  const Value match = test.Start(test.ada, "Bo");
  Phone other(test.backend, "device 1");
  // Loading the whole profile moves Ada's game to this phone. Her first phone gets a 409 from then
  // on, and its refused result leaves the match open for the new one.
  other.Get("api/v2/game/profile/all");
  CHECK(test.Submit(test.ada, match, lost).IsNull());
  CHECK(test.ada.status == 409);
  CHECK(!test.Submit(other, match, lost).IsNull());
  CHECK(test.Submit(test.ada, match, lost).IsNull());
}

TEST_CASE("a number means the player with that id, and a name somebody of that name who has a base") {
  Neighbours test;
  auto baseOf = [&](const char* device, const std::string& name) {
    Phone phone(test.backend, device);
    test.Settle(phone, name.c_str());
  };
  const Value bo = test.bo.SignIn("device 2")["Id"];
  // The impostor's nickname is Bo's id as text, so a lookup by name alone could find the wrong
  // player.
  baseOf("impostor", bo.Text());
  const Value match =
      test.ada.Post("api/v1/game/battle/pvp/start/user-specific", Value::Table{{"NickName", bo.Text()}, {"Id", bo}});
  CHECK(match["Defender"]["Id"] == bo);

  // This Cy comes first but has no base. The search has to pass over them and find the builder of
  // the same name.
  Phone(test.backend, "newcomer")
      .Post("api/v1/game/profile/sync/partial/base-profile", Value::Table{{"NickName", "Cy"}});
  baseOf("builder", "Cy");
  CHECK(test.Start(test.ada, "Cy")["Defender"]["NickName"].Text() == "Cy");
}

TEST_CASE("a raid stays in the defender's log when its attacker is gone") {
  Neighbours test;
  test.Submit(test.ada, test.Start(test.ada, "Bo"), lost);
  SUBCASE("in today's store") {}
  SUBCASE("in a store from when it didn't") {
    test.backend.Kill();
    ForgetSteps(Files::Persistent() + "/backend");
    // SQLite has no statement that changes a foreign key in place, so the older definition is
    // written straight into the schema. Under it a raid would vanish along with its attacker,
    // unless Start converts the table before Ada deletes her account.
    Database(Files::Persistent() + "/backend/backend.db").Run(R"(
      PRAGMA writable_schema = ON;
      UPDATE sqlite_master SET sql = replace(sql, 'REFERENCES players ON DELETE SET NULL',
                                             'NOT NULL REFERENCES players ON DELETE CASCADE'))");
    test.backend.Start();
  }
  REQUIRE(Phone(test.backend, "device 1").Post("api/v1/game/profile/delete").Bool());
  const Value held = Phone(test.backend, "device 2").Get("api/v3/game/battle/pvp/history/defense")[0];
  CHECK(held["DefenderRewards"].Size() == 2);
  // With the attacker gone there is nobody to take revenge on, though the rewards remain.
  CHECK(held["Revengeable"] == Value(false));
}

TEST_CASE("results that no raid can have are refused, and reach nobody's log") {
  Neighbours test;
  const Value match = test.Start(test.ada, "Bo");
  const std::string crowd = WriteJson(Value::Table{{"Status", 1}, {"Heroes", Value::List(200, Value::Table())}});
  // Every result goes to the same match. It stays open through all the refusals, so the valid
  // result at the end can still be paid.
  for (const char* result : {
           R"({"Status":0})",
           R"({"Status":1,"CompletePercentage":1.5})",
           R"({"Status":1,"CompletePercentage":-1})",
           R"({"Status":1,"Heroes":[{"HeroId":2}]})",  // not hers
           R"({"Status":1,"Heroes":[{"HeroId":1},{"HeroId":1}]})",
           R"({"Status":1,"ReceivedChests":{"1":1}})",  // of the campaign
           R"({"Status":1,"ReceivedChests":{"11":-1}})",
           crowd.c_str(),
       }) {
    test.Submit(test.ada, match, result);
    CHECK(test.ada.status == 400);
  }
  CHECK(test.bo.Get("api/v3/game/battle/pvp/history/defense").Size() == 0);

  const Value paid = test.Submit(
      test.ada, match,
      R"({"Status":1,"CompletePercentage":1,"Heroes":[{"HeroId":1}],"ReceivedChests":{"11":1}})")["Rewards"];
  CHECK(paid[0]["amount"].Integer() > 105);  // with what was in the chest
  CHECK(paid[paid.Size() - 1]["id"].Integer() == 1001);
}

TEST_CASE("a phone whose buildings drop more chests than the base can have is paid for as many as that") {
  // In the last case each number fits into 32 bits but their sum of 4000000000 doesn't, so the
  // chests have to be limited before they are added up.
  for (const char* chests : {R"({"12":1})", R"({"11":1,"12":1})", R"({"11":2000000000,"12":2000000000})"}) {
    CAPTURE(std::string(chests));
    Neighbours test;
    const std::string result =
        R"({"Status":1,"CompletePercentage":1,"Heroes":[{"HeroId":1}],"ReceivedChests":)" + std::string(chests) + "}";
    const Value paid = test.Submit(test.ada, test.Start(test.ada, "Bo"), result.c_str())["Rewards"];
    // Too many chests are no reason to refuse the raid; they are cut down to what the base can
    // hold, which keeps the coins below 200.
    REQUIRE(test.ada.status == 200);
    CHECK(paid[0]["amount"].Integer() > 105);
    CHECK(paid[0]["amount"].Integer() < 200);
  }
}

TEST_CASE("souls lie where the island has ground") {
  Neighbours test;
  test.Submit(test.ada, test.Start(test.ada, "Bo"),
              R"({"Status":2,"Heroes":[{"HeroId":1,"Dead":true,"Position":{"x":900,"y":50,"z":-3}}]})");
  // Each coordinate is brought into range by itself: x drops from 900 to 14 and y from 50 to 0,
  // while z is in range and stays -3.
  const Value place = test.bo.Get("api/v1/game/battle/pvp/history/collected-souls")[0]["Position"];
  CHECK(place == ParseJson(R"({"x":14,"y":0,"z":-3})"));
}

TEST_CASE("raids decide the standing, whatever a wallet says, until the season ends") {
  Neighbours test;
  test.ada.Post("api/v2/game/profile/sync/partial/assets",
                ParseJson(R"({"Currencies":{"UpdateValues":[{"CurrencyId":1001,"Amount":100000}]}})"));
  CHECK(test.Standing(test.ada)["Star"].Integer() == 50);
  for (int raid = 0; raid < 2; ++raid) test.Submit(test.ada, test.Start(test.ada, "Bo"), won);
  test.Submit(test.ada, test.Start(test.ada, "Bo"), lost);
  // Two wins make 50 + 2 * 12 = 74, and the loss takes nothing away. The 100000 that the wallet
  // reported don't count.
  CHECK(test.Standing(test.ada)["Star"].Integer() == 74);
  CHECK(test.Standing(test.ada)["ParticipantRanks"].Size() == 3);
  auto claim = [&](const Value& season) {
    // Ranks count from 0, so rank 2 is the third, which Ada has reached with her 74 stars.
    test.ada.Post("api/v1/game/leagues/claims", Value::Table{{"LeagueSeasonId", season}, {"Ranks", Value::List{2}}});
    return test.ada.status == 200;
  };
  const Value season = test.ada.Get("api/v1/game/leagues/active")["Id"];
  CHECK(claim(season));

  SUBCASE("the next begins at once, for all alike") {
    test.backend.PassTime(TimeSpan::FromDays(28));
    test.SignIn();
    CHECK(test.ada.Get("api/v1/game/leagues/active")["Id"].Integer() == season.Integer() + 1);
    CHECK(test.Standing(test.ada)["Star"].Integer() == 50);
    CHECK(test.Standing(test.ada)["ParticipantRanks"].Size() == 2);
    CHECK(test.Standing(test.ada)["Rank"].Integer() > 1);  // islanders keep their ranks
    CHECK(!claim(season));
  }
  SUBCASE("also in a store from when wallets decided") {
    test.backend.Kill();
    ForgetSteps(Files::Persistent() + "/backend");
    // The indexes go first, because SQLite won't drop a column that an index still uses. The
    // trigger sets all stars to 0 whenever a profile is updated, so the standing below holds only
    // if Start removes it.
    Database(Files::Persistent() + "/backend/backend.db").Run(R"(
      DROP INDEX players_by_base; DROP INDEX islanders; DROP TABLE facts;
      ALTER TABLE players DROP COLUMN league_rank; ALTER TABLE players DROP COLUMN base_power;
      UPDATE players SET is_judged = 0;
      ALTER TABLE raids DROP COLUMN base; ALTER TABLE raids DROP COLUMN answer;
      CREATE TRIGGER other_stars AFTER UPDATE ON profiles BEGIN UPDATE players SET stars = 0; END)");
    test.backend.Start();
    Phone ada(test.backend, "device 1");
    CHECK(test.Standing(ada)["Star"].Integer() == 74);
    test.Submit(ada, test.Start(ada, "Bo"), won);
    // One more win on top of what was kept: 74 + 12 = 86.
    CHECK(test.Standing(ada)["Star"].Integer() == 86);
  }
}
