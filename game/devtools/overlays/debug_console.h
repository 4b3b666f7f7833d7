#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Where the overlays stand. The home screen keeps its own while a raid lies over it.
class DebugConsole : public Singleton<DebugConsole> {
  FIELDS(DebugConsole)
};

}  // namespace Varnholt
