#include "game/devtools/chapters/jump_to_stage.h"

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/pve/pve_data_manager.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

/// It could still be won behind the curtain.
static void LeaveBattle() {
  if (BattleController::instance) BattleController::instance->Quit();
  MatchMakingManager::EndBattle();
  if (!BattleUIManager::instance) return;
  BattleUIManager::instance->HideControls();
  BattleUIManager::instance->LeaveOutResult();
}

void StandBeforeStage(int chapter, int stage, bool hasRunBegun) {
  LeaveBattle();
  if (PVEDataManager::Exists()) PVEDataManager::Instance()->ForgetCampaignRun(hasRunBegun);
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.profile->SetRpg(chapter, stage);
  app.profile->UpdateTouchedRpg(chapter, stage);
  app.MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  app.SyncChangedData();
}

void JumpToStage(int chapter, int stage) {
  BattleUIManager::LeaveBattle([=] {
    StandBeforeStage(chapter, stage, stage > 0);
    GameEventManager::Instance()->ForgetWhatWasAskedFor();
    SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, true);
  });
}

}  // namespace Varnholt
