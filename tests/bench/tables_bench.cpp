#include "engine/assets/text_asset.h"
#include "engine/scenes/node.h"
#include "game/data/tables/version_metadata.h"
#include "game/startup/data_loader.h"
#include "tests/bench/bench.h"

using namespace Varnholt;

/// All configuration tables, from their texts to those who use them.
BENCH(tables_load_ms) {
  Copy(GetAsset<Node>("core/managers"));
  auto versions = ReadTable<GameVersionMetadata>("versions");
  return Bench::MedianMs(20, [&] {
    for (const GameVersionConfig& table : versions.configs)
      DataLoader::HandleConfig(table.name, GetAsset<TextAsset>(table.name).text);
  });
}
