#include "game/battle/battle_controller.h"
#include "game/battle/results/lose_function.h"
#include "tests/bench/bench.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

/// From the tap on "try again" to a squad that can be steered, the slowest of three. The waits pass as fast as their
/// frames can be run; the picture is so small that filling it costs nothing.
BENCH(retry_ms) {
  Testbed game("--player regular --size 54x96");
  game.Do("frame-rate 20\nenter battle 90\nawait fight 90");
  double slowest = 0;
  for (int time = 0; time < 3; ++time) {
    BattleController::instance->GameOver();
    game.Do("wait Defeat 10\npass 3");
    const auto begin = std::chrono::steady_clock::now();
    Find<LoseFunction>()->Replay();
    auto isBack = [] { return BattleController::IsGamePlaying() && Hand::ReachesJoystick(); };
    if (!game.RunUntil(isBack, 60)) throw std::runtime_error("nobody fights again");
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
    slowest = std::max(slowest, took.count());
  }
  return slowest;
}
