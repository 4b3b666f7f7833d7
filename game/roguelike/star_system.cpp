/*
 * Turns the damage done to buildings into a share of their total health, and that share into
 * stars; a win depends on the heroes alone.
 */
#include "game/roguelike/star_system.h"

#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

float StarSystem::GetPerHpBuilding() const {
  float total = totalBuildingHPReference.Value();
  return total > 0 ? buildingDamagedAmountReference.Value() / total : 0;
}

int StarSystem::CalculateStar() const {
  float share = GetPerHpBuilding();
  // With the default marks, 0.75 passes 0.4 and 0.7 but not 1: 2 stars.
  return (share >= perPass1Star) + (share >= perPass2Star) + (share >= 1);
}

bool StarSystem::IsWin() const {
  return std::ranges::any_of(BattleController::ListHeroesAll(),
                             [](const auto& hero) { return hero && !hero->IsDead(); });
}

}  // namespace Varnholt
