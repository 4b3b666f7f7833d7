#include "game/core/time/player_day.h"

#include "game/backend/qov_app.h"
#include "game/core/time/world_time_api.h"

namespace Varnholt::PlayerDay {

using Qov::QovApp;

namespace {

/// The date is ahead on the other side of the world, and may be on a phone whose clock had to guess.
constexpr int mostAhead = 3;
constexpr int lastNumber = 3'652'058, farthestZone = 14 * 60;  // of all; damaged profiles tell others

struct Counted {
  int number = 0, zone = 0;  // since year 1, in minutes before UTC
  bool operator==(const Counted&) const = default;
};

DateTime DateOf(int number) { return DateTime(number * TimeSpan::perDay); }
DateTime In(int zone, const DateTime& utc) { return (utc + TimeSpan::FromMinutes(zone)).As(DateTime::Kind::Local); }
int NumberIn(int zone, const DateTime& utc) { return PlayerDailyReward::DayNumber(In(zone, utc)); }
/// Of the phone, at that moment of the year.
int ZoneAt(const DateTime& utc) { return int((utc.ToLocal() - utc).TotalMinutes()); }

/// What was counted last. Older phones only tell the day of the year.
Counted Last(const VnUserProfile& profile, int date, int zone) {
  Counted last{profile.dailyRewardProfile.dayNumber, profile.dailyRewardProfile.dayZone};
  if (last.number > lastNumber || last.zone != std::clamp(last.zone, -farthestZone, farthestZone)) last = {};
  if (last.number > 0 && DateOf(last.number).DayOfYear() == profile.dayOpenApp) return last;
  for (int number = date + mostAhead; number >= date && number > last.number; --number)
    if (DateOf(number).DayOfYear() == profile.dayOpenApp) return {number, zone};
  return last;
}

Counted Count(const DateTime& utc) {
  const int zone = ZoneAt(utc), date = NumberIn(zone, utc);
  const std::shared_ptr<VnUserProfile>& profile = QovApp::Instance().profile;
  const Counted last = profile ? Last(*profile, date, zone) : Counted();
  if (last.number <= 0) return {date, zone};
  if (!WorldTimeAPI::IsKnown()) return last;                                          // it could be any day
  if (last.number > date + mostAhead && WorldTimeAPI::IsTold()) return {date, zone};  // a wrong clock has counted
  const bool isOver = NumberIn(last.zone, utc) > last.number;
  if (zone > last.zone && date > last.number && !isOver) return last;
  return {std::max(last.number, date), zone};
}
Counted Count() { return Count(WorldTimeAPI::GetCurrentUtcDateTime()); }

/// Where clocks change at midnight, a day may begin at one, or an hour later than it seems.
DateTime BeginningHere(const DateTime& date) {
  DateTime begins = date.As(DateTime::Kind::Local).ToUtc() - TimeSpan::FromHours(2);
  while (begins.ToLocal() < date) begins = begins + TimeSpan::FromMinutes(15);
  return begins;
}

}  // namespace

int Today() { return Date().DayOfYear(); }
int Number() { return Count().number; }
DateTime Date() { return DateOf(Number()); }

DateTime Watch() {
  const DateTime utc = WorldTimeAPI::GetCurrentUtcDateTime();
  const Counted day = Count(utc);
  return std::clamp(In(day.zone, utc), DateOf(day.number), DateOf(day.number + 1) - TimeSpan{1});
}

DateTime ToUtc(const DateTime& onWatch) {
  const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime();
  const int zone = Count(now).zone;
  if (zone != ZoneAt(now)) return (onWatch - TimeSpan::FromMinutes(zone)).As(DateTime::Kind::Utc);
  return onWatch == onWatch.Date() ? BeginningHere(onWatch) : onWatch.As(DateTime::Kind::Local).ToUtc();
}

/// While nobody knows which day it is, the one that was counted last may long be over.
DateTime Tomorrow() {
  const DateTime utc = WorldTimeAPI::GetCurrentUtcDateTime();
  const Counted day = Count(utc);
  return ToUtc(DateOf(std::max(day.number, NumberIn(day.zone, utc)) + 1));
}

void Keep() {
  const std::shared_ptr<VnUserProfile>& profile = QovApp::Instance().profile;
  if (!profile || !WorldTimeAPI::IsKnown()) return;
  PlayerDailyReward& daily = profile->dailyRewardProfile;
  const Counted day = Count();
  if (day == Counted{daily.dayNumber, daily.dayZone}) return;
  daily.dayNumber = day.number, daily.dayZone = day.zone;
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Daily, true);
}

}  // namespace Varnholt::PlayerDay
