#pragma once
#include "engine/time/clock.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Counts the seconds since the app opened.
class TimeTracking : public Singleton<TimeTracking> {
public:
  float timeOpenApp = 0;

  void OnStart() override { timeOpenApp = 0; }
  void OnFrame() override { timeOpenApp += Time::Frame(); }

private:
  FIELDS(TimeTracking)
};

}  // namespace Varnholt
