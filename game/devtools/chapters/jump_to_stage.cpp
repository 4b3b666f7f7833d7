#include "game/devtools/chapters/jump_to_stage.h"

#include "game/backend/qov_app.h"
#include "game/home/battle_panel.h"
#include "game/home/home_ui.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

static void ShowAtHome() {
  if (!HomeUI::Exists()) return;
  HomeUI& home = *HomeUI::Instance();
  home.ShowLocks();
  home.battlePanel->CheckShowButtons();
  home.battlePanel->ShowStage();
}

void JumpToStage(int chapter, int stage) {
  if (PVEDataManager::Exists()) {
    PVEDataManager::Instance()->ResetData();
    PVEDataManager::Instance()->ResetDataStats();
  }
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.profile->SetRpg(chapter, stage);
  app.profile->UpdateTouchedRpg(chapter, stage);
  app.MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  app.SyncChangedData();
  ShowAtHome();
}

}  // namespace Varnholt
