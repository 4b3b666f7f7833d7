#include "engine/input/sight.h"
#include "engine/loop/loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/scroll_view.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

namespace {

/// The buttons at home of all that brings a player back.
constexpr const char* screens[] = {"Quests", "Carnival", "AdventureLog", "Expedition", "BattlePass"};

void OpenFromHome(Testbed& game, const char* screen) {
  game.Do(std::string("tap ") + screen);
  if (!game.RunUntil([] { return FindToTouch("Close").has_value(); }, 10))
    throw std::runtime_error(std::string(screen) + " doesn't open");
}

}  // namespace

/// From the tap to the first frame that takes touches, for the first time since the start: the slowest of them.
BENCH(progress_open_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8");
  double slowest = 0;
  for (const char* screen : screens) {
    const auto begin = std::chrono::steady_clock::now();
    OpenFromHome(game, screen);
    slowest =
        std::max(slowest, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count());
    game.Do("pass 2\ntap Close\npass 2");
  }
  return slowest;
}

/// The longest of their lists passes by under a finger: a frame of simulation and interface, without the picture.
BENCH(progress_scroll_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8");
  OpenFromHome(game, "BattlePass");
  game.Do("pass 3");
  ScrollView& ladder = *Find<ScrollView>();
  float way = 0;
  return Bench::MedianMs(600, [&] {
    ladder.SetNormalizedPosition({0, 1 - (way += 1.0f / 800)});
    RunFrame();
    Canvases::All();
  });
}
