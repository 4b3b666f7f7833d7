/// Reports of the steps on the way from the start to the home screen.
#pragma once
#include "game/core/analytics/core_analytic.h"

namespace Varnholt {

/// The backend hears of the first time as well.
inline void TrackForBackendToo(const std::string& event, CoreAnalytic::Parameters parameters = {}) {
  CoreAnalytic::SafeTrackGameFlow(event, std::move(parameters), true, true);
}
inline void Track(const std::string& event, CoreAnalytic::Parameters parameters = {}, bool includeFirstTime = true) {
  CoreAnalytic::SafeTrackGameFlow(event, std::move(parameters), includeFirstTime, false);
}

}  // namespace Varnholt
