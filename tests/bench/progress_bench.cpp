#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "engine/loop/loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/scroll_view.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

namespace {

/// What brings a player back: its button at home, and the way out.
struct Screen {
  const char *button, *exit;
};
constexpr Screen screens[] = {{"Quests", "Close"},
                              {"Carnival", "Leave"},
                              {"AdventureLog", "Close"},
                              {"Expedition", "Close"},
                              {"BattlePass", "Close"}};

/// The slowest of them, each seen for the first time since the start.
double Slowest(double (*measure)(Testbed& game, const Screen& screen)) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8");
  double slowest = 0;
  for (const Screen& screen : screens) {
    slowest = std::max(slowest, measure(game, screen));
    game.Do("pass 2\ntap " + std::string(screen.exit) + "\npass 2");
  }
  return slowest;
}

double OpenMs(Testbed& game, const Screen& screen) {
  const auto begin = std::chrono::steady_clock::now();
  game.Do(std::string("tap ") + screen.button);
  if (!game.RunUntil([&] { return FindToTouch(screen.exit).has_value(); }, 10))
    throw std::runtime_error(std::string(screen.button) + " doesn't open");
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

/// Its list passes by under a finger: a frame of simulation and interface, without the picture.
double ScrollMs(Testbed& game, const Screen& screen) {
  OpenMs(game, screen);
  game.Do("pass 3");
  const std::vector<ScrollView*> lists = FindAll<ScrollView>();
  if (lists.empty()) return 0;
  ScrollView& longest =
      **std::ranges::max_element(lists, {}, [](const ScrollView* list) { return list->ContentSize().y; });
  Window::SetWatched(false);
  float way = 0;
  return Bench::MedianMs(600, [&] {
    longest.SetNormalizedPosition({0, 1 - (way += 1.0f / 800)});
    RunFrame();
    Canvases::All();
  });
}

}  // namespace

/// From the tap to the first frame that takes touches.
BENCH(progress_open_ms) { return Slowest(OpenMs); }
BENCH(progress_scroll_ms) { return Slowest(ScrollMs); }
