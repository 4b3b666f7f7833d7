/*
 * Ties together the ids under which different services know one install, by sending them in an
 * event to attribution and to analytics. StartTracking takes the analytics id from the preferences
 * or asks for it in the background, while a delayed routine reads the device id, starts MmpMapping
 * and waits for the advertising id before it calls TellAnalytics. The three id members are the
 * shared state, and the waiting routines poll them.
 */
#include "game/core/analytics/mapping_user_id_tracking.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "engine/services/analytics.h"
#include "engine/services/marketing.h"
#include "engine/time/clock.h"

namespace Varnholt {

constexpr const char* eventNameMappingID = "mapping_id";
constexpr const char* instanceIdKey = "_user_pseudo_id";
constexpr float secondsForAdvertisingId = 3, secondsForInstanceId = 30;

void MappingUserIdTracking::StartTracking() {
  userPseudoId = Preferences::GetText(instanceIdKey);
  if (userPseudoId.empty()) FetchInstanceId();
  StartRoutine(CoDelayTracking());
}

Task<> MappingUserIdTracking::FetchInstanceId() try {
  userPseudoId = co_await Analytics::Get().InstanceId();
  Preferences::SetText(instanceIdKey, userPseudoId);
} catch (const ServiceFailure& failure) {
  Log(failure.what());  // the next start asks again
}

Routine MappingUserIdTracking::CoDelayTracking() {
  co_await Seconds(1);
  deviceId = Device::Id();
  if (!deviceId.empty()) AdMediation::Get().SetUser(deviceId);
  StartRoutine(MmpMapping());
  // Ends as soon as the id is there, or after 3 seconds of game time without one.
  co_await Until([this, end = Time::Game() + secondsForAdvertisingId] {
    advertisingId = Device::AdvertisingId();
    return !advertisingId.empty() || Time::Game() > end;
  });
  TellAnalytics();
}

Routine MappingUserIdTracking::MmpMapping() {
  Attribution::Values values{{"idfv", deviceId}};
  // Noted before the wait, since FetchInstanceId may fill in the id meanwhile. If it was missing,
  // the first event goes out with idfv alone, and a second one follows if the id arrives within 30
  // seconds.
  bool wasKnown = !userPseudoId.empty();
  if (wasKnown) values["user_pseudo_id"] = userPseudoId;
  Attribution::Get().SendEvent(eventNameMappingID, values);
  if (wasKnown) co_return;
  co_await Until(
      [this, end = Time::Game() + secondsForInstanceId] { return !userPseudoId.empty() || Time::Game() > end; });
  if (userPseudoId.empty()) co_return;
  values["user_pseudo_id"] = userPseudoId;
  Attribution::Get().SendEvent(eventNameMappingID, values);
}

void MappingUserIdTracking::TellAnalytics() const {
  Analytics::Parameters parameters;
  for (auto& [name, id] :
       {std::pair{"attribution_id", Attribution::Get().DeviceId()}, {"idfa", advertisingId}, {"idfv", deviceId}})
    if (id.empty())
      Log(std::string(eventNameMappingID) + " goes without " + name);
    else
      parameters.emplace_back(name, id);
  Analytics::Get().LogEvent(eventNameMappingID, std::move(parameters));
}

}  // namespace Varnholt
