/*
 * Listens to the button on its own object and passes GoHome to the result panel above it, which
 * takes over the leaving.
 */
#include "game/battle/hud/replay_button.h"

#include "engine/ui/controls/control.h"
#include "game/battle/results/result_panel.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

void ReplayButton::OnStart() { Get<Button>()->clicked.Add(this, &ReplayButton::Leave); }

static void GoHome() {
  // Resets the stats alone, while quitting from the pause panel also calls ResetData.
  if (PVEDataManager::Exists()) PVEDataManager::Instance()->ResetDataStats();
  LoadingFX::ToggleIfThere(true);
  GameEventManager::Instance()->isNeedFadeOut = true;
  SceneLoaderHelper::LoadSceneAddictive("UI_Home", false);
}

void ReplayButton::Leave() { node->GetInParents<ResultPanel>()->Leave(GoHome); }

}  // namespace Varnholt
