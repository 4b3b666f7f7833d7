#pragma once
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

class BaseBuilding;
class SpawnGroupManager;

/// A map on which the squad guards towers against monsters that march on them.
class DefenderGameState : public PVEGameState {
public:
  std::vector<Ref<BaseBuilding>> listTowers;
  std::vector<Ref<SpawnGroupManager>> spawnGroupManagers;  // one for each round
  int currentStep = 0;

  /// Of those that stand; the first of equals, or none.
  BaseBuilding* FindNearestTower(Vec3 position) const;

private:
  FIELDS(DefenderGameState, listTowers)
};

}  // namespace Varnholt
