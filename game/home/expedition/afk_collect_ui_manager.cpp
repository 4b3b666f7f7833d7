/*
 * Opens the expedition's main panel with the quick one hidden, and unloads the scene when the main
 * panel is closed.
 */
#include "game/home/expedition/afk_collect_ui_manager.h"

#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/home/expedition/afk_collect_popup.h"
#include "game/home/expedition/afk_quick_collect_popup.h"

namespace Varnholt {

void AfkCollectUIManager::OnEnable() {
  LoadingFX::ToggleIfThere(false);
  CoreAnalytic::SafeLogEvent(false, EventName::expendition_scene_appear);
  afkCollectPopup->Show({this, &AfkCollectUIManager::Close});
  quickCollectPopup->node->SetActive(false);
}

void AfkCollectUIManager::Close() {
  // The flag is set by the first call, so closing twice starts only one unloading.
  if (!std::exchange(isClosing, true)) AddressableSceneManager::UnloadAfter(window);
}

}  // namespace Varnholt
