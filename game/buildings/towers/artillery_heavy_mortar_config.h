#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// How whoever lobs shells lobs them. Towers write their own values into the one that they share.
class ArtilleryHeavyMortarConfig : public Asset {
public:
  float maxHeight = 0;    // metres, at the top of the arc
  float rotateSpeed = 0;  // of the barrel, degrees a second
  float shootTime = 0;    // seconds from the mark to the shot
  float destroyTime = 0;  // seconds after which a shell that has hit nothing goes
  FIELDS(ArtilleryHeavyMortarConfig, maxHeight, rotateSpeed, shootTime, destroyTime)
};

}  // namespace Varnholt
