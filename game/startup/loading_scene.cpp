#include "game/startup/loading_scene.h"

#include "engine/assets/text_asset.h"
#include "game/core/scene_loader_helper.h"
#include "game/data/version_metadata.h"
#include "game/startup/data_loader.h"

namespace Varnholt {

Routine LoadingScene::LoadAllGameConfig() {
  auto tables = ReadTable<GameVersionMetadata>("versions").configs;
  float done = 0;
  for (const GameVersionConfig& table : tables) {
    DataLoader::HandleConfig(table.name, GetAsset<TextAsset>(table.name).text);
    loadingBar->RunToPercent("Loading...", ++done / float(tables.size()));
    co_await NextFrame();
  }
  loadingBar->RunToPercent(1, [] { SceneLoaderHelper::LoadSceneAddictive("UI_Home", true); });
}

}  // namespace Varnholt
