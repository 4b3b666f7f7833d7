#include <thread>

#include "engine/graphics/gl.h"
#include "engine/graphics/quality.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/rewards/gacha_reward_pages.h"
#include "game/economy/rewards/show_gacha_reward_panel.h"
#include "game/home/home_ui.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

/// The richest frame of ten cards, from the chest to the list of all, by the software renderer on all cores, as other
/// pictures are measured.
BENCH(draw_ten_540_ms) {
  constexpr int framesToPicture = 10;
  setenv("LP_NUM_THREADS", std::to_string(std::thread::hardware_concurrency()).c_str(), true);
  Testbed game("--player veteran --size 540x960");
  unsetenv("LP_NUM_THREADS");              // it was read
  game.framesToPicture = framesToPicture;  // enough of them for the richest
  game.Do("wait Heroes 60\npass 8\ntap Shop\npass 2");
  SetQuality(Quality::Low());
  GachaDraw::Run({ChestType::Obsidian, 10, ChestOpenType::Key}, HomeUI::Instance()).Forget();
  if (!game.RunUntil([] { return Find<ShowGachaRewardPanel>() != nullptr; }, 10))
    throw std::runtime_error("no chest opens");
  game.RunFrames(2 * framesToPicture);  // what is drawn for the first time takes longer
  std::vector<double> times;
  while (!Find<GachaRewardPages>()) {
    const auto begin = std::chrono::steady_clock::now();
    game.RunFrames(framesToPicture);
    glFinish();  // the other threads draw on
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
    times.push_back(took.count());
    if (times.size() > 360) throw std::runtime_error("the draw doesn't end");
  }
  return *std::ranges::max_element(times);
}
