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
  if (!std::exchange(isClosing, true)) Leave();
}

Task<> AfkCollectUIManager::Leave() {
  const std::string scene = node->GetScene()->Name();
  auto isGone = [&] { return AddressableSceneManager::IsSceneLoaded(scene) && !window->IsActive(); };
  co_await Until([&] { return !IsAlive() || isGone(); });
  if (IsAlive()) AddressableSceneManager::UnloadScene(scene);
}

}  // namespace Varnholt
