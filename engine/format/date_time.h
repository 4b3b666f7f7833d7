/// Points in time and spans of it, in ticks of 100 nanoseconds.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

struct TimeSpan {
  static constexpr int64_t perSecond = 10'000'000, perDay = perSecond * 86'400;
  int64_t ticks = 0;

  static TimeSpan FromSeconds(double seconds) { return {int64_t(std::llround(seconds * perSecond))}; }
  static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86'400); }

  // The whole span in one unit, and its parts as a clock shows them.
  double TotalSeconds() const { return double(ticks) / perSecond; }
  double TotalMinutes() const { return TotalSeconds() / 60; }
  double TotalHours() const { return TotalSeconds() / 3600; }
  int Days() const { return int(ticks / perDay); }
  int Hours() const { return int(ticks / perSecond / 3600 % 24); }
  int Minutes() const { return int(ticks / perSecond / 60 % 60); }
  int Seconds() const { return int(ticks / perSecond % 60); }

  TimeSpan operator+(TimeSpan other) const { return {ticks + other.ticks}; }
  TimeSpan operator-(TimeSpan other) const { return {ticks - other.ticks}; }
  TimeSpan operator-() const { return {-ticks}; }
  auto operator<=>(const TimeSpan&) const = default;
};

class DateTime {
public:
  enum class Kind : uint8_t { Unspecified, Utc, Local };

  DateTime() = default;  // the first moment of year 1
  explicit DateTime(int64_t ticks, Kind kind = Kind::Unspecified) : ticks(ticks), kind(kind) {}
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Kind kind = Kind::Unspecified);

  /// Of the device's clock. The game's own clock is another one, which players can't turn.
  static DateTime UtcNow();
  static DateTime Now() { return UtcNow().ToLocal(); }
  double ToUnix() const;

  int64_t Ticks() const { return ticks; }
  Kind GetKind() const { return kind; }
  DateTime As(Kind other) const { return DateTime(ticks, other); }
  /// Between UTC and the device's time zone; an unspecified time counts as the other one.
  DateTime ToUtc() const;
  DateTime ToLocal() const;

  struct Parts {
    int year, month, day, hour, minute, second, ticks;
  };
  Parts Split() const;
  int Year() const { return Split().year; }
  int Day() const { return Split().day; }
  int Hour() const { return Split().hour; }
  int Minute() const { return Split().minute; }
  int Second() const { return Split().second; }
  int DayOfYear() const;  // 1 to 366
  int DayOfWeek() const;  // 0 is Sunday
  DateTime Date() const { return DateTime(ticks - ticks % TimeSpan::perDay, kind); }

  DateTime operator+(TimeSpan span) const { return DateTime(ticks + span.ticks, kind); }
  DateTime operator-(TimeSpan span) const { return DateTime(ticks - span.ticks, kind); }
  TimeSpan operator-(const DateTime& other) const { return {ticks - other.ticks}; }
  bool operator==(const DateTime& other) const { return ticks == other.ticks; }
  auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }

  /// One signed number for ticks and kind; a local time is kept as UTC.
  int64_t ToBinary() const;
  static std::optional<DateTime> FromBinary(int64_t binary);

  /// "M/d/yyyy H:m:s", "yyyyMMddHHmmss", "ddd, dd MMM yyyy HH:mm:ss 'GMT'": names are English.
  std::string ToText(std::string_view pattern) const;
  /// Exactly by the pattern; none when the text differs.
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);
  std::string ToIso() const;
  /// "2025-01-07T08:05:09.5Z", with an offset or without; a date alone is midnight.
  static std::optional<DateTime> ParseIso(std::string_view text);
  static constexpr const char* http = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";

private:
  int64_t ticks = 0;
  Kind kind = Kind::Unspecified;
};

template <>
struct TextForm<DateTime> {
  static std::string ToText(const DateTime& time) { return time.ToIso(); }
  static bool FromText(DateTime& time, std::string_view text) {
    auto parsed = DateTime::ParseIso(text);
    if (parsed) time = *parsed;
    return parsed.has_value();
  }
};

/// "1.02:03:04.5": days, hours, minutes and seconds; "-" before all of it.
template <>
struct TextForm<TimeSpan> {
  static std::string ToText(const TimeSpan& span);
  static bool FromText(TimeSpan& span, std::string_view text);
};

}  // namespace Engine
