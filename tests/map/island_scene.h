/*
 * Gives tests an island that is already built: the window size and the random seed are set before
 * the scene loads, and the constructor returns once the map reports that it is initialized.
 */
#pragma once
#include "engine/graphics/window.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"
#include "tests/trials/trial_island.h"

namespace Varnholt {

/// A scene of the tests whose island stands.
struct IslandScene : DataFolder, TestLoop {
  explicit IslandScene(const char* scene = "island", int seed = 1) {
    Window::Resize({1080, 1920});
    SeedRandom(uint64_t(seed));
    GetAsset<LayerTable>("layers");
    LoadScene(scene);
    REQUIRE(Within(5, [] { return PvPMapManager::Exists() && PvPMapManager::Instance()->Initialized(); }));
    map = PvPMapManager::Instance();
    Frame();
  }
  IslandMap Records() const { return {map->GetMapData(), map->GetBuildingData()}; }
  bool Load(const IslandMap& island, int theme = 1) {
    return Await(map->LoadMap(island.first, island.second, false, true, theme));
  }
  // The type serves as the index, which holds while the modules stand complete and in the order of
  // ModuleType.
  Module& Part(ModuleType type) const { return *map->GetAllModules().at(size_t(type)); }

  Ref<PvPMapManager> map;
};

}  // namespace Varnholt
