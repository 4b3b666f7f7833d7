/*
 * Collects events and user properties and hands them to the analytics service. The LogEvent
 * overloads decide whether an event goes out and remember its key in the preferences; Send then
 * puts it in a queue and empties that once the cloud services stand. The queue is static, so it
 * doesn't belong to one instance. Properties skip the queue and go straight to the service. Both
 * paths run inside Try, so a failing service doesn't stop the caller.
 */
#include "game/core/analytics/core_analytic.h"

#include "engine/base/log.h"
#include "engine/files/preferences.h"
#include "engine/format/number.h"
#include "engine/reflection/static.h"
#include "engine/services/analytics.h"
#include "game/backend/qov_app.h"
#include "game/core/time/game_time_helper.h"
#include "game/core/time/time_tracking.h"
#include "game/startup/cloud_manager.h"

namespace Varnholt {

namespace {

// Limits the memory used while the services are down. The earliest events are kept: with 50
// waiting, a 51st is not added.
constexpr size_t mostWaiting = 50;
Static<std::vector<Analytics::Entry>> queueData;

bool IsReady() { return CloudManager::instance && CloudManager::instance->initialized; }

/// Whatever the service throws is logged; the game goes on.
void Try(auto&& work) {
  try {
    work();
  } catch (const ServiceFailure& refusal) {
    Log(std::string("[EVENT TRACKING ERROR] ") + refusal.what());
  } catch (const std::exception& error) {
    LogError(std::string("[EVENT TRACKING ERROR] ") + error.what());
  }
}

// Whole numbers stay whole: 3 goes out as an integer and 3.5 as a number. Truth values become the
// texts "True" and "False", and whatever is left is sent as text.
Analytics::Parameter Convert(const Value& value) {
  if (value.IsInteger()) return value.Integer();
  if (value.IsNumber()) return value.Number();
  if (value.IsBool()) return std::string(value.Bool() ? "True" : "False");
  return value.Text();
}

// Parameters without a value are left out, so Convert isn't asked to turn null into text.
Analytics::Parameters Convert(const CoreAnalytic::Parameters& parameters) {
  Analytics::Parameters converted;
  for (const auto& [key, value] : parameters)
    if (!value.IsNull()) converted.emplace_back(key, Convert(value));
  return converted;
}

}  // namespace

// Even when the services stand, an event passes through the queue, which keeps it behind those
// that waited. The queue is cleared only after the loop, so an exception on the way leaves the
// entries for the next call.
void CoreAnalytic::Send(const std::string& eventName, const Parameters& parameters) {
  Try([&] {
    if (queueData->size() < mostWaiting) queueData->push_back({eventName, Convert(parameters)});
    if (!IsReady()) return;
    for (const Analytics::Entry& entry : *queueData) Analytics::Get().LogEvent(entry.event, entry.parameters);
    queueData->clear();
  });
}

// Both play times are updated first, so that the event is sent with current user properties.
void CoreAnalytic::LogEvent(bool checkOnlyFirstTime, const std::string& eventName, const Parameters& parameters) {
  LogUserProperty("time_in_app", GameTimeHelper::TimePlayInSecond());
  LogUserProperty("time_in_app_no_ads", GameTimeHelper::TimePlayInSecondNoAds());
  LogEvent(eventName, checkOnlyFirstTime, eventName, parameters);
}

void CoreAnalytic::LogEvent(const std::string& keyCheck, bool checkOnlyFirstTime, const std::string& eventName,
                            const Parameters& parameters) {
  if (checkOnlyFirstTime && Preferences::Has(keyCheck))
    return Log("Event " + eventName + " log cancelled, this is first time event and had been logged already");
  Send(eventName, parameters);
  // Set even if the event is still waiting or was refused, so a first time event isn't tried
  // again. The counters below keep their numbers in the same preferences, so an event key must
  // differ from their keys.
  Preferences::SetInt(keyCheck, 1);
}

void CoreAnalytic::SafeLogEvent(bool checkOnlyFirstTime, const std::string& eventName, const Parameters& parameters) {
  if (!Exists()) return Log("Cant log, no instance found");
  Instance()->LogEvent(checkOnlyFirstTime, eventName, parameters);
}

// An event "home" is sent as "home" each time and, with includeFirstTime, once as "first_home". A
// loading_time given by the caller is kept.
void CoreAnalytic::TrackGameFlow(const std::string& eventName, Parameters parameters, bool includeFirstTime,
                                 bool forwardFirstTimeToServer) {
  if (!parameters.Contains(EventParam::loading_time))
    parameters[EventParam::loading_time] = TimeTracking::SecondsSinceOpen();
  LogEvent(false, eventName, parameters);
  if (!includeFirstTime) return;
  std::string milestone = "first_" + eventName;
  // Has to come before the LogEvent below, which marks the milestone as done; the other way round
  // the backend would never be told.
  if (forwardFirstTimeToServer && !Preferences::Has(milestone))
    Qov::QovApp::Instance().profileService.LogEvent(milestone);
  LogEvent(true, milestone, parameters);
}

void CoreAnalytic::SafeTrackGameFlow(const std::string& eventName, Parameters parameters, bool includeFirstTime,
                                     bool forwardFirstTimeToServer) {
  if (Exists()) Instance()->TrackGameFlow(eventName, std::move(parameters), includeFirstTime, forwardFirstTimeToServer);
}

void CoreAnalytic::LogChapterEnter(const std::string& location, const std::string& chapterType) {
  LogEvent(false, EventName::chapter_enter,
           {{EventParam::location, location}, {EventParam::chapter_type, chapterType}});
}

void CoreAnalytic::LogUserProperty(const std::string& property, int number) {
  LogUserProperty(property, std::to_string(number));
}
void CoreAnalytic::LogUserProperty(const std::string& property, float number) {
  LogUserProperty(property, ToText(number));
}
void CoreAnalytic::LogUserProperty(const std::string& property, const std::string& value) {
  Try([&] {
    if (IsReady()) Analytics::Get().SetUserProperty(property, value);
  });
}

// The new count is stored before it is sent, so it goes on rising even while the property can't be
// delivered.
void CoreAnalytic::LogUserPropertyNumberAscending(const std::string& key) {
  int count = Preferences::GetInt(key) + 1;
  Preferences::SetInt(key, count);
  LogUserProperty(key, count);
}
void CoreAnalytic::LogUserPropertyFloatAdditive(const std::string& key, float value) {
  float sum = Preferences::GetFloat(key) + value;
  Preferences::SetFloat(key, sum);
  LogUserProperty(key, sum);
}

// Rounds up to quarters of a minute, at least one, then merges the longer ones: 0 gives 15 and 31
// gives 45. From 61 to 75 there are five quarters, which give 60; 76 to 105 give 90, and anything
// longer gives 120.
int CoreAnalytic::HelperRoundUpTimeBy15(int seconds) {
  int quarters = (seconds + 14) / 15;
  if (quarters < 5) return std::max(quarters, 1) * 15;
  return quarters == 5 ? 60 : quarters < 8 ? 90 : 120;
}

}  // namespace Varnholt
