/*
 * Works out the current UTC time from the last time the server gave, or takes the device's while
 * there is none or in debug.
 */
#include "game/startup/world_time_api.h"

#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "game/data/core_data.h"

namespace Varnholt {

namespace {

struct ServerTime {
  DateTime fetched;
  double fetchedAt = 0;  // by Time::Real
};
Static<std::optional<ServerTime>> server;

}  // namespace

DateTime WorldTimeAPI::GetCurrentUtcDateTime() {
  bool isDebug = CoreData::Exists() && CoreData::Instance()->globalData.isDebug;
  if (isDebug || !*server) return DateTime::UtcNow();
  // A time of 12:00:00 set at 100 seconds and asked for at 130 gives 12:00:30.
  return (*server)->fetched + TimeSpan::FromSeconds(Time::Real() - (*server)->fetchedAt);
}

void WorldTimeAPI::SetCurrentUtc(const DateTime& now) { *server = ServerTime{now.ToUtc(), Time::Real()}; }

}  // namespace Varnholt
