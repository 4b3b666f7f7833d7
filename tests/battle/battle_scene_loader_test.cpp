/*
 * Loads battles in the whole game, run by a Testbed that takes typed commands, and watches the
 * loading screen and the messages. One case follows a campaign battle from the closing curtain
 * until it is being played; the other enters a raid that can't be built and has to find its way
 * home.
 */
#include "game/battle/battle_scene_loader.h"

#include "engine/ui/controls/bar.h"
#include "game/battle/battle_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/pve/pve_manager.h"
#include "game/pvp/match_making_manager.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a battle loads in five steps, and its map stands before the curtain opens") {
  Testbed game("--player regular");
  game.Do("wait Heroes 30\npass 2");
  TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
  REQUIRE(game.RunUntil(BattleSceneLoader::Instantiated, 5));
  const Node& screen = *BattleSceneLoader::instance->node;
  std::vector<float> stops{0};
  REQUIRE(game.RunUntil(
      [&] {
        // Looked at again and again while the game runs, but noted only when the bar has moved, so
        // a skipped or an extra step would show in the list.
        if (float shown = screen.GetInChildren<Bar>(true)->Value(); shown != stops.back()) stops.push_back(shown);
        return stops.back() == 1;
      },
      5));
  CHECK(stops == std::vector{0.0f, 0.2f, 0.4f, 0.6f, 0.8f, 1.0f});
  // The full bar stays for about a second: still there after 0.9, gone after 1.1.
  game.Do("see All battle phases loaded\npass 0.9");
  CHECK(screen.IsActive());
  game.Do("pass 0.2");
  CHECK(!screen.IsActive());
  REQUIRE(game.RunUntil([] { return !TransitionFX::Instance()->isClosing; }, 5));
  CHECK(PVEManager::Instance()->IsDoneInit);
  CHECK(game.RunUntil(BattleController::IsGamePlaying, 10));
}

TEST_CASE("a raid on a base without ground shows the way home, and again after another message") {
  ExpectError("the island has no module");
  ExpectError("the opponent's island can't be built");
  Testbed game("--player regular");
  game.Do("wait Heroes 30\npass 2");
  // The formation is left empty, which is why there is no island to build and the two errors above
  // are expected.
  MatchMakingManager::Instance()->SetMatchData({.playerFormation = PlayerFormation()});
  MatchMakingManager::Instance()->EnterBattle();
  // The pushed message covers the failure. Once it is answered, the failure must come back, or the
  // player would be stuck without the button that leads home.
  game.Do("wait The battle could not be loaded. 20\npush message Hello\nwait Hello 20\npass 0.6\ntap Yes");
  game.Do("wait The battle could not be loaded. 5\npass 0.6\ntap Home\nwait Heroes 10");
  game.Do("not The battle could not be loaded.");
}
