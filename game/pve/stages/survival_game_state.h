#pragma once
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

class SpawnGroupManager;

/// A stage that sends waves until its countdown ends.
class SurvivalGameState : public PVEGameState {
public:
  void StopAllGroupSpawnOnEndGame();

protected:
  Task<> InitState() override;

private:
  void OnEndCountdown();

  Ref<SpawnGroupManager> spawnGroupManager;
  FIELDS(SurvivalGameState, spawnGroupManager)
};

}  // namespace Varnholt
