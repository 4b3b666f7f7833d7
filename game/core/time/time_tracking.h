#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Counts the seconds since the app opened.
class TimeTracking : public Singleton<TimeTracking> {
public:
  float timeOpenApp = 0;
  static float SecondsSinceOpen() { return Exists() ? Instance()->timeOpenApp : 0; }

  void OnStart() override { timeOpenApp = 0; }
  void OnFrame() override;

private:
  bool eventFired = false;
  FIELDS(TimeTracking)
};

}  // namespace Varnholt
