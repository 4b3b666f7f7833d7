#pragma once
#include "engine/format/date_time.h"
#include "game/core/singleton.h"
#include "game/core/time/clock_lead.h"

namespace Varnholt {

/// What the cloud's time function answers.
struct ServerTimeResponse {
  std::string utc;
  int64_t unix = 0;  // seconds since 1970
  std::string timezone;
  FIELDS(ServerTimeResponse, utc, unix, timezone)
};

/// The game's clock: the time that a server told, carried on by the device's own clock, also over restarts of the app.
/// It never goes back, and turning the device's date doesn't move it.
///
/// The date counts only before a server was ever heard, and after a start of the device without a network: then it may
/// lead by a day at most. When a server is heard again and says less, the clock stands until the time has come: what
/// was taken stays taken, and nothing new comes before.
class WorldTimeAPI : public Singleton<WorldTimeAPI> {
public:
  static constexpr TimeSpan longestLead = longestClockLead;

  /// In the device's time zone. Which day it is for the player, only `PlayerDay` knows.
  static DateTime GetCurrentDateTime() { return GetCurrentUtcDateTime().ToLocal(); }
  static DateTime GetCurrentUtcDateTime();
  /// Goes on from there, also backwards: for tests.
  static void SetCurrentUtc(const DateTime& now);

  /// It won't get any better for now: everybody was asked, or it goes on from what a server told an earlier run.
  bool IsTimeLoaded() const { return isTimeLoaded; }
  /// Until then nothing is given for time that has passed.
  static bool IsKnown() { return !Exists() || Instance()->isTimeLoaded; }
  /// A server has told it since the start of the device. Else it may lie days behind, and what seems to lie far ahead
  /// is right.
  static bool IsTold();
  /// Whether only a clock that ran ahead can have written this.
  static bool IsFromWrongClock(const DateTime& utc) { return IsTold() && utc > GetCurrentUtcDateTime() + longestLead; }
  /// For those who need the right day: `co_await WorldTimeAPI::Loaded();`
  static Until Loaded() {
    return Until([] { return Exists() && Instance()->IsTimeLoaded(); });
  }
  /// From the date that a web site sends along.
  Task<> GetFromGoogle();
  /// From a function of our own.
  Task<> GetFromCloud();

  static void DebugDateTime();
  static std::string GetWindowsTimeZoneId(const std::string& ianaTimeZone);

  void OnWake() override;
  void OnStart() override { GetRealTime(); }
  void OnPause(bool isAway) override;
  void OnQuit() override;

private:
  Task<> GetRealTime();
  void Hear(const DateTime& utc);

  std::string googleUrl, cloudTimeFuncUrl;
  FIELDS(WorldTimeAPI, googleUrl, cloudTimeFuncUrl)

  bool isTimeLoaded = false;
  bool isHeard = false;  // since the start of the app
};

}  // namespace Varnholt
