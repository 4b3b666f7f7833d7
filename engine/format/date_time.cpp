/*
 * Turns dates into ticks since the start of year 1 and back, moves them between UTC and the
 * device's time zone, and writes and reads them as text or as one number. `ToText` and `Parse`
 * both follow a pattern through `WalkPattern`, so they agree on what its letters mean; the ISO
 * forms build on these two, and reading a `TimeSpan` builds on `ParseIso`. Calendar arithmetic
 * expects ticks from 0 to `lastTick`, which the parsers and `FromBinary` check. The one shared
 * state is `ticksAhead`, which shifts `UtcNow`.
 */
#include "engine/format/date_time.h"

#include <charconv>
#include <ctime>

#include "engine/format/clock_ahead.h"

namespace Engine {

// Days from the start of year 1 to the start of 1970.
constexpr int64_t unixStart = 719'162 * TimeSpan::perDay;
// The last tick of the year 9999.
constexpr int64_t lastTick = 3'652'059 * TimeSpan::perDay - 1;
constexpr const char* months[] = {"January", "February", "March",     "April",   "May",      "June",
                                  "July",    "August",   "September", "October", "November", "December"};
constexpr const char* weekdays[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

// Days since 0001-01-01, which is day 0: the calendar counts it as -719,162 from 1970.
static int64_t DaysTo(int year, int month, int day) {
  using namespace std::chrono;
  return sys_days(std::chrono::year(year) / month / day).time_since_epoch().count() + 719'162;
}

// Needs ticks of at least 0, since the division rounds towards zero and would put the last day
// before year 1 on day 0 as well.
static std::chrono::year_month_day DateOf(int64_t ticks) {
  return std::chrono::sys_days(std::chrono::days(ticks / TimeSpan::perDay - 719'162));
}

// Checks no ranges: hour 24 gives the next day's midnight. `Parse` checks its parts before it
// comes here.
DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind kind)
    : ticks(DaysTo(year, month, day) * TimeSpan::perDay +
            (hour * int64_t(3600) + minute * 60 + second) * TimeSpan::perSecond),
      kind(kind) {}

static std::atomic<int64_t> ticksAhead = 0;
TimeSpan ClockAhead() { return {ticksAhead}; }
void SetClockAhead(TimeSpan pretended) { ticksAhead = pretended.ticks; }

DateTime DateTime::UtcNow() {
  auto since = std::chrono::system_clock::now().time_since_epoch();
  // A tick is 100 nanoseconds.
  const int64_t ticks = unixStart + std::chrono::duration_cast<std::chrono::nanoseconds>(since).count() / 100;
  return DateTime(ticks, Kind::Utc) + ClockAhead();
}

double DateTime::ToUnix() const { return double(ToUtc().ticks - unixStart) / TimeSpan::perSecond; }

/// What the device's time zone adds to UTC at that moment.
static int64_t ZoneOffset(int64_t ticks, bool isLocal) {
  time_t seconds = (ticks - unixStart) / TimeSpan::perSecond;
  tm parts{};
  tzset();  // the device may have travelled since
  localtime_r(&seconds, &parts);
  // The first offset was found by reading local time as UTC, which can miss near a clock change.
  // Say the zone goes from +1 to +2 hours at 01:00 UTC: local 01:30 on that day is first read as
  // 01:30 UTC and gets +2; asked again at 23:30 UTC the evening before, it gets the right +1.
  if (isLocal) {  // ask again at the moment that was meant
    seconds -= parts.tm_gmtoff;
    localtime_r(&seconds, &parts);
  }
  return parts.tm_gmtoff * TimeSpan::perSecond;
}

DateTime DateTime::ToUtc() const {
  return kind == Kind::Utc ? *this : DateTime(ticks - ZoneOffset(ticks, true), Kind::Utc);
}
DateTime DateTime::ToLocal() const {
  return kind == Kind::Local ? *this : DateTime(ticks + ZoneOffset(ticks, false), Kind::Local);
}

DateTime::Parts DateTime::Split() const {
  auto date = DateOf(ticks);
  // 3,723 seconds into the day are 1:02:03, as 3723 / 3600 is 1, 3723 / 60 % 60 is 2 and 3723 % 60
  // is 3.
  int64_t inDay = ticks % TimeSpan::perDay, seconds = inDay / TimeSpan::perSecond;
  return {int(date.year()),       int(unsigned(date.month())), int(unsigned(date.day())),       int(seconds / 3600),
          int(seconds / 60 % 60), int(seconds % 60),           int(inDay % TimeSpan::perSecond)};
}
int DateTime::DayOfYear() const { return int(ticks / TimeSpan::perDay - DaysTo(Year(), 1, 1)) + 1; }
// Day 0 was a Monday, hence the 1.
int DateTime::DayOfWeek() const { return int((ticks / TimeSpan::perDay + 1) % 7); }

// ---- one number

constexpr int64_t kindBits = int64_t(3) << 62, ticksBits = ~kindBits;

int64_t DateTime::ToBinary() const {
  // A local time goes in as UTC, so it stays the same moment when read in another time zone.
  uint64_t stored = uint64_t((kind == Kind::Local ? ToUtc().ticks : ticks) & ticksBits);
  return int64_t(stored | uint64_t(kind) << 62);
}

std::optional<DateTime> DateTime::FromBinary(int64_t binary) {
  // Shifted without a sign, as a local time makes the number negative. Both 2 and 3 in the top
  // bits count as local.
  auto kind = Kind(std::min<uint64_t>(uint64_t(binary) >> 62, 2));
  int64_t ticks = binary & ticksBits;
  if (ticks > lastTick) return std::nullopt;
  return kind == Kind::Local ? DateTime(ticks, Kind::Utc).ToLocal() : DateTime(ticks, kind);
}

// ---- texts

/// Walks a pattern: `field` gets each letter with how often it stands there, `sign` everything else.
static bool WalkPattern(std::string_view pattern, auto&& field, auto&& sign) {
  for (size_t i = 0; i < pattern.size();) {
    char c = pattern[i];
    if (std::strchr("yMdHhmsft", c)) {
      // A whole run is one field: "yyyy" arrives as 'y' with 4.
      size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
      if (!field(c, int(end - i))) return false;
      // Quotes keep letters from being read as fields, such as the M in 'GMT'. A quote that isn't
      // closed reaches to the end of the pattern.
      i = end;
    } else if (c == '\'') {
      for (++i; i < pattern.size() && pattern[i] != '\''; ++i)
        if (!sign(pattern[i])) return false;
      ++i;
    } else {
      if (!sign(c)) return false;
      ++i;
    }
  }
  return true;
}

static std::string Padded(int number, int digits) {
  std::string text = std::to_string(number);
  return text.size() < size_t(digits) ? std::string(digits - text.size(), '0') + text : text;
}

std::string DateTime::ToText(std::string_view pattern) const {
  Parts p = Split();
  std::string text;
  // Three letters give the short name, more give the full one; 99 is just longer than any name.
  auto name = [](const char* full, int letters) { return std::string(full).substr(0, letters == 3 ? 3 : 99); };
  auto field = [&](char letter, int count) {
    switch (letter) {
      case 'y':
        text += count == 2 ? Padded(p.year % 100, 2) : Padded(p.year, count);
        break;
      case 'M':
        text += count >= 3 ? name(months[p.month - 1], count) : Padded(p.month, count);
        break;
      case 'd':
        text += count >= 3 ? name(weekdays[DayOfWeek()], count) : Padded(p.day, count);
        break;
      case 'H':
        text += Padded(p.hour, count);
        break;
      case 'h':
        // Hours 0 and 12 both show as 12, and 13 as 1: (13 + 11) % 12 + 1.
        text += Padded((p.hour + 11) % 12 + 1, count);
        break;
      case 'm':
        text += Padded(p.minute, count);
        break;
      case 's':
        text += Padded(p.second, count);
        break;
      case 'f':
        // Cut, not rounded: 5,000,000 ticks are "5" with one letter and "500" with three.
        text += Padded(p.ticks, 7).substr(0, count);
        break;
      case 't':
        text += std::string(p.hour < 12 ? "AM" : "PM").substr(0, count);
        break;
    }
    return true;
  };
  WalkPattern(pattern, field, [&](char sign) { return text += sign, true; });
  return text;
}

// Each field and sign takes its part off the front of `text`, so the order of the pattern decides
// and nothing may be left at the end.
std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
  Parts p{1, 1, 1, 0, 0, 0, 0};
  bool isAfternoon = false, hasHalf = false;
  // Takes digits up to `most` and fails below `fewest`: "M" accepts "1" and "12", "MM" needs two
  // digits.
  auto number = [&](int& into, int fewest, int most) {
    int digits = 0;
    for (into = 0; digits < most && digits < int(text.size()) && std::isdigit(text[digits]); ++digits)
      into = into * 10 + text[digits] - '0';
    text.remove_prefix(digits);
    return digits >= fewest;
  };
  auto name = [&](const char* const* names, int count, int letters, int* into) {
    for (int i = 0; i < count; ++i) {
      std::string wanted = std::string(names[i]).substr(0, letters == 3 ? 3 : 99);
      if (!text.starts_with(wanted)) continue;
      text.remove_prefix(wanted.size());
      if (into) *into = i + 1;
      return true;
    }
    return false;
  };
  auto field = [&](char letter, int count) {
    switch (letter) {
      case 'y':
        // A two-digit year belongs to this century: "25" becomes 2025. The sum isn't zero, so it
        // also counts as success.
        return number(p.year, count, std::max(count, 4)) && (count > 2 || (p.year += 2000));
      case 'M':
        return count >= 3 ? name(months, 12, count, &p.month) : number(p.month, count, 2);
      case 'd':
        // The weekday has to be a known name but is not compared with the date.
        return count >= 3 ? name(weekdays, 7, count, nullptr) : number(p.day, count, 2);
      case 'H':
      case 'h':
        return number(p.hour, count, 2);
      case 'm':
        return number(p.minute, count, 2);
      case 's':
        return number(p.second, count, 2);
      case 'f':
        if (!number(p.ticks, count, count)) return false;
        // Scales the fraction to ticks: "5" becomes 5,000,000, "25" becomes 2,500,000.
        for (int i = count; i < 7; ++i) p.ticks *= 10;
        return true;
      default:
        hasHalf = true;
        isAfternoon = text.starts_with('P');
        text.remove_prefix(std::min<size_t>(count, text.size()));
        return true;
    }
  };
  auto sign = [&](char c) {
    if (!text.starts_with(c)) return false;
    text.remove_prefix(1);
    return true;
  };
  if (!WalkPattern(pattern, field, sign) || !text.empty()) return std::nullopt;
  // Waits until the whole pattern is read, as AM or PM may stand before the hour. 12 AM becomes 0,
  // 12 PM stays 12 and 1 PM becomes 13.
  if (hasHalf) p.hour = p.hour % 12 + (isAfternoon ? 12 : 0);
  std::chrono::year_month_day date(std::chrono::year(p.year), std::chrono::month(p.month), std::chrono::day(p.day));
  // `ok` refuses days that the month doesn't have, such as February 30, which the constructor
  // would carry over into March.
  if (!date.ok() || p.year < 1 || p.year > 9999 || p.hour > 23 || p.minute > 59 || p.second > 59) return std::nullopt;
  return DateTime(p.year, p.month, p.day, p.hour, p.minute, p.second) + TimeSpan{p.ticks};
}

std::string DateTime::ToIso() const {
  std::string text = ToText("yyyy-MM-dd'T'HH:mm:ss");
  if (int part = Split().ticks) {
    std::string digits = Padded(part, 7);
    // Drops zeros at the end: 5,000,000 ticks become ".5".
    text += "." + digits.substr(0, digits.find_last_not_of('0') + 1);
  }
  if (kind == Kind::Utc) return text + "Z";
  if (kind == Kind::Unspecified) return text;
  // The sign is written separately so that hours and minutes are both positive: -210 minutes
  // become "-03:30".
  int64_t minutes = (ticks - ToUtc().ticks) / TimeSpan::perSecond / 60;
  return text + (minutes < 0 ? "-" : "+") + Padded(int(std::abs(minutes) / 60), 2) + ":" +
         Padded(int(std::abs(minutes) % 60), 2);
}

std::optional<DateTime> DateTime::ParseIso(std::string_view text) {
  Kind kind = Kind::Unspecified;
  int64_t offset = 0;
  if (text.ends_with('Z') || text.ends_with('z')) {
    kind = Kind::Utc;
    text.remove_suffix(1);
  } else if (text.size() > 16 && (text[text.size() - 6] == '+' || text[text.size() - 6] == '-')) {
    auto zone = Parse(text.substr(text.size() - 5), "HH:mm");
    if (!zone) return std::nullopt;
    // `Parse` puts the time on the first day of year 1; only the time of day is the offset.
    offset = (text[text.size() - 6] == '-' ? -1 : 1) * (zone->ticks % TimeSpan::perDay);
    kind = Kind::Local;
    text.remove_suffix(6);
  }
  std::string pattern = "yyyy-MM-dd";
  // The pattern grows with the text: 10 characters are a date, 16 include hours and minutes, more
  // include seconds.
  if (text.size() > 10) pattern += text[10] == ' ' ? " HH:mm" : "'T'HH:mm";
  if (text.size() > 16) pattern += ":ss";
  size_t point = text.find('.');
  if (point != text.npos) {
    // Keeps the point and up to seven digits; the pattern then gets one 'f' for each.
    text = text.substr(0, point + 8);  // finer than a tick
    pattern += "." + std::string(text.size() - point - 1, 'f');
  }
  auto parsed = Parse(text, pattern);
  if (!parsed) return std::nullopt;
  if (kind != Kind::Local) return parsed->As(kind);
  // The moment is kept, not the offset that was written: "09:05+01:00" is 08:05 UTC, shown in the
  // device's own zone.
  const DateTime utc(parsed->ticks - offset, Kind::Utc), local = utc.ToLocal();
  for (int64_t ticks : {utc.ticks, local.ticks})
    if (ticks < 0 || ticks > lastTick) return std::nullopt;  // the offset led out of the years 1 to 9999
  return local;
}

// ---- spans

std::string TextForm<TimeSpan>::ToText(const TimeSpan& span) {
  // Turned positive first, or each part would carry its own minus.
  if (span.ticks < 0) return "-" + ToText(-span);
  const int part = int(span.ticks % TimeSpan::perSecond);
  std::string text = span.Days() ? std::to_string(span.Days()) + "." : "";
  text += Padded(span.Hours(), 2) + ":" + Padded(span.Minutes(), 2) + ":" + Padded(span.Seconds(), 2);
  // A fraction is written with all seven digits, so 4.5 seconds end in "04.5000000"; `FromText`
  // reads shorter ones too.
  return part ? text + "." + Padded(part, 7) : text;
}

bool TextForm<TimeSpan>::FromText(TimeSpan& span, std::string_view text) {
  const bool isNegative = text.starts_with('-');
  if (isNegative) text.remove_prefix(1);
  int days = 0;
  // A point before the first colon ends the days; one after it starts the fraction, as in
  // "02:03:04.5".
  if (const size_t point = text.find('.'); point < text.find(':')) {
    auto [end, error] = std::from_chars(text.data(), text.data() + point, days);
    // The minus is already off, so a second one, which `from_chars` would accept, is refused here.
    if (error != std::errc() || end != text.data() + point || days < 0) return false;
    text.remove_prefix(point + 1);
  }
  // On the first day of year 1 the ticks are just the time of day, so hours end at 23.
  // "1.02:03:04.5" gives 73,845,000,000 ticks, and the day adds 864,000,000,000.
  auto time = DateTime::ParseIso("0001-01-01T" + std::string(text));
  if (!time) return false;
  span = TimeSpan{time->Ticks() + days * TimeSpan::perDay};
  if (isNegative) span = -span;
  return true;
}

}  // namespace Engine
