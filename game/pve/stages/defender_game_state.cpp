/*
 * Runs a defence map as a chain of steps, each with its own spawn manager. InitState prepares the
 * towers and adds up their health; StartState begins the chain, in which a warning and a banner
 * lead to the waves, and OnClearRound either starts the next turn of the chain or wins. Towers
 * report their loss to CheckGameOver, which ends the battle when the list is empty. currentStep is
 * the index that ties all this together, and it equals the number of managers once the battle is
 * won.
 */
#include "game/pve/stages/defender_game_state.h"

#include "game/battle/battle_controller.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/buildings/towers/base_tower.h"
#include "game/buildings/towers/main_defender_tower.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

// Seconds.
constexpr float restAfterStep = 0.5f;
constexpr float timeUntilBanner = 1, timeFromBannerToWaves = 4;  // after the warning

// ---- what is defended

BaseBuilding* DefenderGameState::FindNearestTower(Vec3 position) const {
  BaseBuilding* nearest = nullptr;
  float least = 0;
  for (const Ref<BaseBuilding>& tower : listTowers) {
    if (!tower || tower->IsDead()) continue;
    // Squared distances sort like the distances themselves: 3 and 4 metres compare as 9 and 16, so
    // no root is needed.
    const float distance = LengthSquared(tower->Position() - position);
    if (!nearest || distance < least) nearest = tower.Get(), least = distance;
  }
  return nearest;
}

float DefenderGameState::GetTowerHpLeft() const {
  float left = 0;
  for (const Ref<BaseBuilding>& tower : listTowers)
    if (tower) left += tower->CurrentHealth();
  // Fallen towers leave the list but stay in _maxHp, so the share sinks with them: with two towers
  // of 5000, one fallen and one unhurt, 5000 of 10000 gives 50. Before any tower is registered the
  // result is 0.
  return _maxHp > 0 ? std::min(left / _maxHp, 1.0f) * 100 : 0;
}

Task<> DefenderGameState::InitState() {
  co_await PVEGameState::InitState();
  CancelWhenGone();
  BattleController::instance->isInDefender = true;
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleTopUIs(false, false, false);
  currentStep = 0;
  // Not awaited, so the towers are prepared without waiting for the asset. Until it is there _ui
  // is empty, which is why its users test it.
  ShowUI();
  for (const Ref<BaseBuilding>& objective : listTowers) Defend(*objective);
}

Task<> DefenderGameState::ShowUI() {
  Node* place = BattleUIManager::instance ? BattleUIManager::instance->SpecifyUI() : nullptr;
  if (!place) co_return;
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync(uiReference);
  // The map may have gone while the asset was loading, and then there is nothing left to attach
  // the display to.
  if (!IsAlive()) co_return;
  _ui = Copy(*model, place)->Get<DefenderModeUI>();
  _ui->Init(defenseObjective);
}

/// From now on the monsters take it for one of the squad.
void DefenderGameState::Defend(BaseBuilding& objective) {
  objective.node->tag = "Player";
  objective.node->SetLayer("Player");
  objective.onHPLoss.Add(this, &DefenderGameState::OnObjectiveGetHit);
  objective.AddDestroyListener(this, &DefenderGameState::CheckGameOver);
  if (dynamic_cast<MainDefenderTower*>(&objective)) {
    BuildingConfig config = objective.GetBuildingConfig();
    config.health = HealthOfMainTower();
    objective.ApplyBuildingStats(config);
  } else if (auto* tower = dynamic_cast<BaseTower*>(&objective)) {
    tower->SetTargetLayers({"Enemy"});
  }
  // Read last, so that the sum takes in the health that a main tower has just been given.
  _maxHp += objective.GetMaxHP();
}

// The level's own health counts only in the Defender mode and only if there is a current level;
// all other cases use the value set on the map.
int DefenderGameState::HealthOfMainTower() const {
  const bool isOwnMode = BattleController::IsMode(BattleMode::Defender);
  const DefenderTowerLevel* level = isOwnMode ? PVEDataManager::GetCurrentDefenderTower() : nullptr;
  return level ? level->hp : towerHealth;
}

void DefenderGameState::OnObjectiveGetHit(int) {
  if (_ui) _ui->SetHpTowerText(GetTowerHpLeft());
}

void DefenderGameState::CheckGameOver(IDamageable* unit) {
  // Empty references are dropped along with the fallen tower, or they would keep the list from
  // ever becoming empty.
  std::erase_if(listTowers, [&](const Ref<BaseBuilding>& tower) { return !tower || tower.Get() == unit; });
  if (listTowers.empty() && BattleController::instance) BattleController::instance->GameOver();
}

// ---- step by step

void DefenderGameState::StartState() {
  PVEGameState::StartState();
  StartRoutine(IEInitNextRound());
}

// With the default warning of 5 seconds, the waves start 0.5 + 5 + 1 + 4 = 10.5 seconds after this
// begins.
Routine DefenderGameState::IEInitNextRound() {
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->ForceCollectAllExpOrbs();
  co_await Seconds(restAfterStep);
  // Each step has another manager, so the handler is added anew for each, and before its waves
  // start.
  CurrentSpawnGroupManager()->onAllGroupCleared.Add(this, &DefenderGameState::OnClearRound);
  co_await Seconds(timeWarning);
  co_await IEShowNextRound();
}

Routine DefenderGameState::IEShowNextRound() {
  co_await Seconds(timeUntilBanner);
  // Asked after the waits, because the battle may have ended in the meantime.
  if (!SpawnGroupManager::MaySpawn()) co_return;
  shownStep = currentStep + 1;
  if (_ui) _ui->ShowNextRoundText(shownStep, int(spawnGroupManagers.size()));
  co_await Seconds(timeFromBannerToWaves);
  CurrentSpawnGroupManager()->StartSpawn();
}

void DefenderGameState::OnClearRound() {
  // The last tower may have fallen to the same blow, and tells of it a little later.
  if (!SpawnGroupManager::MaySpawn() || !FindNearestTower(node->Position())) return;
  // With three steps, clearing the first makes this 1, the index of the next manager; clearing the
  // third makes it 3, which is no valid index but the sign of victory.
  if (++currentStep == std::ssize(spawnGroupManagers)) return SetWin();
  StartRoutine(IEInitNextRound());
  BattleController::instance->battleEventLogging->LogEventBattleOnEndGame(true);
}

void DefenderGameState::SetWin() {
  // A round still waiting would wake up later and look for a manager at the index past the last.
  StopAllRoutines();
  currentStep = int(spawnGroupManagers.size());
  // A tower destroyed after the victory must not turn it into a defeat.
  for (const Ref<BaseBuilding>& tower : listTowers)
    if (tower) tower->RemoveDestroyListener(this, &DefenderGameState::CheckGameOver);
  BattleController::instance->CallEndGame();
}

}  // namespace Varnholt
