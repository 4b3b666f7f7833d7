#include "game/devtools/chapters/jump_to_stage.h"

#include "game/backend/qov_app.h"
#include "game/home/battle_panel.h"
#include "game/home/home_ui.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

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
  if (!HomeUI::Exists()) return;
  HomeUI::Instance()->battlePanel->ShowStage();
  HomeUI::Instance()->battlePanel->CheckShowButtons();
}

}  // namespace Varnholt
