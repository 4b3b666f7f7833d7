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
  float _maxHp = 0;  // of all towers, also of those that have fallen

  /// Of those that stand; the first of equals, or none.
  BaseBuilding* FindNearestTower(Vec3 position) const;
  /// In percent.
  float GetTowerHpLeft() const;

private:
  FIELDS(DefenderGameState, listTowers)
};

}  // namespace Varnholt
