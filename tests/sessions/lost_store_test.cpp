/*
 * Takes the backend's database away or spoils it, then checks that players go on with what their
 * phones hold. A testbed with its own backend stops both, changes the files and starts the backend
 * again; the test then reopens the game and compares its profile with a copy taken earlier. A
 * changed player id shows that the backend really had forgotten the player.
 */
#include <doctest/doctest.h>
#include <unistd.h>

#include "engine/files/files.h"
#include "game/backend/qov_app.h"
#include "game/economy/currency_manager.h"
#include "game/economy/shop/shop_data_manager.h"
#include "server/backend.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/expected_errors.h"

using namespace Varnholt;

namespace {

struct OwnBackend : Testbed {
  using Testbed::Testbed;
  // The folder must be declared before the store, whose path is built from it.
  const std::string folder = Files::Persistent() + "-backend", store = folder + "/backend.db";

  /// `change` is what happens to its files while it doesn't run.
  void Lose(const std::function<void()>& change) {
    // The game is closed and the backend killed before the files change, so neither writes to them
    // meanwhile.
    if (IsOpen()) Close();
    Backend().Kill();
    change();
    REQUIRE(Backend().Start());
  }
  /// `left` is all that the file still says.
  void Damage(const std::string& left) {
    Lose([&] {
      // The copy and SQLite's side files go too, since the old content could otherwise come back
      // from them.
      for (const char* file : {"", ".copy", "-wal", "-shm"}) Files::Delete(store + file);
      Files::Write(store, left);
    });
  }
};

/// The player has what they had then.
void ExpectAll(const VnUserProfile& played) {
  const VnUserProfile& now = *Qov::QovApp::Instance().profile;
  CHECK(Qov::QovApp::Instance().isUserInitialized == played.initialized);  // else the island would be laid out anew
  for (auto member : {&VnUserProfile::rpgLevel, &VnUserProfile::castleLevel}) CHECK(now.*member == played.*member);
  CHECK(Equal(now.gears, played.gears));
  CHECK(Equal(now.heroes, played.heroes));
  CHECK(Equal(now.buildings, played.buildings));
  CHECK(Equal(now.currencies, played.currencies));
}

}  // namespace

TEST_CASE("when the store of this machine is damaged, the player goes on with what the phone has") {
  for (const std::string& left : {std::string(5000, 'x'), std::string()}) {
    CAPTURE(left);
    OwnBackend game("--size 135x240 --player regular");
    game.Do("wait Heroes 60 \n pass 2 \n tap Island \n wait 13 / 16 20 \n come home 30");
    const int64_t before = SignedInPlayer();
    const VnUserProfile played = *Qov::QovApp::Instance().profile;
    REQUIRE(played.initialized);
    // This has to be announced before the damage, because the backend starts again within that
    // call. An empty file brings no such error.
    if (!left.empty()) ExpectError("is damaged, and phones bring what they have");
    game.Damage(left);
    if (!left.empty()) CHECK(Files::Read(game.store + ".damaged") == left);
    // The second visit shows that the recovered player was stored and not just shown once.
    for (int visit = 1; visit <= 2; ++visit) {
      game.Open();
      game.Do("come home 60");
      CHECK(SignedInPlayer() != before);
      ExpectAll(played);
      game.Close();
    }
  }
}

TEST_CASE("when the store of this machine is gone, each phone goes on with what it has, whenever it comes") {
  OwnBackend game("--size 135x240 --player regular");
  game.Do("wait Heroes 60 \n pass 2");
  const VnUserProfile first = *Qov::QovApp::Instance().profile;
  game.Do("phone other of chapter-5 \n wait Heroes 60 \n pass 2");
  const VnUserProfile other = *Qov::QovApp::Instance().profile;

  // The other phone stays away through both losses and comes back only afterwards.
  for (int loss = 1; loss <= 2; ++loss) {
    CAPTURE(loss);
    game.Lose([&] { Files::Delete(game.folder); });
    game.Do("phone first \n come home 60");
    ExpectAll(first);
  }
  game.Do("phone other \n come home 60");
  ExpectAll(other);

  game.Lose([] {});  // with players from the start, so that there is a copy
  // Waits for the copy in up to 1000 steps of 10 milliseconds, about 10 seconds besides the time
  // for answers.
  for (int tries = 0; !Files::Exists(game.store + ".copy") && tries < 1000; ++tries)
    game.WaitForAnswers(), usleep(10'000);
  ExpectError("is damaged, and phones bring what they have");
  // Only the main file goes. With its copy still there, the loss is reported as damage.
  game.Lose([&] { Files::Delete(game.store); });
  game.Do("phone first \n come home 60");
  ExpectAll(first);
}

TEST_CASE("what was paid for with money comes, though the backend has lost the player before it did") {
  auto gems = [] { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem); };
  OwnBackend game("--size 135x240 --player regular");
  game.Do("wait Heroes 60 \n pass 2 \n mood payment later");
  const int before = gems();
  ShopDataManager& shop = *ShopDataManager::Instance();
  shop.BuyPack(*shop.GetPackData("qv.varnholt.litegem"), nullptr, nullptr);
  game.Do("wait Pay 5 \n pass 0.4 \n tap Pay \n wait OK 5 \n pass 0.4 \n tap OK \n pass 1");
  const int64_t player = SignedInPlayer();
  // The store is emptied while the payment is still outstanding.
  game.Damage("");
  game.Do("wait-hours 0.1");
  game.Open();
  game.Do("wait Thank you! 60 \n pass 1");
  CHECK(SignedInPlayer() != player);
  // An exact sum shows that the pack came, and came once.
  CHECK(gems() == before + 100);
}
