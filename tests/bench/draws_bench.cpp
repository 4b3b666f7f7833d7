#include <thread>

#include "engine/figures/portrait.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/rewards/gacha_reward_pages.h"
#include "game/economy/rewards/show_gacha_reward_panel.h"
#include "game/home/home_ui.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

static void Draw() {
  Window::SetWatched(true);
  RunFrame();
  glFinish();  // the other threads draw on
}

/// In milliseconds, from the chest to the list of all.
static double RichestFrameOfTen(Testbed& game) {
  constexpr int framesToPicture = 10;  // enough of them for the richest
  GachaDraw::Run({ChestType::Obsidian, 10, ChestOpenType::Key}, HomeUI::Instance()).Forget();
  if (!game.RunUntil([] { return Find<ShowGachaRewardPanel>() != nullptr; }, 10))
    throw std::runtime_error("no chest opens");
  std::vector<double> times;
  while (!Find<GachaRewardPages>()) {
    game.RunFrames(framesToPicture - 1);
    const auto begin = std::chrono::steady_clock::now();
    Draw();
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
    times.push_back(took.count());
    if (times.size() > 360) throw std::runtime_error("the draw doesn't end");
  }
  return *std::ranges::max_element(times);
}

/// By the software renderer on all cores, as other pictures are measured.
BENCH(draw_ten_540_ms) {
  setenv("LP_NUM_THREADS", std::to_string(std::thread::hardware_concurrency()).c_str(), true);
  Testbed game("--player veteran --size 540x960");
  unsetenv("LP_NUM_THREADS");  // it was read
  game.Do("wait Heroes 60\npass 8\ntap Shop\npass 2");
  SetQuality(Quality::Low());
  RichestFrameOfTen(game);  // what is drawn for the first time takes longer
  game.Do("pass 3\ntap Collect\npush gift HideGradeKey 10\npass 2");
  Draw();
  TakeMissingPortraits();  // a player would have seen the shop for longer
  return RichestFrameOfTen(game);
}
