#include "game/startup/loading_scene.h"

#include "engine/assets/files.h"
#include "engine/assets/text_asset.h"
#include "game/core/scene_loader_helper.h"
#include "game/startup/data_loader.h"

namespace Varnholt {

/// "characters" first: others speak of them.
static std::vector<std::string> TableNames() {
  std::vector<std::string> names = PackedFiles("tables");
  for (std::string& name : names) name = name.substr(name.rfind('/') + 1);
  std::stable_partition(names.begin(), names.end(), [](const std::string& name) { return name == "characters"; });
  return names;
}

Routine LoadingScene::LoadAllGameConfig() {
  std::vector<std::string> names = TableNames();
  for (size_t done = 0; done < names.size();) {
    DataLoader::HandleConfig(names[done], GetAsset<TextAsset>(names[done]).text);
    loadingBar->RunToPercent("Loading...", float(++done) / float(names.size()));
    co_await NextFrame();
  }
  loadingBar->RunToPercent(1, [] { SceneLoaderHelper::LoadSceneAddictive("UI_Home", true); });
}

}  // namespace Varnholt
