#include "game/backend/http/network_checker.h"

#include "engine/files/device.h"
#include "engine/format/number.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/files/network_utils.h"
#include "game/data/saves/core_data.h"

namespace Qov {

constexpr float secondsBetweenProbes = 60;

void NetworkChecker::OnStart() {
  NetworkUtils::UrlToCheckConnection() = urlToCheckConnection;
  CheckEveryMinute();
  // Shows developers whoever forgets that numbers are written differently elsewhere.
  if (CoreData::Exists() && CoreData::Instance()->globalData.isDebug) Culture::SetCurrent(Culture::OfLanguage("fr"));
}

Task<> NetworkChecker::CheckEveryMinute() {
  while (IsAlive() && !ct.IsCancelled()) {
    isNetworkAvailable = co_await NetworkUtils::CheckConnectionAsync();
    if (!logged) co_await ReportOnce();
    co_await RealSeconds(secondsBetweenProbes);
  }
}

Task<> NetworkChecker::ReportOnce() {
  co_await Until([this] { return CoreAnalytic::Exists() || ct.IsCancelled() || !IsAlive(); });
  if (!CoreAnalytic::Exists()) co_return;
  logged = true;
  CoreAnalytic::Instance()->LogEvent(false, EventName::splash_scene_network_status_on_open_app,
                                     {{EventParam::internet_reachability, Device::ReachabilityName()},
                                      {EventParam::is_network_available, isNetworkAvailable}});
}

}  // namespace Qov
