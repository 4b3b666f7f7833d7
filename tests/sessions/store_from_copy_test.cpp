/*
 * Runs the game against a backend that is killed and put back to an earlier copy of its store, and
 * checks what the player is asked and what a gift code still pays. The backend is stopped before
 * each restore and started again after it.
 */
#include <doctest/doctest.h>

#include "engine/files/files.h"
#include "server/store/copies.h"
#include "tests/drivers/testbed.h"
#include "tests/server/test_backend.h"

using namespace Varnholt;

TEST_CASE(
    "whoever plays while the backend goes back to a copy signs in again, and a gift code of before pays no more") {
  Testbed game("--player regular --size 270x480");
  game.Do("wait Heroes 60\npass 2");
  Server::Backend& backend = game.Backend();
  const std::string folder = Files::Persistent() + "-backend", copy = Server::LastCopyOf(Server::StoreIn(folder));
  backend.Kill();
  // With the old copy gone, the restarted backend has to write a new one. It knows the player but
  // not yet the redeemed code.
  Files::Delete(copy);
  REQUIRE(backend.Start());
  REQUIRE(Server::ComesTrue([&] { return Files::Exists(copy); }));
  const std::string redeem = "tap Gift code\nwait Your code 2\npass 0.4\ntap Your code\ntype VARNHOLT\ntap Claim\n";
  game.Do(redeem + "wait Continue 10\npass 1\ntap Continue\npass 5\nwallet Gem 200");

  backend.Kill();
  Server::Restore(folder);
  REQUIRE(backend.Start());
  game.Do(redeem + "wait Please sign in once more... 20\nnot The gift code is invalid...\npass 0.5\ntap OK");
  game.Do("wait Heroes 60\npass 3\n" + redeem + "wait The gift code is invalid... 10\nwallet Gem 200");

  // In a battle the question waits for its result.
  game.Do("pass 0.5\ntap Try again\ncome home 20\ntap Adventure\nawait fight 35");
  backend.Kill();
  Server::Restore(folder);
  REQUIRE(backend.Start());
  game.Do("pass 5\nnot Please sign in once more...\nfell-squad\nwait Please sign in once more... 30\nsee Defeat");

  // Nothing leads anywhere else while some of the last changes are still on their way.
  backend.SetFaults({.late = 0.5, .delay = 2500});
  game.Do("pass 0.5\ntap OK\npass 0.4");
  // The button can't be used while changes wait for the slowed backend, so the tap has to fail.
  CHECK_THROWS_AS(game.Do("tap Again"), Problem);
  backend.SetFaults({});
  game.Do("wait Heroes 60\naudit");
}
