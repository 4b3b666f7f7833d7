#include "engine/graphics/quality.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/rewards/gacha_reward_pages.h"
#include "game/economy/rewards/show_gacha_reward_panel.h"
#include "game/home/home_ui.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

/// The richest frame of ten cards, from the chest to the list of all, over the home, by the software renderer. Without
/// the slowest percent, which the machine decides.
BENCH(draw_ten_540_ms) {
  Testbed game("--player veteran --size 540x960");
  game.Do("wait Heroes 60\npass 8\ntap Shop\npass 2");
  SetQuality(Quality::Low());
  GachaDraw::Run({ChestType::Obsidian, 10, ChestOpenType::Key}, HomeUI::Instance()).Forget();
  if (!game.RunUntil([] { return Find<ShowGachaRewardPanel>() != nullptr; }, 10))
    throw std::runtime_error("no chest opens");
  std::vector<double> times;
  while (!Find<GachaRewardPages>()) {
    const auto begin = std::chrono::steady_clock::now(); const auto c0 = std::clock();
    game.RunFrames();
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
    times.push_back(double(std::clock() - c0) / 1000); std::fprintf(stderr, "%d %.1f %.1f\n", int(times.size()), took.count(), times.back());
    if (times.size() > 3600) throw std::runtime_error("the draw doesn't end");
  }
  std::ranges::sort(times);
  return times[times.size() * 99 / 100];
}
