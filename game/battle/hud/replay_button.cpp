#include "game/battle/hud/replay_button.h"

#include "engine/ui/controls/control.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

void ReplayButton::OnStart() { Get<Button>()->clicked.Add(this, &ReplayButton::Leave); }

void ReplayButton::Leave() {
  if (TransitionFX::Instance()->isClosing) return;  // perhaps on another try, which is paid for
  if (PVEDataManager::Exists()) PVEDataManager::Instance()->ResetDataStats();
  LoadingFX::ToggleIfThere(true);
  GameEventManager::Instance()->isNeedFadeOut = true;
  SceneLoaderHelper::LoadSceneAddictive("UI_Home", false);
}

}  // namespace Varnholt
