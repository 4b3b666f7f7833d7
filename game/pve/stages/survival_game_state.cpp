#include "game/pve/stages/survival_game_state.h"

#include "game/battle/hud/battle_progress_ui.h"
#include "game/core/events/game_event_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/spawn_group_manager.h"

namespace Varnholt {

Task<> SurvivalGameState::InitState() {
  co_await PVEGameState::InitState();
  const SurvivalLevelConfig config = co_await PVEDataManager::GetLevelConfigSurvival();
  CancelWhenGone();
  if (auto* bar = BattleProgressUI::Current()) {
    bar->ToggleTopUIs(true, true, false);
    bar->SetSurvivalTime(config.matchTime, {this, &SurvivalGameState::OnEndCountdown});
  }
  spawnGroupManager->StartSpawn();
}

void SurvivalGameState::OnEndCountdown() { GameEventManager::Raise(&GameEventManager::onCallEndGame); }

void SurvivalGameState::StopAllGroupSpawnOnEndGame() { spawnGroupManager->StopAllGroupSpawnOnEndGame(); }

}  // namespace Varnholt
