/// The backend went back to a copy of its store: phones bring what they have since, with the whole game and the real
/// backend.
#include <filesystem>

#include "game/backend/sync/named_gains.h"
#include "server/players/profile.h"
#include "server/store/copies.h"
#include "tests/server/phone.h"
#include "tests/startup/played_game.h"

using namespace Qov;

namespace {

struct Players : PlayedGame {
  const std::string folder = Files::Persistent() + "-backend", first = Files::Persistent(), second = first + "-2";

  void Play(const std::string& phone, const char* player) {
    KillAndStart(phone);
    SignInAs(player);
    Rest();
  }
  void Rest() { REQUIRE(Await(App().FinishUploads())); }
  void EarnAndRest(int coins) {
    Earn(coins);
    Rest();
  }
  void GetGear() {
    App().profile->gears.push_back(Await(App().shopService.CreateGears({11})).value().at(0));
    App().MarkProfileChange(ProfileSyncTag::Heroes, true);
  }
  void MakeCopy() {
    const std::string copy = Server::LastCopyOf(Server::StoreIn(folder));
    Files::Delete(copy);
    backend.Kill();
    REQUIRE(backend.Start());
    Run([&] { return Files::Exists(copy); });
  }
  void GoBackToCopy() {
    backend.Kill();
    Server::Restore(folder);
    REQUIRE(backend.Start());
  }
  VnUserProfile AtBackend(const char* player) {
    return FromJson<VnUserProfile>(WriteJson(Server::Phone(backend, player).Profile()));
  }
  static uint64_t Luck() { return NamedGains::ChanceOf("relic 0"); }
  int CoinsAtBackend(const char* player) { return Server::AmountOf(AtBackend(player).currencies, CurrencyType::Coin); }
};

}  // namespace

TEST_CASE_FIXTURE(Players, "who has played on since the copy keeps everything, and so does who came since") {
  Play(first, "ada");
  GetGear();
  EarnAndRest(500);
  MakeCopy();
  GetGear();
  App().profile->rpgLevel = 3;
  App().MarkProfileChange(ProfileSyncTag::Rpg, true);
  EarnAndRest(1000);
  const VnUserProfile played = *App().profile;
  const uint64_t luck = Luck();
  Play(second, "bo");
  GetGear();
  EarnAndRest(300);
  const uint64_t luckOfBo = Luck();
  const std::string lostId = App().id;
  const int lastGear = App().profile->gears.at(0).id;
  SignInAs("cy");  // on the same phone
  EarnAndRest(40);
  SignIn(LoginMethod::Guest);

  for (int loss = 1; loss <= 2; ++loss) {
    CAPTURE(loss);
    GoBackToCopy();
    CHECK(CoinsAtBackend("ada") == 500);
    Server::Phone newcomer(backend);
    CHECK(newcomer.SignIn("newcomer " + std::to_string(loss))["Id"].Text() != lostId);
    for (int start = 1; start <= 2; ++start) {
      CAPTURE(start);
      Play(first, "ada");
      CHECK(Held(CurrencyType::Coin) == 1500);
      CHECK(Luck() == luck);
      for (const VnUserProfile& now : {*App().profile, AtBackend("ada")}) {
        CHECK(Equal(now.currencies, played.currencies));
        CHECK(Equal(now.gears, played.gears));
        CHECK(now.rpgLevel == 3);
      }
      Play(second, "bo");
      CHECK(Held(CurrencyType::Coin) == 300);
      CHECK(Luck() == luckOfBo);
      CHECK(CoinsAtBackend("bo") == 300);
      CHECK(AtBackend("bo").gears.size() == 1);
      Play(second, "cy");
      CHECK(CoinsAtBackend("cy") == 40);
    }
    CHECK(Await(App().shopService.CreateGears({11})).value().at(0).id > lastGear);
  }
}

TEST_CASE_FIXTURE(Players, "what two phones have of a player joins, also when the one with less comes first") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  Play(second, "ada");
  GetGear();
  EarnAndRest(1000);
  GoBackToCopy();
  Play(first, "ada");
  CHECK(Held(CurrencyType::Coin) == 500);
  EarnAndRest(70);
  for (const std::string& phone : {second, first, second}) {
    Play(phone, "ada");
    CHECK(Held(CurrencyType::Coin) == 1570);
    CHECK(AtBackend("ada").gears.size() == 1);
  }
}

TEST_CASE_FIXTURE(Players, "what one phone went on from on another one counts once, whichever comes first") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  EarnAndRest(300);
  Play(second, "ada");
  EarnAndRest(200);
  bool isNewestFirst = false;
  SUBCASE("the older one") {}
  SUBCASE("the newest one") { isNewestFirst = true; }
  GoBackToCopy();
  for (const bool isNewest : {isNewestFirst, !isNewestFirst, isNewestFirst}) {
    Play(isNewest ? second : first, "ada");
    Earn(1);
    Rest();
  }
  CHECK(CoinsAtBackend("ada") == 1003);
}

TEST_CASE_FIXTURE(Players, "what a phone earned without a network counts, also when it is the first to come") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  int others = 700;
  SUBCASE("and only that") {}
  SUBCASE("and more before") { EarnAndRest(300), others += 300; }
  backend.Kill();
  Earn(20);
  CHECK_FALSE(Await(App().FinishUploads(1)));
  REQUIRE(backend.Start());
  Play(second, "ada");
  EarnAndRest(200);
  GoBackToCopy();
  for (const std::string& phone : {first, second, first}) Play(phone, "ada");
  CHECK(CoinsAtBackend("ada") == others + 20);
}

TEST_CASE_FIXTURE(Players, "a phone whose files are older than the store changes nothing") {
  Play(first, "ada");
  EarnAndRest(500);
  for (const std::string& phone : {second, second + "-3"}) std::filesystem::copy(first, phone);
  EarnAndRest(1000);
  MakeCopy();
  Play(second, "ada");
  CHECK(CoinsAtBackend("ada") == 1500);
  GoBackToCopy();
  Play(second + "-3", "ada");
  CHECK(CoinsAtBackend("ada") == 1500);
}

TEST_CASE_FIXTURE(Players, "who plays while the store goes back to a copy loses nothing") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  EarnAndRest(1000);
  App().SetString("present", "taken");
  Rest();
  GoBackToCopy();
  Earn(20);
  CHECK_FALSE(Await(App().FinishUploads(1)));
  Play(first, "ada");
  CHECK(CoinsAtBackend("ada") == 1520);
  CHECK(AtBackend("ada").datas.Get("present") == "taken");
}
