#pragma once
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

/// Burns whoever comes near.
class FlameCloak : public AuraEffect {
  FIELDS(FlameCloak)
};

}  // namespace Varnholt
