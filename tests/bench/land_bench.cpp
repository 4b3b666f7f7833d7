#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/navigation/navigation.h"
#include "engine/scenes/layer_table.h"
#include "tests/bench/bench.h"

using namespace Engine;

/// Ground, plants and the ground to walk on, of the widest island.
BENCH(land_start_ms) {
  GetAsset<LayerTable>("layers");
  return Bench::MedianMs(9, [] {
    Node* island = Copy(GetAsset<Node>("map/shrine_island"));
    island->Get<NavSurface>()->Build();
    RunFrame();
    DestroyNow(island);
  });
}

/// Where wood, terraces and sea meet, without anybody on it, by the software renderer.
BENCH(land_draw_540_ms) {
  Bench::OpenWindow();
  SetQuality(Quality::Low());
  GetAsset<LayerTable>("layers");
  Copy(GetAsset<Node>("trials/land_view"))->SetPosition({-11, 0, -10});
  Copy(GetAsset<Node>("map/shrine_island"));
  return Bench::MedianMs(60, &RunFrame);
}
