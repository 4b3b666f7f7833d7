/*
 * Moves the player's campaign progress to another stage. JumpToStage gives LeaveBattle a callback
 * that first rewrites and syncs the profile through StandBeforeStage and then loads the home
 * scene, so that scene opens on the new progress. CountAsLastStage works inside a running battle
 * instead and changes just the round in the profile.
 */
#include "game/devtools/chapters/jump_to_stage.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/pve/pve_data_manager.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

void StandBeforeStage(int chapter, int stage, bool hasRunBegun) {
  MatchMakingManager::EndBattle();
  if (PVEDataManager::Exists()) PVEDataManager::Instance()->ForgetCampaignRun(hasRunBegun);
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.profile->SetRpg(chapter, stage);
  app.profile->UpdateTouchedRpg(chapter, stage);
  app.MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  app.SyncChangedData();
}

void JumpToStage(int chapter, int stage) {
  BattleUIManager::LeaveBattle([=] {
    // A stage after the first implies a run under way: stage 0 passes false, stage 3 passes true.
    StandBeforeStage(chapter, stage, stage > 0);
    GameEventManager::Instance()->ForgetWhatWasAskedFor();
    SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, true);
  });
}

void CountAsLastStage() {
  if (!BattleController::IsMode(BattleMode::Campaign) || BattleController::IsDecided()) return;
  VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  const int stages = int(PVEDataManager::GetCurrentRPGLevel().levelData.listRound.size());
  // Rounds count from 0, so a chapter of 10 stages gives 9. One without stages is left alone, as
  // it would give -1.
  if (stages > 0) profile.UpdateCurrentRpg(profile.currentRpgLevel, stages - 1);
  Log(Format("Update RpgLevel to: {0}-{1}", {profile.currentRpgLevel, profile.currentRpgRound}));
}

}  // namespace Varnholt
