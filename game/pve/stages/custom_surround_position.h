#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Where the sea around a stage lies, in place of the middle of its island.
class CustomSurroundPosition : public FastSingleton<CustomSurroundPosition> {
public:
  Vec3 customPosition{0};
  FIELDS(CustomSurroundPosition, customPosition)
};

}  // namespace Varnholt
