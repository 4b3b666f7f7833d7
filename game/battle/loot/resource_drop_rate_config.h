#pragma once
#include "engine/assets/asset.h"
#include "game/battle/loot/resource_type.h"

namespace Varnholt {

using DictionaryOfResourceWeight = Map<ResourceType, int>;

/// What a dying monster may leave besides its experience, on one kind of map.
class ResourceDropRateConfig : public Asset {
public:
  DictionaryOfResourceWeight dictResourceWeight;
  FIELDS(ResourceDropRateConfig, dictResourceWeight)
};

}  // namespace Varnholt
