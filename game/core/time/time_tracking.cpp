#include "game/core/time/time_tracking.h"

#include "engine/time/clock.h"
#include "game/core/analytics/attribution_manager.h"

namespace Varnholt {

constexpr float secondsOfSession = 10;  // who stays that long counts as a session

void TimeTracking::OnFrame() {
  timeOpenApp += Time::Frame();
  if (eventFired || timeOpenApp < secondsOfSession) return;
  eventFired = true;
  if (AttributionManager::instance) AttributionManager::instance->OnSession();
}

}  // namespace Varnholt
