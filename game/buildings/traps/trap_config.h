#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// Of a trap, in metres. A land mine has all but its time from its level.
class TrapConfig : public Asset {
public:
  float radius = 0;       // of the blast, or of the pull
  float atkRange = 0;     // within which it goes off
  float damage = 0;       // of the blast
  float timeExplore = 0;  // seconds until the blast
  FIELDS(TrapConfig, radius, atkRange, damage, timeExplore)
};

}  // namespace Varnholt
