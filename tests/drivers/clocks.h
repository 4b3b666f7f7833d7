/// The date and the time of day. Those of the device, of a backend in this program and of the game move together,
/// whether the game is open or closed, and stay so until the testbed goes. No frames pass
/// meanwhile: a battle is where it was.
#pragma once
#include "engine/format/date_time.h"
#include "game/core/names.h"

namespace Server {
class Backend;
}

namespace Varnholt {

/// Also backwards. A time that doesn't say otherwise is that of the device's zone.
void SetClocks(const DateTime& time);
void MoveClocks(TimeSpan span);
/// With the game, whose clock runs ahead where frames don't wait for the device: it must not begin again before
/// midnight when it ended after.
void LetClocksCatchUp();
/// Always of the same day.
void BeginInTheMorning();
/// "Asia/Tokyo", "+9" or "-3:30"; empty is that of the machine.
void SetTimeZone(const std::string& place);
/// As players do who want tomorrow's presents: neither the backend's clock nor time itself moves along.
void TurnPhoneClock(Server::Backend& backend, TimeSpan span);

}  // namespace Varnholt
