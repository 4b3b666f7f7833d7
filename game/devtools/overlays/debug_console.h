#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Where the overlays stand.
class DebugConsole : public Singleton<DebugConsole> {
  FIELDS(DebugConsole)
};

}  // namespace Varnholt
