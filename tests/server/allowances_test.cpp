/*
 * Uses up one allowance after another and checks three things: the refusal, that time brings the
 * allowance back, and that others are not held up by it. The first test works on a bare Allowances
 * object with times of its own, the others on a whole backend that phones ask over HTTP. There an
 * allowance is spent either by asking until the status is no longer 200, or directly through
 * ActAs, which hands out the backend's own allowances. PassTime then moves the backend's clock, so
 * that no test has to wait for a day.
 */
#include "server/net/allowances.h"

#include "tests/server/floods.h"
#include "tests/server/neighbours.h"

using namespace Server;

TEST_CASE("what was taken comes back with time, for each by itself") {
  Allowances allowances;
  const DateTime start(2027, 1, 1);
  // Takes until it is refused, so the result is what was left, and nothing is left afterwards. The
  // bound of 10'000 ends the loop if no refusal comes.
  auto count = [&](const char* whose, DateTime now) {
    int taken = 0;
    while (taken < 10'000 && allowances.Take(Allowance::PaidDefences, whose, now)) ++taken;
    return taken;
  };
  CHECK(count("Ann", start) == 50);
  CHECK(count("Ben", start) == 50);
  // The 50 come back evenly over a day: twelve hours after Ann had used up hers, half of them are
  // there.
  CHECK(count("Ann", start + TimeSpan::FromHours(12)) == 25);
  const DateTime wrong = start - TimeSpan::FromDays(900);  // the clock was put back
  // A clock that was put back gives nothing at once, but it must not lock Ann out for 900 days
  // either: one day counted from the earlier time fills her allowance again.
  CHECK(count("Ann", wrong) == 0);
  CHECK(count("Ann", wrong + TimeSpan::FromDays(1)) == 50);
}

TEST_CASE("an account sends far more than anybody does who only plays, and then is told to come later") {
  TestBackend test;
  const std::string profile = ToJson(FullestProfile());
  auto upload = [&](const char* device) {
    // Each upload signs in anew with the same device, so what is used up belongs to the account
    // and not to one phone object.
    Phone phone(test.backend, device);
    phone.Ask("POST", "api/v1/game/profile/sync", profile);
    return phone.status;
  };
  int uploads = 0;
  while (uploads < 100 && upload("device 1") == 200) ++uploads;
  CHECK(uploads > 10);
  CHECK(uploads < 20);
  CHECK(upload("device 1") == 429);
  // Another account at the same address still gets through, so the refusal before it was for the
  // account alone.
  CHECK(upload("device 2") == 200);
  test.backend.PassTime(TimeSpan::FromDays(1));
  CHECK(upload("device 1") == 200);
}

TEST_CASE("one new account after another fills no disk, and older ones go on") {
  TestBackend test;
  std::string gears;  // some bytes each, of which the backend keeps two hundred
  for (int id = 1; id <= 500; ++id) gears += (gears.empty() ? "" : ",") + WriteJson(Value::Table{{"Id", id}});
  auto upload = [&](const std::string& device) {
    Phone phone(test.backend, device);
    // The constructor has signed in already. If that was refused, its status is returned and
    // nothing is uploaded.
    if (phone.status == 200)
      phone.Ask("POST", "api/v2/game/profile/sync/partial/heroes", R"({"Gears":{"InsertValues":[)" + gears + "]}}");
    return phone.status;
  };
  // This account has to exist, and be three days old, before the room of the address is used up
  // below.
  Phone(test.backend, "older");
  test.backend.PassTime(TimeSpan::FromDays(3));
  // Takes 1,048,576 at a time until that much is no longer to be had, so less than one such step
  // is left for the new accounts.
  test.backend.ActAs(0, [](Call& call) {
    constexpr double some = 1 << 20;
    while (call.allowances.Take(Allowance::RoomForAddress, "127.0.0.1", call.now, some)) {
    }
  });
  int uploads = 0;
  while (uploads < 100 && upload("new " + std::to_string(uploads)) == 200) ++uploads;
  CHECK(uploads < 15);
  CHECK(upload("older") == 200);
  test.backend.PassTime(TimeSpan::FromDays(1));
  CHECK(upload("new") == 200);
}

TEST_CASE("a player gets more pieces of gear than anybody wears, and not without end") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  // A list of a thousand times the id 11, so one order asks for 1000 pieces.
  const Value order = Value::Table{{"GearIds", Value::List(1000, 11)}};
  int orders = 0;
  while (orders < 50 && phone.Post("api/v1/shop/gear", order).Size() == 1000) ++orders;
  // Ten orders make 10,000 pieces; the eleventh ends the loop and leaves its 429 in the phone.
  CHECK(orders == 10);
  CHECK(phone.status == 429);
}

