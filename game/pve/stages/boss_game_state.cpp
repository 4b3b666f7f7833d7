/*
 * Opens a stage with its bosses, with an intro if this is the campaign and the map has no cutscene
 * of its own. The bosses are then held in InitState, presented in SetSpawnPos and released in
 * ShowStartGame. Each step asks HasIntro again, so its answer must not change in between, or
 * bosses that were held would not be released here.
 */
#include "game/pve/stages/boss_game_state.h"

#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/map/ship.h"
#include "game/pve/stages/spawning/boss_spawner.h"

namespace Varnholt {

constexpr int bossIntroDelay = 50;  // milliseconds after the curtain begins to open

bool BossGameState::HasIntro() const { return !hasCustomCutscene && BattleController::IsMode(BattleMode::Campaign); }

Task<> BossGameState::InitState() {
  co_await PVEGameState::InitState();
  CancelWhenGone();
  if (ActiveSpawners().empty()) throw std::runtime_error("the map " + node->name + " has no BossSpawner");
  if (BattleUIManager::instance) BattleUIManager::instance->HideExpBarOnBossRaid();
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleTopUIs(true, false, true);
  if (HasIntro()) HoldBosses();
  // An intro needs its bosses on the map, so it spawns even those whose spawner has autoSpawn off.
  for (BossSpawner* spawner : ActiveSpawners())
    if (spawner->autoSpawn || HasIntro()) spawner->ForceSpawn();
}

Task<> BossGameState::SetSpawnPos() {
  if (!HasIntro()) co_return co_await PVEGameState::SetSpawnPos();
  co_await CreateIntro();
  co_await WaitForBosses();
  co_await PVEGameState::SetSpawnPos();
  co_await Delay(bossIntroDelay);
  CancelWhenGone();
  ShowIntro();
}

Task<> BossGameState::ShowStartGame(Ref<Ship> ship) {
  if (HasIntro()) {
    co_await WaitForEndOfIntro();
    ReleaseBosses();
  } else {
    co_await WaitForEndOfCutScenes();
  }
  co_await PVEGameState::ShowStartGame(ship);
}

}  // namespace Varnholt
