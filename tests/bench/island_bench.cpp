#include <unistd.h>

#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"
#include "game/map/pvp_map_manager.h"
#include "tests/bench/bench.h"
#include "tests/trials/trial_island.h"

using namespace Varnholt;

/// The first opponent's ground with a castle and 39 towers and houses.
static IslandMap CrowdedIsland() {
  IslandMap island{TrialOpponent::All()[0].island.first, {{}, {{{}, 1, 1, 0, {6, 7}, 10}}}};
  auto& buildings = island.second.buildingDatas;
  for (int i = 0; i < 39; ++i) {
    const int place = i % 13;
    buildings.push_back({{}, i + 2, i % 4 ? 2 : 9, i / 13, {1 + place % 5 * 2, 1 + place / 5 * 2}, 10});
  }
  return island;
}

/// From the records to the island, in another theme each time, without the 100 ms that it always waits. A frame counts
/// as a sixtieth of a second at least; nothing is drawn.
BENCH(island_load_ms) {
  constexpr double frameMs = 1000.0 / 60, alwaysWaited = 100;
  Files::SetPersistent(Files::Temporary() + "/island_bench" + std::to_string(getpid()));
  Window::Resize({1080, 1920});
  Time::SetFixedFrame(float(frameMs / 1000));
  SeedRandom(1);
  GetAsset<LayerTable>("layers");
  LoadScene("island");
  while (!PvPMapManager::Exists() || !PvPMapManager::Instance()->Initialized()) RunFrame();

  PvPMapManager& map = *PvPMapManager::Instance();
  const IslandMap island = CrowdedIsland();
  std::vector<double> times;
  for (int theme = 2; theme <= 6; ++theme) {
    auto begin = std::chrono::steady_clock::now();
    double total = -alwaysWaited;
    for (Task<bool> load = map.LoadMap(island.first, island.second, false, true, theme); !load.IsDone();) {
      RunFrame();
      const auto now = std::chrono::steady_clock::now();
      total += std::max(frameMs, std::chrono::duration<double, std::milli>(now - std::exchange(begin, now)).count());
    }
    if (map.allBuildings.size() != 40) throw std::runtime_error("the island doesn't have its 40 buildings");
    times.push_back(total);
  }
  CloseAll();
  Files::FinishBackground();
  Files::Delete(Files::Persistent());
  std::ranges::sort(times);
  return times[times.size() / 2];
}
