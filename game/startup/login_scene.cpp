#include "game/startup/login_scene.h"

#include "game/core/loading_bar.h"
#include "game/core/scene_loader_helper.h"
#include "game/data/cache_game_configs.h"
#include "game/startup/authentication_manager.h"
#include "game/startup/loading_scene.h"

namespace Varnholt {

void LoginScene::OnStart() { LoadingScene::Instance()->Load(); }

void LoginScene::OnLoadingComplete() {
  loadingBar->SetPercent("Loading User Information", 0);
  AuthenticationManager::Instance()->LoginLocally();
  loadingBar->RunToPercent(1, [] { SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, true); });
}

}  // namespace Varnholt
