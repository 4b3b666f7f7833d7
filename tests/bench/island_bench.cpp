#include <unistd.h>

#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/editor/preview_system.h"
#include "game/map/module.h"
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

/// The scene of the editor, with a new island.
class BenchedIsland {
public:
  BenchedIsland() {
    Files::SetPersistent(Files::Temporary() + "/island_bench" + std::to_string(getpid()));
    Window::Resize({1080, 1920});
    Time::SetFixedFrame(float(frameMs / 1000));
    SeedRandom(1);
    GetAsset<LayerTable>("layers");
    LoadScene("island");
    while (!PvPMapManager::Exists() || !PvPMapManager::Instance()->Initialized()) RunFrame();
  }
  ~BenchedIsland() {
    CloseAll();
    Files::FinishBackground();
    Files::Delete(Files::Persistent());
  }
  PvPMapManager* operator->() const { return PvPMapManager::Instance(); }

  static constexpr double frameMs = 1000.0 / 60;
};

/// From the records to the island, in another theme each time, without the 100 ms that it always waits. A frame counts
/// as a sixtieth of a second at least; nothing is drawn.
BENCH(island_load_ms) {
  constexpr double alwaysWaited = 100;
  const BenchedIsland map;
  const IslandMap island = CrowdedIsland();
  std::vector<double> times;
  for (int theme = 2; theme <= 6; ++theme) {
    auto begin = std::chrono::steady_clock::now();
    double total = -alwaysWaited;
    for (Task<bool> load = map->LoadMap(island.first, island.second, false, true, theme); !load.IsDone();) {
      RunFrame();
      const auto now = std::chrono::steady_clock::now();
      total +=
          std::max(map.frameMs, std::chrono::duration<double, std::milli>(now - std::exchange(begin, now)).count());
    }
    if (map->allBuildings.size() != 40) throw std::runtime_error("the island doesn't have its 40 buildings");
    times.push_back(total);
  }
  std::ranges::sort(times);
  return times[times.size() / 2];
}

/// A building that hangs over a full island goes one cell further, with all that the editor then tests and shows.
BENCH(editor_step_ms) {
  constexpr int steps = 400;
  const BenchedIsland map;
  const IslandMap island = CrowdedIsland();
  for (Task<bool> load = map->LoadMap(island.first, island.second, false, true, 1); !load.IsDone();) RunFrame();
  PlacementSystem& editor = *PlacementSystem::instance;
  for (Task<> lift = editor.StartPlacement(BuildingPlacementViewModel{{}, 100, 3}); !lift.IsDone();) RunFrame();

  std::vector<Tile*> way;
  for (const Ref<Module>& module : map->GetAllModules())
    for (const Ref<Tile>& cell : module->Tiles())
      if (!map->CheckObjectOutOfMap(3, *cell)) way.push_back(cell.Get());
  double total = 0;
  for (int i = 0; i < steps; ++i) {
    const auto begin = std::chrono::steady_clock::now();
    editor.MoveTo(*way[size_t(i) % way.size()]);
    total += std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
    if (editor.GetPreviewSystem()->Place().z !=
        map->GetCenterPosition(way[size_t(i) % way.size()]->node->Position(), {2, 2}).z)
      throw std::runtime_error("the building hasn't moved");
    RunFrame();
  }
  return total / steps;
}
