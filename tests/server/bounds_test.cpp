/*
 * Sends profiles and changes that are too long, too many or at the edge of a number's range, and
 * checks that each is refused with 400 or kept without harm. Numbered and With build the nested
 * bodies. Where a bound is to be exceeded by what is already there, the profile is filled first,
 * by a large upload or directly through ChangeProfile. Afterwards the profile is read again, since
 * a refused request must leave nothing of itself behind.
 */
#include "server/net/bounds.h"
#include "tests/data/profile/big_profile.h"
#include "tests/server/test_backend.h"

using namespace Server;

/// So many records, each with its own number under that name.
static Value Numbered(const char* name, int count, int first = 1) {
  Value::List records;
  for (int i = 0; i < count; ++i) records.push_back(Value::Table{{name, first + i}});
  return records;
}
// Nested calls give nested objects: With("Gears", With("InsertValues", list)) is
// {"Gears":{"InsertValues":list}}.
static Value With(const char* name, Value value) { return Value::Table{{name, std::move(value)}}; }

TEST_CASE("a profile of a year is kept, and nothing that is beyond any profile") {
  const std::string longText(100'000, 'x');
  // 270,000 numbers altogether, though no list is longer than 9000.
  const Value manyLists = Value::List(30, Value::List(9000, 0));
  struct {
    const char *what, *route;
    Value body;
  } const cases[] = {
      {"a name", "v1/game/profile/sync/partial/base-profile", With("NickName", std::string(200, 'x'))},
      {"a name in a whole profile", "v1/game/profile/sync", With("NickName", longText)},
      {"an island", "v2/game/profile/initialize", With("ModuleDatas", Value::List{With("VariantId", longText)})},
      {"buildings", "v1/game/profile/sync/partial/map", With("Buildings", Numbered("Id", 2000))},
      {"one long list", "v2/game/profile/sync/partial/assets",
       With("Currencies", With("DeleteValues", Numbered("CurrencyId", 2001)))},
      {"many lists", "v2/game/profile/sync/partial/assets", With("Currencies", With("Others", manyLists))},
      {"gear on top of what is there", "v2/game/profile/sync/partial/heroes",
       With("Gears", With("InsertValues", Numbered("Id", 9001)))},
  };
  TestBackend test;
  Phone phone(test.backend, "device 1");
  phone.Post("api/v1/game/profile/sync", BigProfile().Document());
  const Value before = phone.Profile();
  // The last case builds on these: 1000 pieces held and 9001 sent are 10,001 together.
  REQUIRE(before["Gears"].Size() == 1000);
  for (const auto& [what, route, body] : cases) {
    const std::string name = what;
    CAPTURE(name);
    phone.Post(std::string("api/") + route, body);
    CHECK(phone.status == 400);
  }
  // Compared once after all cases, so none of them may have stored even a part of its body.
  CHECK(phone.Profile() == before);
}

TEST_CASE("whoever had more gear before there was a bound may change it and scrap it, and gets no more") {
  TestBackend test;
  Phone phone(test.backend);
  const int64_t player = phone.SignIn("device 1")["Id"].Integer();
  constexpr int held = int(mostEntries) + 500;
  // Put into the profile directly, since a request that adds gear beyond the bound is refused, as
  // the second change below shows.
  test.backend.ChangeProfile(player, [](VnUserProfile& profile) {
    for (int id = 1; id <= held; ++id) profile.gears.emplace_back().id = id;
  });
  // The order matters: the insert comes while all of the gear is still held, and its id, held + 1,
  // is a new one. The deletion at the end is allowed although it leaves 400 more than the bound.
  const std::tuple<const char*, Value, int> changes[] = {
      {"UpdateValues", Numbered("Id", 1), 200},
      {"InsertValues", Numbered("Id", 1, held + 1), 400},
      {"DeleteValues", Numbered("Id", 100), 200},
  };
  for (const auto& [change, gears, status] : changes) {
    CAPTURE(change);
    phone.Post("api/v2/game/profile/sync/partial/heroes", With("Gears", With(change, gears)));
    CHECK(phone.status == status);
  }
  CHECK(phone.Profile()["Gears"].Size() == held - 100);
}

TEST_CASE("values are counted before they are read, and the fullest profile has few enough") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  // This is no complete JSON, as the list is never closed. The answer complains about the number
  // of values all the same, so they are counted before anything is parsed.
  const Value refused = phone.Ask("POST", "api/v1/game/profile/sync", "[" + std::string(300'000, ','));
  CHECK(refused["Error"]["Message"].Text() == "Too many at once");

  // Filled up to exactly mostEntries with copies of the last piece, each with the id after the one
  // before.
  VnUserProfile fullest = BigProfile();
  while (fullest.gears.size() < mostEntries) fullest.gears.emplace_back(fullest.gears.back()).id++;
  // Commas inside a text are no values and must not be counted. The quote in front is escaped when
  // written, so the count must not take it for the end of the text either.
  fullest.datas["text"] = '"' + std::string(300'000, ',');
  phone.Post("api/v1/game/profile/sync", fullest.Document());
  CHECK(phone.status == 200);
}

TEST_CASE("numbers at the edge of 32 bits don't turn over") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  // 2147483647 and -2147483648 are the largest and the smallest number of 32 bits, so adding one
  // to the first, or taking one from the second, would change the sign.
  phone.Post("api/v1/game/profile/sync", ParseJson(R"({"Buildings":[{"Id":2147483647,"BuildingId":1}],
    "Currencies":[{"CurrencyId":1,"Amount":-2147483648},{"CurrencyId":1001,"Amount":2147483647}],
    "GachaBoxes":[{"GachaBoxId":1,"OpenCount":2147483647}]})"));
  CHECK(phone.Profile()["Currencies"][0]["Amount"].Integer() > -1'000'000'000);
  CHECK(phone.Post("api/v1/game/battle/pvp/start")["Defender"].IsTable());
  // One more opening would carry the count of this box beyond 2147483647, so the request has to be
  // refused.
  phone.Post("api/v2/shop/gacha/consume", ParseJson(R"({"GachaBoxId":1,"Amount":1})"));
  CHECK(phone.status == 400);
  // The building with the highest possible id is there already, so no id can follow it for a new
  // one.
  const Value refused = phone.Ask("POST", "api/v1/shop/purchase/building", R"({"BuildingId":2})");
  CHECK(WriteJson(refused).find("No more of these") != std::string::npos);
}
