#include "game/pve/stages/defender_game_state.h"

#include "game/buildings/base_building.h"

namespace Varnholt {

BaseBuilding* DefenderGameState::FindNearestTower(Vec3 position) const {
  BaseBuilding* nearest = nullptr;
  float least = 0;
  for (const Ref<BaseBuilding>& tower : listTowers) {
    if (!tower || tower->IsDead()) continue;
    const float distance = LengthSquared(tower->Position() - position);
    if (!nearest || distance < least) nearest = tower.Get(), least = distance;
  }
  return nearest;
}

float DefenderGameState::GetTowerHpLeft() const {
  float left = 0;
  for (const Ref<BaseBuilding>& tower : listTowers)
    if (tower) left += tower->CurrentHealth();
  return _maxHp > 0 ? std::min(left / _maxHp, 1.0f) * 100 : 0;
}

}  // namespace Varnholt
