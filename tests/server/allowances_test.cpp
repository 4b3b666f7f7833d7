#include "server/net/allowances.h"

#include "tests/server/floods.h"
#include "tests/server/neighbours.h"

using namespace Server;

TEST_CASE("what was taken comes back with time, for each by itself") {
  Allowances allowances;
  const DateTime start(2027, 1, 1);
  auto count = [&](const char* whose, DateTime now) {
    int taken = 0;
    while (taken < 10'000 && allowances.Take(Allowance::PaidDefences, whose, now)) ++taken;
    return taken;
  };
  CHECK(count("Ann", start) == 50);
  CHECK(count("Ben", start) == 50);
  CHECK(count("Ann", start + TimeSpan::FromHours(12)) == 25);
  const DateTime wrong = start - TimeSpan::FromDays(900);  // the clock was put back
  CHECK(count("Ann", wrong) == 0);
  CHECK(count("Ann", wrong + TimeSpan::FromDays(1)) == 50);
}

TEST_CASE("an account sends far more than anybody does who only plays, and then is told to come later") {
  TestBackend test;
  const std::string profile = ToJson(FullestProfile());
  auto upload = [&](const char* device) {
    Phone phone(test.backend, device);
    phone.Ask("POST", "api/v1/game/profile/sync", profile);
    return phone.status;
  };
  int uploads = 0;
  while (uploads < 100 && upload("device 1") == 200) ++uploads;
  CHECK(uploads > 10);
  CHECK(uploads < 20);
  CHECK(upload("device 1") == 429);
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
    if (phone.status == 200)
      phone.Ask("POST", "api/v2/game/profile/sync/partial/heroes", R"({"Gears":{"InsertValues":[)" + gears + "]}}");
    return phone.status;
  };
  Phone(test.backend, "older");
  test.backend.PassTime(TimeSpan::FromDays(3));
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
  const Value order = Value::Table{{"GearIds", Value::List(1000, 11)}};
  int orders = 0;
  while (orders < 50 && phone.Post("api/v1/shop/gear", order).Size() == 1000) ++orders;
  CHECK(orders == 10);
  CHECK(phone.status == 429);
}

TEST_CASE("new accounts count by the address that the proxy names, old ones come in from anywhere") {
  TestBackend test;
  httplib::Client client("http://" + test.backend.Address());
  auto signIn = [&](const std::string& device, const std::string& passedOn, const char* more = nullptr) {
    httplib::Headers headers{{"ApiKey", "key of the game"}, {"X-Forwarded-For", passedOn}};
    if (more) headers.emplace("X-Forwarded-For", more);
    const Value login = Value::Table{{"Provider", "local"}, {"CloudPlayerId", device}, {"CloudTokenId", "local token"}};
    return client.Post("/api/v1/game/auth/login", headers, WriteJson(login), "")->status;
  };
  const char* exhausted[] = {"203.0.113.7", "2001:db8:1:2::", "127.0.0.1"};
  CHECK(signIn("known", exhausted[0]) == 200);
  test.backend.ActAs(0, [&](Call& call) {
    for (const char* address : exhausted) call.allowances.TakeAll(Allowance::NewAccounts, address, call.now);
  });
  CHECK(signIn("new", "192.0.2.1", exhausted[0]) == 429);
  CHECK(signIn("known", exhausted[0]) == 200);

  int number = 0;
  const std::pair<std::string, int> cases[] = {
      {"203.0.113.7", 429},
      {"192.0.2.1, 203.0.113.7", 429},  // what somebody claims stands in front
      {"192.0.2.1,203.0.113.7 ", 429},
      {"203.0.113.7:4711", 429},
      {"::ffff:203.0.113.7", 429},  // the same, as a proxy for both kinds of addresses may write it
      {"::ffff:192.0.2.1", 200},
      {"203.0.113.8", 200},
      {"2001:db8:1:2::7", 429},  // one household has all that begin so
      {"2001:0DB8:1:2:3:4:5:6", 429},
      {"[2001:db8:1:2:ffff::1]:4711", 429},
      {"2001:db8:1:3::7", 200},
      {"unknown", 429},  // no address: counts for the proxy itself, however it reads
      {"203.0.113.777", 429},
      {"192.0.2.1, ", 429},
  };
  for (const auto& [passedOn, status] : cases) {
    CAPTURE(passedOn);
    CHECK(signIn("new " + std::to_string(++number), passedOn) == status);
  }
}

TEST_CASE("raids without end pay the one who is raided only for so many") {
  Neighbours test;
  auto isPaid = [&] {
    REQUIRE(!test.Submit(test.ada, test.Start(test.ada, "Bo"), lost).IsNull());
    return test.bo.Get("api/v3/game/battle/pvp/history/defense")[0]["DefenderRewards"].Size() > 0;
  };
  CHECK(isPaid());
  test.backend.ActAs(test.bo.Post("api/v1/game/auth/new-session")["Id"].Integer(), [](Call& call) {
    call.allowances.TakeAll(Allowance::PaidDefences, std::to_string(call.player), call.now);
  });
  CHECK(!isPaid());
}
