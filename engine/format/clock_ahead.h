/// For tests: how far the device's clock is ahead of the system's, on all threads. It stays when the game begins anew.
#pragma once
#include "engine/format/date_time.h"

namespace Engine {

TimeSpan ClockAhead();
void SetClockAhead(TimeSpan pretended);

}  // namespace Engine
