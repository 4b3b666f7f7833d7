#pragma once
#include "game/core/singleton.h"
#include "game/roguelike/roguelike_config.h"

namespace Varnholt {

/// While a battle holds one, dying monsters drop by these weights and not by those of the map.
class CustomResourceDropRate : public FastSingleton<CustomResourceDropRate> {
public:
  Map<ResourceType, int> dictResourceWeight;

private:
  FIELDS(CustomResourceDropRate, dictResourceWeight)
};

}  // namespace Varnholt
