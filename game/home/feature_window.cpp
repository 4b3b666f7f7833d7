/*
 * Ends the loading effect when a feature's scene starts, and on leaving unloads that scene and
 * returns to the home screen unless a game mode is showing there.
 */
#include "game/home/feature_window.h"

#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/home/home_ui.h"

namespace Varnholt {

void FeatureWindow::OnStart() { LoadingFX::ToggleIfThere(false); }

void FeatureWindow::Leave() {
  AddressableSceneManager::UnloadScene(node->GetScene()->Name());
  if (HomeUI::Exists() && !HomeUI::Instance()->isShowingGameMode) HomeUI::Instance()->BackFromBattlePass();
}

}  // namespace Varnholt
