/*
 * Sends damaged input of four kinds to a running backend: bodies of requests, results of raids,
 * whole HTTP messages and UDP packets. Together runs several threads, each with its own Damager
 * and connection, so the backend gets damage from many sides at once. Somebody who sends no
 * damage, a witness or the player who is raided, is looked at afterwards and must be served as
 * before. The number of rounds in the first two tests depends on FewOrMany, and the bounds on the
 * results go with it.
 */
#include <sys/socket.h>

#include <future>

#include "tests/drivers/damager.h"
#include "tests/drivers/few_or_many.h"
#include "tests/server/device.h"
#include "tests/server/neighbours.h"

using namespace Server;

namespace {

// A route and a whole body for it. The first test goes through these 18 in turn, so even with 220
// requests each phone sends every one of them at least twelve times.
constexpr const char* requests[][2] = {
    {"api/v1/game/auth/login", R"({"Provider":"local","CloudPlayerId":"device 1","CloudTokenId":"local token"})"},
    {"api/v1/game/auth/refresh-token", R"({"RefreshToken":"00"})"},
    {"api/v1/game/profile/sync", R"({"AvatarId":1,"Heroes":[{"HeroId":1,"Level":1}],"Datas":{"a":"1"}})"},
    {"api/v2/game/profile/initialize", R"({"NickName":"Ada","ModuleDatas":[{"Type":0,"Position":{"x":1,"y":2}}]})"},
    {"api/v1/game/profile/sync/partial/map",
     R"({"ModuleDatas":[{"Type":0,"VariantId":"castle_1","RemovedIndices":[2]}],"CastleLevel":3,)"
     R"("Buildings":[{"Id":1,"BuildingId":1,"Position":{"x":6,"y":6},"Active":true}]})"},
    {"api/v2/game/profile/sync/partial/assets",
     R"({"Currencies":{"InsertValues":[{"CurrencyId":1,"Amount":3}]},"ThemeIds":[1],"Etag":"2025-01-07T08:05:09Z"})"},
    {"api/v2/game/profile/sync/partial/heroes",
     R"({"Heroes":{"UpdateValues":[{"HeroId":1,"WeaponGearId":7}]},"Gears":{"InsertValues":[{"Id":7}]},"AttackPower":2.5})"},
    {"api/v2/game/profile/sync/partial/daily",
     R"({"DailyRewardProfile":{"listGiftClaim":[true],"listPlayerQuestItem":{"InsertValues":[{"id":1,"diff":0}]}}})"},
    {"api/v2/game/profile/sync/partial/carnival",
     R"({"CarnivalQuest":{"listPackBuyed":{"InsertValues":[{"Id":1,"PurchaseCount":1}]},"dayInit":3}})"},
    {"api/v1/game/profile/sync/partial/rpg", R"({"RpgLevel":1,"RpgDatas":{"rpg_player_data":"{}"}})"},
    {"api/v1/game/profile/team", R"({"Slot1HeroId":1,"Slot2HeroId":null})"},
    {"api/v1/shop/gear", R"({"GearIds":[11,12]})"},
    {"api/v2/shop/gacha/consume", R"({"GachaBoxId":1,"Amount":1})"},
    {"api/v1/game/battle/pvp/start/user-specific", R"({"NickName":"Widow Thistle","Id":3,"RevengeMatchId":null})"},
    {"api/v1/game/battle/pvp/history/claimed", R"({"MatchIds":["00000000-0000-0000-0000-000000000000"]})"},
    {"api/v1/game/leagues/claims", R"({"LeagueSeasonId":1,"Ranks":[1]})"},
    {"api/v1/game/battle-passes/active/self", R"({"SeasonId":1,"Milestones":[{"Milestone":1,"Freemium":true}]})"},
    {"api/v1/game/giftcode/check", R"({"GiftCode":"VARNHOLT"})"},
};

/// Many phones at once, each with damage of its own.
void Together(int phones, const std::function<void(int phone)>& play) {
  // The async policy gives each phone a thread of its own. get() waits for it, and throws here
  // what was thrown there.
  std::vector<std::future<void>> all;
  for (int phone = 0; phone < phones; ++phone) all.push_back(std::async(std::launch::async, play, phone));
  for (auto& one : all) one.get();
}

}  // namespace

TEST_CASE("damaged requests harm nobody") {
  TestBackend test;
  Phone witness(test.backend, "witness");
  const Value before = witness.Profile();
  std::atomic<int> refused = 0, unanswered = 0, failed = 0;
  Together(8, [&](int number) {
    Phone phone(test.backend, "device " + std::to_string(number));
    Damager damager(number);
    for (int i = 0; i < FewOrMany(220, 1100); ++i) {
      const auto& [route, body] = requests[i % std::size(requests)];
      phone.Ask("POST", route, damager.To(body));
      // A status of 0 counts as no answer at all, which is kept apart from a refusal and from a
      // failure.
      refused += phone.status == 400, unanswered += phone.status == 0, failed += phone.status >= 500;
    }
    // Some damaged requests may have been accepted and have changed this profile, but it must
    // still be readable as a whole and have a time in its etag.
    CHECK(FromJson<VnUserProfile>(WriteJson(phone.Profile())).etag != DateTime());
  });
  // Shows that the damage does reach the checks: 8 phones with 220 requests send 1760, of which
  // more than 200 must be refused.
  CHECK(refused > FewOrMany(200, 1000));
  CHECK(unanswered == 0);
  CHECK(failed == 0);
  CHECK(witness.Profile() == before);
}

