/*
 * Follows a player's profile from the first sign-in through the uploads of its parts. The tests
 * post a part and read the profile back, to see what an upload may replace and what it must leave
 * alone, such as gifts, purchases, claimed levels and gear. NumberedPhone adds the numbering: an
 * upload carries the session of the phone's copy and a number, by which the backend passes over
 * late ones with 200 and refuses those from an outdated copy with 409.
 */
#include "server/players/profile.h"

#include "game/data/profile/new_player_profile.h"
#include "tests/server/test_backend.h"

using namespace Server;

TEST_CASE("a new device becomes a player with a first hero") {
  TestBackend test;
  Phone phone(test.backend);
  Value login = phone.SignIn("device 1");
  CHECK(login["Id"].Integer() > 0);
  CHECK(login["LocalUserId"].Text() == "device 1");
  CHECK(login["Initialized"].Bool(true) == false);
  Value profile = phone.Profile();
  CHECK(profile["Heroes"][0]["HeroId"].Integer() == 1);
  CHECK(profile["Currencies"] == ParseJson(R"([{"CurrencyId":1001,"Amount":50},{"CurrencyId":6,"Amount":30}])"));
  CHECK(profile["MaxClaimRewardRpgLevel"].Integer() == -1);

  CHECK(Phone(test.backend).SignIn("device 1")["Id"] == login["Id"]);
  CHECK(Phone(test.backend).SignIn("device 2")["Id"] != login["Id"]);
}

TEST_CASE("strangers are refused") {
  TestBackend test;
  Phone phone(test.backend);
  phone.Get("api/v2/game/profile/all");
  // 401 stands for a missing or wrong access token, 400 for a login with a wrong local token or an
  // unknown route, 403 for a missing ApiKey header.
  CHECK(phone.status == 401);
  phone.accessToken = "guessed";
  phone.Get("api/v2/game/profile/all");
  CHECK(phone.status == 401);
  phone.Post("api/v1/game/auth/login",
             ParseJson(R"({"Provider":"local","CloudPlayerId":"device 1","CloudTokenId":"guessed"})"));
  CHECK(phone.status == 400);
  phone.Get("api/v1/game/no/such/thing");
  CHECK(phone.status == 400);
  httplib::Client withoutKey("http://" + test.backend.Address());
  CHECK(withoutKey.Get("/api/v2/game/profile/all")->status == 403);

  Backend keyless({Files::Persistent() + "/keyless"});  // whose operator forgot them
  keyless.Start();
  CHECK(httplib::Client("http://" + keyless.Address()).Get("/api/v1/game/battle-passes/active")->status == 403);
}

TEST_CASE("each part of the profile is kept, whole or by what changed in it") {
  // The rows run in order on one player and build on each other: the one for "data" expects the
  // rpg_player_data of the row before. The first row starts from 1001:50 and 6:30, deletes 1001,
  // sets 6 to 29 and adds 1:300; the second, a plain list, replaces the whole.
  struct {
    const char *route, *part, *member, *expected;
  } const cases[] = {
      {"v2/game/profile/sync/partial/assets",
       R"({"Currencies":{"InsertValues":[{"CurrencyId":1,"Amount":300}],"UpdateValues":[{"CurrencyId":6,"Amount":29}],
           "DeleteValues":[{"CurrencyId":1001,"Amount":50}]},"ThemeIds":[1,2]})",
       "Currencies", R"([{"CurrencyId":6,"Amount":29},{"CurrencyId":1,"Amount":300}])"},
      {"v1/game/profile/sync/partial/assets", R"({"Currencies":[{"CurrencyId":2,"Amount":7}]})", "Currencies",
       R"([{"CurrencyId":2,"Amount":7}])"},
      {"v1/game/profile/sync/partial/base-profile", R"({"nickname":"Ada","AvatarId":4})", "NickName", R"("Ada")"},
      {"v1/game/profile/sync/partial/rpg", R"({"RpgLevel":3,"RpgDatas":{"rpg_player_data":"{}"}})", "Datas",
       R"({"rpg_player_data":"{}"})"},
      {"v1/game/profile/sync/partial/data", R"({"Datas":{"a":"1"}})", "Datas", R"({"rpg_player_data":"{}","a":"1"})"},
      {"v1/game/profile/sync/partial/adventure-logs", R"({"ClaimedAdventureProgressionLevels":[1,2]})",
       "ClaimedAdventureProgressionLevels", "[1,2]"},
      {"v1/game/profile/sync/partial/relic", R"({"RelicRoll":2,"Relics":{"InsertValues":[{"RelicId":5,"Level":1}]}})",
       "Relics", R"([{"RelicId":5,"Level":1}])"},
  };
  TestBackend test;
  Phone phone(test.backend);
  // A new player already has an entry in Datas, so it is emptied for the expected values to match
  // exactly.
  test.backend.ChangeProfile(phone.SignIn("device 1")["Id"].Integer(), [](VnUserProfile& profile) {
    CHECK(profile.datas.Contains(keyOfLuck));  // of every new player
    profile.datas = {};
  });
  // Each part goes up twice, since a phone may repeat what got no answer; the second time must not
  // add entries again.
  for (const auto& [route, part, member, expected] : cases)
    for (const char* time : {"first", "again, as its answer was lost"}) {
      CAPTURE(route);
      CAPTURE(time);
      phone.Post(std::string("api/") + route, ParseJson(part));
      CHECK(phone.status == 200);
      CHECK(phone.Profile()[member] == ParseJson(expected));
    }
}

