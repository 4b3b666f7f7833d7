/// The game's own files speak of the engine's classes without naming their namespace.
#pragma once
#include "engine/precompiled.h"

namespace Engine {}

namespace Varnholt {
using namespace Engine;
}

namespace Qov {
using namespace Engine;
using namespace Varnholt;
}  // namespace Qov
