/// Countdowns that a label shows until they end.
#pragma once
#include "engine/ui/label.h"
#include "game/core/texts/string_format.h"

namespace Varnholt::EventTimeCountdownHelper {

/// Shows the time left every `countDownInterval` seconds of game time, as {0} of `formatText` if there is one, and at
/// last "00:00:00". Goes with the label. The time that the app was away counts. `timeEnd` is in the device's time
/// zone.
RoutineHandle CountdownTime(const DateTime& timeEnd, Label* txtShow, FomatTime formatTime, int countDownInterval = 1,
                            std::string formatText = "", std::function<void()> callback = {});
/// The same for an end in UTC.
RoutineHandle CountdownUTCTime(const DateTime& timeEnd, Label* txtShow, FomatTime formatTime, int countDownInterval = 1,
                               std::string formatText = "", std::function<void()> callback = {});

}  // namespace Varnholt::EventTimeCountdownHelper
