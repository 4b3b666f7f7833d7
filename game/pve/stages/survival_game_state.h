#pragma once
#include "game/pve/stages/game_state_with_bosses.h"

namespace Varnholt {

class SpawnGroupManager;

/// A stage that sends waves until its countdown ends. Then it is won, or its bosses walk in.
class SurvivalGameState : public GameStateWithBosses {
public:
  static constexpr float DELAY_KILL_ALL = 4, DELAY_SPAWN_BOSS = 1;  // seconds, one after the other

  bool HasBossSpawner() const { return !ActiveSpawners().empty(); }
  void StopAllGroupSpawnOnEndGame();

protected:
  Task<> InitState() override;

private:
  void OnEndCountdown();
  void KillAll();
  void OnSpawnBoss() { BringBosses(); }
  Task<> BringBosses();
  Task<> IntroduceBosses();
  void StartBossFight();

  Ref<SpawnGroupManager> spawnGroupManager;
  FIELDS(SurvivalGameState, spawnGroupManager)
  METHODS(SurvivalGameState, KillAll, OnSpawnBoss)
};

}  // namespace Varnholt
