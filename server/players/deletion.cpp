/// Players who leave: nobody meets them any more, and all that was theirs goes in steps, between what others ask for.
#include "server/net/handlers.h"
#include "server/players/recall.h"

namespace Server {

namespace {

constexpr int atOnce = 300;   // rows; some milliseconds
constexpr int stepsNow = 10;  // within the player's own request: for nearly everybody that is all

/// Whatever there can be much of; the rest goes with the player.
constexpr Sql steps[] = {
    "DELETE FROM sessions WHERE number IN (SELECT number FROM sessions WHERE player = ?1 LIMIT ?2)",
    "DELETE FROM identities WHERE (provider, id) IN (SELECT provider, id FROM identities WHERE player = ?1 LIMIT ?2)",
    "DELETE FROM answers WHERE player = ?1 AND request IN (SELECT request FROM answers WHERE player = ?1 LIMIT ?2)",
    "DELETE FROM reviews WHERE id IN (SELECT id FROM reviews WHERE player = ?1 LIMIT ?2)",
    "DELETE FROM gears WHERE id IN (SELECT id FROM gears WHERE player = ?1 LIMIT ?2)",
    "DELETE FROM gears_gone WHERE player = ?1 AND id IN (SELECT id FROM gears_gone WHERE player = ?1 LIMIT ?2)",
    "DELETE FROM raids WHERE number IN (SELECT number FROM raids WHERE defender = ?1 LIMIT ?2)",
    "UPDATE raids SET attacker = NULL WHERE number IN (SELECT number FROM raids WHERE attacker = ?1 LIMIT ?2)",
};

}  // namespace

bool ForgetSomething(Call& call) {
  const auto player = call.data.Number("SELECT player FROM leaving LIMIT 1");
  if (!player) return false;
  for (const Sql& step : steps)
    if (call.data.Do(step, *player, atOnce) > 0) return true;
  call.data.Do("DELETE FROM players WHERE id = ?", *player);
  return true;
}

bool DeleteAccount(Call& call) {
  LetGo(call);
  call.data.Do("INSERT INTO leaving(player) VALUES(?)", call.player);
  call.data.Do("UPDATE players SET base_power = -1, is_judged = 1, attack_power = -1, season = -1 WHERE id = ?",
               call.player);
  for (int step = 0; step < stepsNow && ForgetSomething(call); ++step) {
  }
  return true;
}

}  // namespace Server
