#pragma once
#include "engine/assets/asset.h"
#include "game/pve/defence/defender_mode_ui.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

class BaseBuilding;
class IDamageable;
class SpawnGroupManager;

/// A map on which the squad guards towers against monsters that march on them, step by step. It is lost with the last
/// of the towers, and won with the last step.
class DefenderGameState : public PVEGameState {
public:
  std::vector<Ref<BaseBuilding>> listTowers;               // those that stand
  std::vector<Ref<SpawnGroupManager>> spawnGroupManagers;  // one for each step
  int currentStep = 0;
  int shownStep = 0;  // that the battle names, counted from 1; 0 before the first banner
  float _maxHp = 0;   // of all towers, also of those that have fallen

  SpawnGroupManager* CurrentSpawnGroupManager() const { return spawnGroupManagers[size_t(currentStep)].Get(); }
  /// Of those that stand; the first of equals, or none.
  BaseBuilding* FindNearestTower(Vec3 position) const;
  /// In percent.
  float GetTowerHpLeft() const;
  void SetWin();

protected:
  Task<> InitState() override;
  void StartState() override;

private:
  Task<> ShowUI();
  void Defend(BaseBuilding& objective);
  int HealthOfMainTower() const;
  void OnObjectiveGetHit(int);
  void CheckGameOver(IDamageable* unit);
  Routine IEInitNextRound();
  Routine IEShowNextRound();
  void OnClearRound();

  AssetId<Node> uiReference;
  float timeWarning = 5;  // seconds
  int towerHealth = 5000;
  DefenseObjective defenseObjective = DefenseObjective::Tower;
  FIELDS(DefenderGameState, listTowers, spawnGroupManagers, uiReference, timeWarning, towerHealth, defenseObjective)
  METHODS(DefenderGameState, SetWin)

  Ref<DefenderModeUI> _ui;
};

}  // namespace Varnholt