namespace {

/// A phone that numbers its uploads, as those of the game do.
struct NumberedPhone : Phone {
  explicit NumberedPhone(const Backend& backend) : Phone(backend) { GetCopy(); }
  /// Tells which of its uploads had been taken.
  Value GetCopy() {
    // Signing in alone gives no new copy; the whole profile has to be fetched as well. The
    // requestId of the last upload is still sent along, and without one there is no Taken in the
    // answer.
    const std::string session = SignIn("device 1")["SessionId"].Text();
    const Value all = Get("api/v2/game/profile/all");
    copy = session;
    return all["Taken"];
  }
  void Upload(int64_t number, const std::string& route, const char* part) {
    requestId = copy + "/" + std::to_string(number);
    Post("api/" + route, ParseJson(part));
  }
  void SetCoins(int64_t number, int coins) {
    const std::string part = R"({"Currencies":[{"CurrencyId":1,"Amount":)" + std::to_string(coins) + "}]}";
    Upload(number, "v2/game/profile/sync/partial/assets", part.c_str());
  }
  // Relies on SetCoins(), which replaces the whole list, so that currency 1 comes first.
  int64_t Coins() { return Profile()["Currencies"][0]["Amount"].Integer(); }

  std::string copy;
};

}  // namespace

TEST_CASE("an upload that comes after a newer one of its part changes nothing") {
  TestBackend test;
  NumberedPhone phone(test.backend);
  // Number 2 sets 20; 1 is older and a second 2 is no newer, so both change nothing though they
  // are answered with 200; 4 sets 40.
  for (const auto& [number, coins, kept] : {std::tuple(2, 20, 20), {1, 10, 20}, {2, 30, 20}, {4, 40, 40}}) {
    phone.SetCoins(number, coins);
    CHECK(phone.status == 200);
    CHECK(phone.Coins() == kept);
  }
  // Judged part by part: no newer avatar has come, so that one is taken, while the coins of number
  // 4 outrank those of 3.
  phone.Upload(3, "v1/game/profile/sync", R"({"AvatarId":3,"Currencies":[{"CurrencyId":1,"Amount":30}]})");
  CHECK(phone.Profile()["AvatarId"].Integer() == 3);
  CHECK(phone.Coins() == 40);
  phone.requestId = "";  // one from before there were numbers
  phone.Post("api/v2/game/profile/sync/partial/assets", ParseJson(R"({"Currencies":[{"CurrencyId":1,"Amount":5}]})"));
  CHECK(phone.Coins() == 5);
}

TEST_CASE("a gift stays, whatever a phone uploads that hasn't heard of it") {
  TestBackend test;
  NumberedPhone phone(test.backend);
  const int64_t player = phone.SignIn("device 1")["Id"].Integer();
  int64_t number = 0, coins = 0;
  // Neither form names the coins that the server added: a whole list without them, then a change
  // to another currency. The balance must go to 50, then to 100.
  for (const char* part : {R"([{"CurrencyId":6,"Amount":30}])", R"({"UpdateValues":[{"CurrencyId":6,"Amount":29}]})"}) {
    test.backend.ChangeProfile(player,
                               [](VnUserProfile& profile) { FindOrAdd(profile.currencies, {{}, 1, 0}).amount += 50; });
    phone.Upload(++number, "v2/game/profile/sync/partial/assets",
                 (R"({"Currencies":)" + std::string(part) + "}").c_str());
    const auto kept = FromJson<Currencies>(WriteJson(phone.Profile()["Currencies"]));
    CHECK(AmountOf(kept, CurrencyType::Coin) == (coins += 50));
  }
}

