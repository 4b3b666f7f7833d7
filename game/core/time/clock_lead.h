#pragma once
#include "engine/format/date_time.h"
#include "game/core/names.h"

namespace Varnholt {

/// What was noted on any phone lies ahead by no more. If it does, a wrong clock has noted it.
constexpr TimeSpan longestClockLead{TimeSpan::perDay};

}  // namespace Varnholt
