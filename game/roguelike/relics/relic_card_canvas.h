#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// The relics' tab: all there are, and the roll that brings the next one.
class RelicCardCanvas : public FastSingleton<RelicCardCanvas> {
  FIELDS(RelicCardCanvas)
};

}  // namespace Varnholt
