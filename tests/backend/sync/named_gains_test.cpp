/*
 * Tests that luck belongs to a player and not to a phone or a start, and that a name for gains
 * can't be carried over a wait unnoticed. One test compares eight relic rolls of seeded games,
 * another the chance of one fixed name across sign-ins.
 */
#include "game/backend/sync/named_gains.h"

#include "engine/services/sign_in.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/drivers/testbed.h"
#include "tests/startup/played_game.h"

using namespace Qov;

static uint64_t Luck() { return NamedGains::ChanceOf("relic 0"); }

/// Of whoever begins to play with that seed.
static std::string FirstRelics(int seed) {
  Testbed game("--scene start --size 54x96 --seed " + std::to_string(seed));
  game.Do("await fight 60");
  std::string relics;
  for (int roll = 0; roll < 8; ++roll) relics += std::to_string(RelicDatabase::Instance()->Roll()->id) + " ";
  return relics;
}

TEST_CASE("what lasts over a wait is reported: it names whatever comes meanwhile") {
  TestLoop loop;
  // Expected before the frame runs, because the error comes while `present` is still in scope.
  ExpectError("a wait came while gains were for \"present\"");
  const GainFor present("present");
  loop.Frame();
}

TEST_CASE("new players have a luck of their own, also where each one's phone has its own backend") {
  const std::string first = FirstRelics(1);
  CHECK(FirstRelics(1) == first);
  CHECK(FirstRelics(2) != first);
}

TEST_CASE("luck is the same on all phones of a player, whichever way they sign in") {
  PlayedGame game;
  const std::string first = Files::Persistent();
  SetPhoneOwner("Ada");
  game.SignInAs("ada");
  const uint64_t ada = Luck();
  game.Await(AuthenticationManager::Instance()->LinkAccount(LoginMethod::Google));
  CHECK(Luck() == ada);
  // Another folder plays the second phone, so the same chance must come from the account and not
  // from files kept here.
  game.KillAndStart(first + "-2");
  SetPhoneOwner("Ada");
  CHECK(game.SignIn(LoginMethod::Google) == "4 6 8 end in");
  CHECK(Luck() == ada);
  game.SignInAs("bo");
  CHECK(Luck() != ada);
  game.KillAndStart(first);
  game.SignInAs("ada");
  CHECK(Luck() == ada);
}
