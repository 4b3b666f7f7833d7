#include <doctest/doctest.h>

#include "engine/files/files.h"
#include "game/backend/qov_app.h"
#include "server/backend.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/expected_errors.h"

using namespace Varnholt;

/// `left` is all that the file still says.
static void LoseStore(const std::string& left) {
  Testbed game("--size 135x240 --player regular");
  game.Do("wait Heroes 60 \n pass 2 \n tap Island \n wait 13 / 16 20 \n come home 30");
  const int64_t before = SignedInPlayer();
  const VnUserProfile played = *Qov::QovApp::Instance().profile;
  game.Close();

  const std::string store = Files::Persistent() + "-backend/backend.db";
  game.Backend().Kill();
  for (const char* file : {"", "-wal", "-shm"}) Files::Delete(store + file);
  Files::Write(store, left);
  if (!left.empty()) ExpectError("is damaged and set aside");
  REQUIRE(game.Backend().Start());
  CHECK(Files::Read(store + ".damaged").value_or("") == left);

  for (int visit = 1; visit <= 2; ++visit) {
    game.Open();
    game.Do("come home 60");
    CHECK(SignedInPlayer() != before);
    const VnUserProfile& now = *Qov::QovApp::Instance().profile;
    CHECK(Qov::QovApp::Instance().isUserInitialized);  // else the island would be laid out anew
    for (auto member : {&VnUserProfile::rpgLevel, &VnUserProfile::castleLevel}) CHECK(now.*member == played.*member);
    CHECK(Equal(now.gears, played.gears));
    CHECK(Equal(now.heroes, played.heroes));
    CHECK(Equal(now.buildings, played.buildings));
    CHECK(Equal(now.currencies, played.currencies));
    game.Close();
  }
}

TEST_CASE("when the store of this machine is damaged, the player goes on with what the phone has") {
  LoseStore(std::string(5000, 'x'));
  LoseStore("");
}