TEST_CASE("whoever isn't signed in counts for the household that the proxy names") {
  TestBackend test;
  std::string counted;
  test.backend.SetTamperer([&](const Request& request, Reply&) { counted = request.address; });
  const std::pair<std::vector<std::string>, std::string> cases[] = {
      {{"203.0.113.7"}, "203.0.113.7"},
      {{"192.0.2.1, 203.0.113.7"}, "203.0.113.7"},  // what somebody claims stands in front
      {{"192.0.2.1,203.0.113.7 "}, "203.0.113.7"},
      {{"192.0.2.1%00, 203.0.113.7"}, "203.0.113.7"},  // the library makes a zero of it
      {{"203.0.113.7:4711"}, "203.0.113.7"},
      {{"::ffff:203.0.113.7"}, "203.0.113.7"},  // the same, as a proxy for both kinds of addresses may write it
      {{"2001:db8:1:2::7"}, "2001:db8:1:2::"},  // one household has all that begin so
      {{"2001:0DB8:1:2:3:4:5:6"}, "2001:db8:1:2::"},
      {{"[2001:db8:1:2:ffff::1]:4711"}, "2001:db8:1:2::"},
      {{"2001:db8:1:3::7"}, "2001:db8:1:3::"},
      {{"unknown"}, "127.0.0.1"},  // no address: counts for the proxy itself
      {{"203.0.113.777"}, "127.0.0.1"},
      {{"192.0.2.1, "}, "127.0.0.1"},
      {{"192.0.2.1", "203.0.113.7"}, "127.0.0.1"},  // one of them is somebody's claim
  };
  for (const auto& [lines, address] : cases) {
    CAPTURE(lines.back());
    httplib::Headers headers;
    // Headers may hold a name more than once, so the case with two entries really sends two lines.
    for (const std::string& line : lines) headers.emplace("X-Forwarded-For", line);
    CHECK(httplib::Client("http://" + test.backend.Address()).Get("/", headers));
    CHECK(counted == address);
  }
}

TEST_CASE("while a stranger makes one account after another, others at that address wait for their turn and get in") {
  // Once a single connection with short requests, once eight connections with 20'000 more bytes in
  // each request.
  for (const auto& [connections, length] : {std::pair(1, 0), {8, 20'000}}) {
    CAPTURE(length);
    TestBackend test;
    Phone known(test.backend, "known"), newcomer(test.backend);
    // From here on a new account at this address has to wait until some of the allowance has come
    // back.
    test.backend.ActAs(0, [](Call& call) { call.allowances.TakeAll(Allowance::NewAccounts, "127.0.0.1", call.now); });
    std::atomic<int> tries = 0, accounts = 0;
    // Declared after the backend and the counters that it uses, so it is destroyed before them.
    const Flood stranger(connections, [&](int) {
      Phone phone(test.backend);
      phone.Post("api/v1/game/auth/login", Value::Table{{"Provider", "local"},
                                                        {"CloudPlayerId", "account " + std::to_string(++tries)},
                                                        {"CloudTokenId", "local token"},
                                                        {"More", std::string(size_t(length), 'x')}});
      accounts += phone.status == 200;
    });
    // Whoever has an account must get in at every attempt; the newcomer only has to succeed at one
    // of them.
    CHECK(ComesTrue([&] {
      known.SignIn("known");
      CHECK(known.status == 200);
      std::this_thread::sleep_for(std::chrono::seconds(1));  // a phone asks again only after a while
      return newcomer.SignIn("newcomer").IsTable();
    }));
    CHECK(accounts < 100);
    CHECK(tries < 200);  // nobody is refused at once, and asks again without a pause
  }
}

TEST_CASE("raids without end pay the one who is raided only for so many") {
  Neighbours test;
  auto isPaid = [&] {
    // Only the latest raid is of interest, which is read as the first entry of Bo's history.
    REQUIRE(!test.Submit(test.ada, test.Start(test.ada, "Bo"), lost).IsNull());
    return test.bo.Get("api/v3/game/battle/pvp/history/defense")[0]["DefenderRewards"].Size() > 0;
  };
  CHECK(isPaid());
  // The answer to a new session holds Bo's number. As text it is also the name under which his
  // allowance is kept.
  test.backend.ActAs(test.bo.Post("api/v1/game/auth/new-session")["Id"].Integer(), [](Call& call) {
    call.allowances.TakeAll(Allowance::PaidDefences, std::to_string(call.player), call.now);
  });
  CHECK(!isPaid());
}
