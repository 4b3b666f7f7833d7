/*
 * Puts a saved run with seeded damage into the profile, restarts the game into battle and checks
 * that the stage can still be ended. The damage is done to the run's text, which is loaded before
 * the restart.
 */
#include <doctest/doctest.h>

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/pve/pve_data_manager.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/expected_errors.h"

using namespace Varnholt;

TEST_CASE("whatever is left of a damaged run goes on, and its stage comes to an end") {
  AllowError("the run can't be read");
  PVEPlayerData run{
      170, false, 3, 12, 12, {true, 1, 0, 2000}, {false, 2, 300, 900}, {}, {"stout_heart_1", "sharp_steel_1"}};
  run.loot = {70, 5, {{ItemCategory::Gear, 11, 1}}};
  for (int seed = 1; seed <= FewOrMany(3, 40); ++seed) {
    Damager damager(seed);
    const std::string damaged = ToJson(damager.Readable(run));
    // A failure then shows the very text that caused it.
    CAPTURE(damaged);
    Testbed game("--player regular --size 54x96");
    game.Do("frame-rate 20\nwait Heroes 60\npass 1");
    Qov::QovApp::Instance().profile->UpdateCurrentRpg(1, 0);
    Qov::QovApp::Instance().profile->datas[PVEDataManager::PLAYER_DATA_KEY] = damaged;
    PVEDataManager::Instance()->LoadOldData();
    game.Do("restart\nenter battle 90");

    ScriptedPlayer& player = game.Kept<ScriptedPlayer>();
    const auto& battle = BattleController::instance;
    REQUIRE(
        player.PlayUntil(game, [&] { return ScriptedPlayer::IsAtResult() || BattleController::IsGamePlaying(); }, 90));
    // The stage is ended by a call, not fought out. What counts is that a result or a gate
    // follows; a run that is already at its result needs no call.
    if (!ScriptedPlayer::IsAtResult()) battle->CallEndGame();
    CHECK(player.PlayUntil(game, [&] { return ScriptedPlayer::IsAtResult() || battle->hasGate; }, 200));
  }
}
