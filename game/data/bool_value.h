/// Single values that several components share, set in content/settings.
#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

struct BoolValue : Asset {
  bool value = false;
  FIELDS(BoolValue, value)
};
struct FloatValue : Asset {
  float value = 0;
  FIELDS(FloatValue, value)
};

}  // namespace Varnholt