TEST_CASE("a phone hears which of its uploads have come, and keeps no traces of older copies") {
  TestBackend test;
  NumberedPhone phone(test.backend);
  auto countRows = [&] {
    int64_t rows = 0;
    test.backend.ActAs(0, [&](Call& call) { rows = *call.data.Number("SELECT count(*) FROM uploads"); });
    return rows;
  };
  for (int start = 1; start < 5; ++start) {
    phone.SetCoins(start, 10);
    CHECK(phone.GetCopy() == Value(Value::Table{{"Assets", start}}));
    // Room for the present copy and the one before it, however often the phone starts.
    CHECK(countRows() <= 2);
  }
  // The answer with the next copy was lost: the phone goes on from the one before.
  phone.SetCoins(9, 90);
  const std::string copy = phone.copy;
  phone.GetCopy();
  // Back to the older copy, while the newer one that the backend gave out has sent nothing; number
  // 10 is therefore still accepted.
  phone.copy = copy;
  phone.SetCoins(10, 100);
  CHECK(phone.status == 200);
  CHECK(phone.GetCopy() == Value(Value::Table{{"Assets", 10}}));

  phone.copy = copy;  // and once more, as its file missed that it had gone on
  phone.requestId = copy + "/10";
  phone.GetCopy();
  // This upload puts the newer copy to use, and from then on the older one is refused with 409.
  phone.SetCoins(1, 7);
  phone.SignIn("device 1");
  phone.copy = copy;
  phone.SetCoins(11, 110);
  CHECK(phone.status == 409);
  // The number told lies above 11, although upload 11 itself was refused.
  CHECK(phone.GetCopy()["Assets"].Integer() > 11);

  phone.requestId = "";
  CHECK(phone.GetCopy().IsNull());
}

TEST_CASE("a phone goes on from its copy only as long as no other one has been there") {
  TestBackend test;
  NumberedPhone phone(test.backend);
  phone.SetCoins(1, 10);
  // Fetching the whole profile on a second phone takes the player over, so the first one's copy is
  // outdated.
  Phone(test.backend, "device 1").Get("api/v2/game/profile/all");
  phone.SetCoins(2, 20);
  CHECK(phone.status == 409);
  phone.SignIn("device 1");  // without a new copy
  phone.SetCoins(3, 30);
  CHECK(phone.status == 409);
  CHECK(phone.Coins() == 10);
}

TEST_CASE("no device takes back what another one has claimed in the adventure log") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  for (const char* claimed : {"[1,3]", "[2,1]"})
    phone.Post("api/v1/game/profile/sync/partial/adventure-logs",
               ParseJson(R"({"ClaimedAdventureProgressionLevels":)" + std::string(claimed) + "}"));
  // A union in order of arrival: 1 and 3 stay, 2 is added, the repeated 1 is dropped.
  CHECK(phone.Profile()["ClaimedAdventureProgressionLevels"] == ParseJson("[1,3,2]"));
}

TEST_CASE("no device takes back what another one has bought") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  for (const char* purchases :
       {R"({"PurchasedPackIds":[1,80],"PurchaseStarterPackAt":"2027-01-02T03:04:05"})", R"({"PurchasedPackIds":[3]})"})
    phone.Post("api/v1/game/profile/sync/partial/base-profile",
               ParseJson(R"({"PurchaseProfile":)" + std::string(purchases) + "}"));
  phone.Post("api/v1/game/profile/sync/partial/base-profile", ParseJson(R"({"NickName":"Ada"})"));
  // New packs go in front of the older ones, and neither the second upload without a date nor the
  // third without a PurchaseProfile clears anything.
  CHECK(phone.Profile()["PurchaseProfile"]["PurchasedPackIds"] == ParseJson("[3,1,80]"));
  CHECK(phone.Profile()["PurchaseProfile"]["PurchaseStarterPackAt"].Text().starts_with("2027-01-02"));
}

TEST_CASE("gear is made once, and what has left doesn't come back") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  Value gears = phone.Post("api/v1/shop/gear", ParseJson(R"({"GearIds":[11,11]})"));
  REQUIRE(gears.Size() == 2);
  CHECK(gears[0]["Id"] != gears[1]["Id"]);
  CHECK(gears[0]["Level"].Integer() == 1);

  auto sync = [&](const char* kind, const Value& list) {
    phone.Post("api/v2/game/profile/sync/partial/heroes", Value::Table{{"Gears", Value::Table{{kind, list}}}});
  };
  Value known = Value::Table{{"PlayerGearIds", Value::List{gears[0]["Id"], gears[1]["Id"]}}};
  // The shop has made these already; uploading them as new must not double them.
  sync("InsertValues", gears);
  CHECK(phone.Profile()["Gears"].Size() == 2);
  CHECK(phone.Post("api/v1/shop/gear/validate", known) == gears);

  sync("DeleteValues", Value::List{gears[0]});
  // As a late upload would: the piece that was deleted stays away although its Id is sent again.
  sync("InsertValues", gears);
  CHECK(phone.Profile()["Gears"] == Value(Value::List{gears[1]}));
  CHECK(phone.Post("api/v1/shop/gear/validate", known) == Value(Value::List{gears[1]}));
  CHECK(Phone(test.backend, "device 2").Post("api/v1/shop/gear/validate", known).Size() == 0);
}

TEST_CASE("an account from when there was one theme owns those that new ones have") {
  TestBackend test;
  Phone phone(test.backend, "device 1");
  const Value themes = phone.Profile()["ThemeIds"];
  CHECK(themes.Size() == 6);
  // A list with one theme takes none of the six away.
  phone.Post("api/v2/game/profile/sync/partial/assets", ParseJson(R"({"ThemeIds":[1]})"));
  CHECK(phone.Profile()["ThemeIds"] == themes);
}
