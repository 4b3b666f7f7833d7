#pragma once
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

/// A block of ice that flies at the nearest enemy, and bursts.
class IceBreakGearSubEffect : public GearSubEffect {
  FIELDS(IceBreakGearSubEffect)
};

}  // namespace Varnholt
