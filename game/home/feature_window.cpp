#include "game/home/feature_window.h"

#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"

namespace Varnholt {

void FeatureWindow::OnStart() { LoadingFX::ToggleIfThere(false); }

void FeatureWindow::Leave() {
  const std::string scene = node->GetScene()->Name();
  if (scene == SceneName::MainMenuScene) return node->SetActive(false);  // a popup of the home screen itself
  HomeUI* home = HomeUI::Exists() ? HomeUI::Instance() : nullptr;
  if (home && scene == SceneName::GameMode) return home->ShowBattlePanel();  // a tab of its own, which ends with it
  AddressableSceneManager::UnloadScene(scene);
  if (home && !home->isShowingGameMode) home->BackFromBattlePass();
}

}  // namespace Varnholt
