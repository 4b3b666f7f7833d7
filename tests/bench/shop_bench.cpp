#include "engine/loop/loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/scroll_view.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

/// From the first tap on the tab to the whole catalogue, laid out.
BENCH(shop_open_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8");
  const auto begin = std::chrono::steady_clock::now();
  game.Do("tap Shop");
  auto isThere = [] {
    const Node* last = FindNode("Currencies");
    return last && last->ChildCount() == 9 && AreaOf(*last->Child(8)).Height() > 0;
  };
  if (!game.RunUntil(isThere, 10)) throw std::runtime_error("the shop doesn't open");
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

/// All of it passes by under a finger: a frame of simulation and interface, without the picture.
BENCH(shop_scroll_ms) {
  Testbed game("--player veteran --size 54x96");
  game.Do("wait Heroes 60\npass 8\ntap Shop\npass 2");
  ScrollView& market = *FindNode("Market")->Get<ScrollView>();
  float way = 0;
  return Bench::MedianMs(600, [&] {
    market.SetNormalizedPosition({0, 1 - (way += 1.0f / 800)});
    RunFrame();
    Canvases::All();
  });
}
