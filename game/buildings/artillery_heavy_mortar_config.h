#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// How whoever lobs shells lobs them.
class ArtilleryHeavyMortarConfig : public Asset {
public:
  float maxHeight = 0;    // metres, at the top of the arc
  float destroyTime = 0;  // seconds after which a shell that has hit nothing goes
  FIELDS(ArtilleryHeavyMortarConfig, maxHeight, destroyTime)
};

}  // namespace Varnholt
