#pragma once
#include "engine/data/value.h"
#include "game/core/analytics/event_name.h"
#include "game/core/analytics/event_param.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Reports what happens in the game. Events from before the cloud services stand wait, and go out with the next one.
class CoreAnalytic : public Singleton<CoreAnalytic> {
public:
  using Parameters = Map<std::string, Value>;

  /// Every name sent is remembered on the device; with `checkOnlyFirstTime` it is sent only if it never was before.
  void LogEvent(bool checkOnlyFirstTime, const std::string& eventName, const Parameters& parameters = {});
  /// Remembered as `keyCheck` instead of its name.
  void LogEvent(const std::string& keyCheck, bool checkOnlyFirstTime, const std::string& eventName,
                const Parameters& parameters = {});
  /// Also where there may be no instance.
  static void SafeLogEvent(bool checkOnlyFirstTime, const std::string& eventName, const Parameters& parameters = {});

  /// A step on the way from start to home, with the time it took; the first on this device is reported once more, and
  /// to the backend if asked to.
  void TrackGameFlow(const std::string& eventName, Parameters parameters, bool includeFirstTime,
                     bool forwardFirstTimeToServer);
  static void SafeTrackGameFlow(const std::string& eventName, Parameters parameters, bool includeFirstTime,
                                bool forwardFirstTimeToServer);
  void LogChapterEnter(const std::string& location, const std::string& chapterType);

  // Properties of the user; lost while the cloud services don't stand.
  void LogUserProperty(const std::string& property, int number);
  void LogUserProperty(const std::string& property, float number);
  void LogUserProperty(const std::string& property, const std::string& value);
  /// One more than last time, counted on the device.
  void LogUserPropertyNumberAscending(const std::string& key);
  void LogUserPropertyFloatAdditive(const std::string& key, float value);

  /// Few different durations, so that reports can group them.
  static int HelperRoundUpTimeBy15(int seconds);

private:
  void Send(const std::string& eventName, const Parameters& parameters);
  FIELDS(CoreAnalytic)
};

}  // namespace Varnholt
