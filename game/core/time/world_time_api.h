#pragma once
#include "engine/format/date_time.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// What the cloud's time function answers.
struct ServerTimeResponse {
  std::string utc;
  int64_t unix = 0;  // seconds since 1970
  std::string timezone;
  FIELDS(ServerTimeResponse, utc, unix, timezone)
};

/// The game's clock: the time of the network, which turning the device's clock doesn't change.
class WorldTimeAPI : public Singleton<WorldTimeAPI> {
public:
  /// In the device's time zone.
  static DateTime GetCurrentDateTime() { return GetCurrentUtcDateTime().ToLocal(); }
  static DateTime GetCurrentUtcDateTime();
  /// Goes on from there.
  static void SetCurrentUtc(const DateTime& now);

  /// It won't get any better: nobody else is left to ask.
  bool IsTimeLoaded() const { return isTimeLoaded; }
  /// For those who need the right day: `co_await WorldTimeAPI::Loaded();`
  static Until Loaded() {
    return Until([] { return Exists() && Instance()->IsTimeLoaded(); });
  }
  /// From the date that a web site sends along.
  Task<> GetFromGoogle();
  /// From a function of our own; the device's clock holds if that fails, too.
  Task<> GetFromCloud();

  static void DebugDateTime();
  static std::string GetWindowsTimeZoneId(const std::string& ianaTimeZone);

  void OnWake() override;
  void OnStart() override { GetRealTime(); }

private:
  Task<> GetRealTime();

  std::string googleUrl, cloudTimeFuncUrl;
  FIELDS(WorldTimeAPI, googleUrl, cloudTimeFuncUrl)

  bool isTimeLoaded = false;
};

}  // namespace Varnholt
