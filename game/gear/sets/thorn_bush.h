#pragma once
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

/// Stings whoever comes near, and for a while those who have left.
class ThornBush : public AuraEffect {
  FIELDS(ThornBush)
};

}  // namespace Varnholt
