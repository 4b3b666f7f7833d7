/*
 * Harms what is stored about a player and checks that the game still comes home and gets into a
 * battle. The fixture signs in once and closes the game, which leaves a profile on the device and
 * one at the backend. A test damages either or both while the game is closed, then calls ComeHome
 * and Fight in that order.
 */
#include <doctest/doctest.h>

#include "engine/codecs/codecs.h"
#include "engine/files/files.h"
#include "engine/input/sight.h"
#include "game/backend/qov_app.h"
#include "server/backend.h"
#include "server/players/profile.h"
#include "tests/drivers/damages.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/expected_errors.h"

using namespace Varnholt;

namespace {

/// Has played on this device, and closed the game.
struct ReturningPlayer : Testbed {
  // The id is read while the player is signed in, as the tests need it after the game has closed.
  ReturningPlayer() : Testbed("--size 135x240 --player veteran") {
    Do("wait Start 60");
    id = SignedInPlayer();
    Close();
  }
  void ComeHome() {
    Open();
    // Both screens are a good start: a failed authentication is first answered with OK, and Start
    // is awaited after it.
    REQUIRE(RunUntil([] { return IsTextOnScreen("Start") || IsTextOnScreen("Authentication failed..."); }, 90));
    if (!IsTextOnScreen("Start")) Do("pass 0.4 \n tap OK \n wait Start 60");
    Do("pass 2 \n come home 30 \n tap Heroes \n pass 0.3 \n tap Battle");
  }
  void Fight() { Do("tap Adventure \n pass 14"); }

  int64_t id;
};

/// All but ids and amounts.
void SetEveryNumber(Value& value, int number) {
  // With 9 for the number, {"HeroId": 1, "Level": 2} becomes {"HeroId": 1, "Level": 9}. A skipped
  // name also shields whatever lies beneath it.
  if (value.IsNumber()) value = number;
  if (value.IsList())
    for (Value& item : value.MakeList()) SetEveryNumber(item, number);
  if (value.IsTable())
    for (auto& [name, member] : value.MakeTable())
      if (!name.ends_with("Id") && name != "Amount") SetEveryNumber(member, number);
}

}  // namespace

TEST_CASE("numbers that no play can reach count as missing, and the other copy of the profile stands in") {
  ReturningPlayer game;
  // Begins and ends with a closed game, so the next harm can be done right after it.
  auto checkAllIsThere = [&] {
    game.ComeHome();
    game.Do("see Chapter 14");
    const VnUserProfile& profile = *Qov::QovApp::Instance().profile;
    CHECK(profile.heroes[0].level == 45);
    CHECK(profile.gears[0].level == 30);
    game.Fight();
    game.Close();
  };

  const std::string path = Files::Persistent() + "/profile_" + std::to_string(game.id) + ".json";
  // The file is zipped JSON, so it is unpacked for the change and packed again the same way.
  Value kept = ParseJson(Gunzip(Files::Read(path).value()));
  SetEveryNumber(kept, INT32_MAX);
  Files::Write(path, Gzip(WriteJson(kept)));
  checkAllIsThere();

  ExpectError("no hero has the id 777");
  game.Backend().ActAs(game.id, [](Server::Call& call) {
    Server::Profile profile(call.data, call.player);
    Value all = ParseJson(profile.ToJson());
    SetEveryNumber(all, INT32_MAX);
    all.Set("Gears").MakeList()[1].Set("Level") = 777;  // beyond the curve of its stats
    // The hero and the team slot get the same unknown id, so the team still points to an entry in
    // the list, but to none that the game knows.
    all.Set("Heroes").MakeList()[2].Set("HeroId") = all.Set("Team").Set("Slot3HeroId") = 777;
    profile.SetAll(FromJson<VnUserProfile>(WriteJson(all)));
  });
  checkAllIsThere();
}

TEST_CASE("a player whose account, files and answers are damaged comes home, and can go to battle") {
  for (const char* told : {"Could not load gear", "Could not load data hero", "No hero could join the battle",
                           "no hero has the id", "unreadable answer", "Could not load local profile", "can't be read"})
    AllowError(told);
  // Seed 1 harms the account alone, seed 2 also the files, seed 3 also an answer, seed 6 all of
  // them. Even the short run of three meets each kind.
  for (int seed = 1; seed <= FewOrMany(3, 40); ++seed) {
    CAPTURE(seed);
    ReturningPlayer game;
    DamageAccount(game.Backend(), game.id, seed);
    for (const char* member : {"Heroes", "Gears"}) DamageAccount(game.Backend(), game.id, seed, member);
    if (seed % 2 == 0) DamageFiles("profile", seed);
    if (seed % 3 == 0) DamageAnswers(game.Backend(), 1, seed, "profile/all");
    game.ComeHome();
    game.Fight();
  }
}
