#pragma once
#include "engine/format/date_time.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// The game's clock: the server's time, which turning the device's clock doesn't change.
class WorldTimeAPI : public Singleton<WorldTimeAPI> {
public:
  /// In the device's time zone.
  static DateTime GetCurrentDateTime() { return GetCurrentUtcDateTime().ToLocal(); }
  static DateTime GetCurrentUtcDateTime();
  /// Goes on from there.
  static void SetCurrentUtc(const DateTime& now);

private:
  FIELDS(WorldTimeAPI)
};

}  // namespace Varnholt
