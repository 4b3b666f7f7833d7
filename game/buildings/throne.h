#pragma once
#include "game/buildings/base_building.h"

namespace Varnholt {

/// The Skeleton King sits on it, as its child.
class Throne : public BaseBuilding {
  FIELDS(Throne)
};

}  // namespace Varnholt
