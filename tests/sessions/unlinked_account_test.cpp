/*
 * Links an account, removes the link on the backend while the game is closed, and lets the first
 * attempts at a new session fail. The player id is compared before and after.
 */
#include <doctest/doctest.h>

#include "server/backend.h"
#include "server/net/handlers.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

TEST_CASE("whoever is unlinked by another phone stays the same player, also when the backend can't answer at first") {
  Testbed game("--size 135x240 --player regular");
  game.Do("wait Heroes 60\npass 3\nmood owner Ada\ntap Settings\npass 0.4\ntap Facebook #2");
  game.Do("wait Your progress is safe. 5");
  const int64_t player = SignedInPlayer();
  game.Close();
  game.Backend().ActAs(player, [](Server::Call& call) { Server::UnlinkAccount(call); });
  game.Backend().SetTamperer([](const Server::Request& request, Server::Reply& reply) {
    if (request.path.ends_with("new-session")) reply = {500, ""};
  });
  game.Open();
  game.Do("wait OK 60");
  // From here the backend answers again, so confirming the message has to lead home.
  game.Backend().SetTamperer({});
  game.Do("pass 1\ntap OK\nwait Heroes 60");
  CHECK(SignedInPlayer() == player);
}
