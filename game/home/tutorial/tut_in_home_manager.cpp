/*
 * Records the tutorial step of the battle on the device, at the backend and in the core data, and
 * judges from the first of these whether the guided battle is still on.
 */
#include "game/home/tutorial/tut_in_home_manager.h"

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"

namespace Varnholt {

constexpr int lastBattleStep = 2;

bool TutInHomeManager::IsInBattleTut() {
  const VnUserProfile* profile = BattleController::Standing();
  // Step 2 still counts as the tutorial, step 3 no longer does.
  return profile && profile->rpgLevel == 0 && PlayerPrefsData::GetFtueStep("Battle") <= lastBattleStep;
}

void TutInHomeManager::SetFtueStepBattle(int step, bool isCompleted) {
  PlayerPrefsData::SetFtueStep("Battle", step);
  UpdateFtueStatusCommand command;
  command.ftueStep = step;
  command.isCompletedFtue = isCompleted;
  Qov::QovApp::Instance().profileService.UpdateFtueStep(command);
  CoreData* core = CoreData::Instance();
  // Without core data the step has still reached the device and the backend.
  if (!core) return;
  core->globalData.ftueStep = step;
  core->globalData.Save();
}

}  // namespace Varnholt
