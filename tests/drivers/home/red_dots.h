/// Whether the red dots on the screen are true: what `random` asks after each touch, and the step `red-dots`.
#pragma once
#include "engine/precompiled.h"

namespace Varnholt {

/// Names each dot that would say something else if it looked again, or that differs from what its screen offers, where
/// that is open. Empty when all is well.
std::string LyingRedDots();

}  // namespace Varnholt
