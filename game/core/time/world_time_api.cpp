#include "game/core/time/world_time_api.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/format/number.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "game/core/files/network_utils.h"
#include "game/data/saves/core_data.h"

namespace Varnholt {

constexpr float longestWait = 10;  // seconds
constexpr const char* dateAndTime = "yyyy-MM-dd HH:mm:ss";

static Static<std::optional<DateTime>> _currentUtcTime;  // at the start of the app

DateTime WorldTimeAPI::GetCurrentUtcDateTime() {
  const bool isDebug = CoreData::Exists() && CoreData::Instance()->globalData.isDebug;
  if (isDebug || !*_currentUtcTime) return DateTime::UtcNow();
  return **_currentUtcTime + TimeSpan::FromSeconds(Time::Real());
}

void WorldTimeAPI::SetCurrentUtc(const DateTime& now) {
  *_currentUtcTime = now.ToUtc() - TimeSpan::FromSeconds(Time::Real());
}

void WorldTimeAPI::OnWake() {
  Singleton::OnWake();
  if (!*_currentUtcTime) SetCurrentUtc(DateTime::UtcNow());
}

Task<> WorldTimeAPI::GetRealTime() {
  co_await GetFromGoogle();
  if (!isTimeLoaded) co_await GetFromCloud();
}

/// An answer that came while the app was away has waited there: its time is over, and it is asked for anew.
static Task<WebRequest> AskForTime(std::string url, const char* method) {
  for (;;) {
    WebRequest request(NetworkUtils::FullAddress(url), method);
    request.timeout = longestWait;
    const auto sent = Time::Real();
    co_await request.Send();
    if (request.Result() != WebResult::Success || Time::Real() - sent <= longestWait) co_return request;
  }
}

Task<> WorldTimeAPI::GetFromGoogle() {
  const WebRequest request = co_await AskForTime(googleUrl, "HEAD");
  isTimeLoaded = false;
  if (request.Result() != WebResult::Success) co_return Log("Failed to reach Google: " + request.Error());
  const std::string date = request.Header("Date");
  if (date.empty()) co_return Log("Date header not found.");
  const std::optional<DateTime> time = DateTime::Parse(date, DateTime::http);
  if (!time) co_return LogError("Failed to parse date string: " + date);
  const DateTime utc = time->As(DateTime::Kind::Utc);
  SetCurrentUtc(utc);
  Log("Real UTC Time from Google HEAD: " + time->ToText(dateAndTime));
  Log("GMT Time: " + time->ToText(dateAndTime));
  Log("local time :" + utc.ToLocal().ToText(dateAndTime));
  isTimeLoaded = true;
}

static void ReadServerTime(std::string_view answer) {
  const std::string utc = FromJson<ServerTimeResponse>(answer).utc;
  const std::optional<DateTime> time = DateTime::ParseIso(utc);
  if (!time) throw DataError("\"" + utc + "\" is no time");
  WorldTimeAPI::SetCurrentUtc(*time);
  Log("Real UTC Time from cloud: " + time->ToUtc().ToText(dateAndTime));
  Log("📍 Local Time: " + time->ToLocal().ToText(dateAndTime));
}

Task<> WorldTimeAPI::GetFromCloud() {
  const WebRequest request = co_await AskForTime(cloudTimeFuncUrl, "GET");
  if (request.Result() != WebResult::Success)
    Log("Request failed: " + request.Error());
  else
    try {
      ReadServerTime(request.Text());
    } catch (const std::exception& error) {
      LogError(std::string("Server time: ") + error.what());
    }
  isTimeLoaded = true;
}

void WorldTimeAPI::DebugDateTime() {
  const DateTime::Parts now = GetCurrentDateTime().Split();
  Log(Format("date:{0}, {1}, {2}, {3} ", {now.day, now.month, now.year, now.hour}, Culture::invariant));
}

std::string WorldTimeAPI::GetWindowsTimeZoneId(const std::string& ianaTimeZone) {
  const bool isSouthEastAsia = ianaTimeZone == "Asia/Bangkok" || ianaTimeZone == "Asia/Ho_Chi_Minh";
  return isSouthEastAsia ? "SE Asia Standard Time" : ianaTimeZone;
}

}  // namespace Varnholt
