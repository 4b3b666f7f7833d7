#pragma once
#include "game/battle/loot/resource_drop_rate_config.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// While a battle holds one, dying monsters drop by these weights and not by those of the map.
class CustomResourceDropRate : public FastSingleton<CustomResourceDropRate> {
public:
  DictionaryOfResourceWeight dictResourceWeight;

private:
  FIELDS(CustomResourceDropRate, dictResourceWeight)
};

}  // namespace Varnholt
