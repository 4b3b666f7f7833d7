#include "game/core/time/world_time_api.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "engine/format/number.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "engine/time/device_clock.h"
#include "game/core/files/network_utils.h"
#include "game/data/saves/core_data.h"

namespace Varnholt {

constexpr float longestWait = 10;        // seconds
constexpr float secondsUntilRetry = 60;  // while nobody answers
constexpr const char* dateAndTime = "yyyy-MM-dd HH:mm:ss";
constexpr const char* clockKey = "game_clock";

namespace {

/// What the device keeps of it.
struct KnownTime {
  DateTime time;         // it has surely come,
  double sinceBoot = 0;  // when the device's own clock stood there,
  std::string boot;      // after this start
  TimeSpan lead;         // as far as the device's date has led beyond
  DateTime reached;      // it was shown once, and never less will be
  bool isTold = false;   // by a server, since that start
  FIELDS(KnownTime, time, sinceBoot, boot, lead, reached, isTold)
};

struct Clock : KnownTime {
  bool isSet = false;
  bool isGuess = false;  // nobody has relied on it

  DateTime Sure() const { return time + TimeSpan::FromSeconds(Time::SinceBoot() - sinceBoot); }
  DateTime Now() const { return std::max(Sure() + lead, reached); }

  void Set(const DateTime& surely, TimeSpan further, const DateTime& atLeast) {
    time = surely, lead = further, reached = atLeast;
    sinceBoot = Time::SinceBoot(), boot = Time::BootId();
    isSet = true, isGuess = false;
  }
  void Keep() {
    Set(Sure(), lead, reached);
    Preferences::SetText(clockKey, ToJson<KnownTime>(*this));
  }
  void Recall();
};
Static<Clock> clock;

std::optional<KnownTime> Kept() try {
  if (Preferences::Has(clockKey)) return FromJson<KnownTime>(Preferences::GetText(clockKey));
  return {};
} catch (const DataError&) {
  return {};
}

/// After a start of the device nobody knows how long it was off.
void Clock::Recall() {
  const std::optional<KnownTime> kept = Kept();
  if (!kept) {
    Set(DateTime::UtcNow(), {}, {});
    isGuess = true;
    return;
  }
  static_cast<KnownTime&>(*this) = *kept;
  isSet = true;
  if (boot == Time::BootId()) return;
  const DateTime surely = time + TimeSpan::FromSeconds(Time::SinceBoot());
  Set(surely, std::clamp(DateTime::UtcNow() - surely, TimeSpan(), WorldTimeAPI::longestLead),
      std::max(time + lead, reached));
  isGuess = true;
  isTold = false;
}

}  // namespace

DateTime WorldTimeAPI::GetCurrentUtcDateTime() {
  const bool isDebug = CoreData::Exists() && CoreData::Instance()->globalData.isDebug;
  return isDebug || !clock->isSet ? DateTime::UtcNow() : clock->Now();
}

bool WorldTimeAPI::IsTold() { return !Exists() || clock->isTold; }

void WorldTimeAPI::SetCurrentUtc(const DateTime& now) { clock->Set(now.ToUtc(), {}, {}); }

void WorldTimeAPI::OnWake() {
  Singleton::OnWake();
  if (!clock->isSet) clock->Recall();
  isTimeLoaded = clock->isTold;
}

void WorldTimeAPI::OnPause(bool isAway) {
  if (isAway && isTimeLoaded) clock->Keep();
}
void WorldTimeAPI::OnQuit() { OnPause(true); }

/// A server's answer to a wrong one, or a date years off, may have led further than a day: that counts for nothing.
void WorldTimeAPI::Hear(const DateTime& utc) {
  const DateTime shown = clock->isGuess ? clock->reached : clock->Now();
  clock->Set(utc, {}, std::min(shown, utc + longestLead));
  clock->isTold = isHeard = true;
}

Task<> WorldTimeAPI::GetRealTime() {
  for (; IsAlive() && !isHeard; co_await RealSeconds(secondsUntilRetry)) {
    co_await GetFromGoogle();
    if (IsAlive() && !isHeard) co_await GetFromCloud();
    if (!IsAlive()) co_return;
    clock->Keep();
    Preferences::FlushInBackground();
    isTimeLoaded = true;
  }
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
  if (request.Result() != WebResult::Success) co_return Log("Failed to reach Google: " + request.Error());
  const std::string date = request.Header("Date");
  if (date.empty()) co_return Log("Date header not found.");
  const std::optional<DateTime> time = DateTime::Parse(date, DateTime::http);
  if (!time) co_return LogError("Failed to parse date string: " + date);
  const DateTime utc = time->As(DateTime::Kind::Utc);
  Hear(utc);
  Log("Real UTC Time from Google HEAD: " + time->ToText(dateAndTime));
  Log("GMT Time: " + time->ToText(dateAndTime));
  Log("local time :" + utc.ToLocal().ToText(dateAndTime));
}

static DateTime ReadServerTime(std::string_view answer) {
  const std::string utc = FromJson<ServerTimeResponse>(answer).utc;
  const std::optional<DateTime> time = DateTime::ParseIso(utc);
  if (!time) throw DataError("\"" + utc + "\" is no time");
  Log("Real UTC Time from cloud: " + time->ToUtc().ToText(dateAndTime));
  Log("📍 Local Time: " + time->ToLocal().ToText(dateAndTime));
  return time->ToUtc();
}

Task<> WorldTimeAPI::GetFromCloud() {
  const WebRequest request = co_await AskForTime(cloudTimeFuncUrl, "GET");
  if (request.Result() != WebResult::Success)
    Log("Request failed: " + request.Error());
  else
    try {
      Hear(ReadServerTime(request.Text()));
    } catch (const std::exception& error) {
      LogError(std::string("Server time: ") + error.what());
    }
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
