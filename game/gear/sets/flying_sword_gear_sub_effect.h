#pragma once
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

/// Swords that gather behind the hero, and fly at enemies by themselves.
class FlyingSwordGearSubEffect : public GearSubEffect {
  FIELDS(FlyingSwordGearSubEffect)
};

}  // namespace Varnholt
