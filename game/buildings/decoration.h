#pragma once
#include "game/buildings/base_building.h"

namespace Varnholt {

/// It stands, is hit and falls; nothing more.
class Decoration : public BaseBuilding {
  FIELDS(Decoration)
};

}  // namespace Varnholt
