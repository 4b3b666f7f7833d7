#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(OctopusBehavior, Fight, DropHealth, DropAbility)

/// The weights of what a mimic turns out to be.
struct OctopusBehaviorConfig {
  float rateFight = 1, rateDropHealth = 0, rateDropAbility = 0;

  OctopusBehavior RandomBehaviour() const;
  FIELDS(OctopusBehaviorConfig, rateFight, rateDropHealth, rateDropAbility)
};

}  // namespace Varnholt