TEST_CASE("damaged results of raids harm nobody, and bring no more than others") {
  TestBackend test;
  Phone raided(test.backend, "device 1");
  // Bo has to be settled before the threads start, since every raid looks for him by name.
  Neighbours::Settle(raided, "Bo");
  const Value before = raided.Profile();
  constexpr const char* result =
      R"({"Status":1,"CompletePercentage":0.5,"Heroes":[{"HeroId":1,"HpPercent":0,"Dead":true,)"
      R"("Position":{"x":1,"y":0,"z":2}}],"ReceivedChests":{"11":1}})";
  Together(4, [&](int number) {
    Phone phone(test.backend, "raider " + std::to_string(number));
    Damager damager(number);
    int accepted = 0;
    for (int raid = 0; raid < FewOrMany(50, 2500); ++raid) {
      // The raid itself starts with an intact request, and only its result is damaged. So each
      // result belongs to a match that exists.
      const std::string match =
          phone.Post("api/v1/game/battle/pvp/start/user-specific", Value::Table{{"NickName", "Bo"}})["MatchId"].Text();
      CHECK(match != "");
      phone.Ask("POST", "api/v3/game/battle/pvp/" + match + "/submit", damager.To(result));
      // The second pair of parentheses is needed because CHECK can't take apart an expression with
      // ||.
      CHECK((phone.status == 200 || phone.status == 400));
      accepted += phone.status == 200;
    }
    // A result that was refused must bring nothing: with none accepted the bound is 50 stars, with
    // three it is 86.
    CHECK(phone.Get("api/v1/game/leagues/active/self")["CurrentPlayer"]["Star"].Integer() <= 50 + 12 * accepted);
  });
  const Value souls = raided.Get("api/v1/game/battle/pvp/history/collected-souls");
  // Heroes fall where the result says, so a damaged position must not put a soul further out than
  // 14.
  for (const Value& soul : souls.Items()) CHECK(std::abs(soul["Position"]["x"].Number()) <= 14);
  CHECK(raided.Get("api/v3/game/battle/pvp/history/defense").IsList());
  CHECK(raided.Profile() == before);
}

/// Whatever its first line and headers look like.
TEST_CASE("damaged connections harm nobody") {
  TestBackend test;
  Phone witness(test.backend, "witness");
  Together(8, [&](int number) {
    Damager damager(number);
    for (int i = 0; i < 200; ++i) {
      const int socket = ::socket(AF_INET, SOCK_STREAM, 0);
      sockaddr_in address{
          AF_INET, htons(uint16_t(std::stoi(test.backend.Address().substr(10)))), {htonl(INADDR_LOOPBACK)}};
      if (::connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof(address)) == 0) {
        // Whole before the damage: the body has exactly the 16 bytes that Content-Length
        // announces.
        const std::string request = damager.Bytes(
            "POST /api/v1/shop/gear HTTP/1.1\r\nHost: x\r\nApiKey: key of the game\r\n"
            "Authorization: Bearer 00\r\nContent-Length: 16\r\n\r\n{\"GearIds\":[11]}");
        (void)!::write(socket, request.data(), request.size());
        ::shutdown(socket, SHUT_WR);
        // The sending side was closed before, so the backend doesn't wait for bytes that a damaged
        // length promises. Reading to the end then waits until it has finished with this
        // connection.
        for (char rest[4096]; ::read(socket, rest, sizeof(rest)) > 0;) {
        }
      }
      ::close(socket);
    }
  });
  CHECK(!witness.Profile().IsNull());
}

TEST_CASE("damaged packets harm nobody") {
  TestBackend test;
  const Value login = Phone(test.backend).SignIn("device 1");
  Device witness(test.backend, login);
  // A first packet proves that the witness is connected before the damage begins.
  REQUIRE(witness.Hear(1));

  const std::string whole = Device::Introduction(login["Id"].Integer(), login["SessionId"].Text(), "word of the game");
  Together(8, [&](int number) {
    Damager damager(number);
    const int socket = ::socket(AF_INET, SOCK_DGRAM, 0);
    const sockaddr_in address{AF_INET, htons(uint16_t(test.backend.SocketPort())), {htonl(INADDR_LOOPBACK)}};
    for (int i = 0; i < 150; ++i) {
      const std::string damaged = damager.Bytes(whole);
      // This also holds when the damage has only added bytes at the end.
      if (damaged.starts_with(whole)) continue;  // the witness itself on a new connection, which ends the first
      ::sendto(socket, damaged.data(), damaged.size(), 0, reinterpret_cast<const sockaddr*>(&address), sizeof(address));
      // Most damaged texts go out as bare datagrams. Every tenth is also sent as the introduction
      // of a proper connection, to get as far as the code that reads it. Whether it connects
      // doesn't matter.
      if (i % 10 == 0) Device(test.backend, damaged).Connect();
    }
    ::close(socket);
  });
  // What was heard earlier must go, or Hear(1) would be content with an old packet.
  witness.packets.clear();
  CHECK(test.backend.ShowMessage(login["Id"].Integer(), "Still there?") >= 1);
  CHECK(witness.Hear(1));
}
