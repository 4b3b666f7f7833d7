#pragma once
#include "game/buildings/base_building.h"

namespace Varnholt {

/// The crystal that a squad defends: the one building that the end of a fight leaves standing.
class MainDefenderTower : public BaseBuilding {
  FIELDS(MainDefenderTower)
};

}  // namespace Varnholt
