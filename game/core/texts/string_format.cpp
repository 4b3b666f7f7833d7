/*
 * Writes countdowns, dates and numbers as text and reads the latter two back. Countdowns with days
 * take their layout from localized texts, the shorter ones from fixed patterns. Dates share one
 * pattern table for both directions, and numbers one English culture, so that writing and reading
 * agree.
 */
#include "game/core/texts/string_format.h"

#include "game/core/texts/localization_manager.h"

namespace Varnholt::StringFormat {

std::string FormatTime(FomatTime format, int64_t seconds) {
  if (seconds <= 0) return Localized("TIME_EXPIRED");
  // Each of these is the whole time in that unit, and the cases cut off what a larger shown unit
  // already covers. 90061 seconds are 1 day, 25 hours or 1501 minutes: HaMaS shows "25:01:01", MaS
  // "1501:01".
  int64_t days = seconds / 86'400, hours = seconds / 3600, minutes = seconds / 60;
  switch (format) {
    case FomatTime::MaS:
      return Format("{0:00}:{1:00}", {minutes, seconds % 60});
    case FomatTime::HaMaS:
      return Format("{0:00}:{1:00}:{2:00}", {hours, minutes % 60, seconds % 60});
    case FomatTime::DaHaMaS:
      return Localized("TIME_DaHaMaS", {days, hours % 24, minutes % 60, seconds % 60});
    case FomatTime::DaHaM:
      return Localized("TIME_DaHaM", {days, hours % 24, minutes % 60});
    case FomatTime::DaH:
      return Localized("TIME_DaH", {days, hours % 24});
  }
  throw std::invalid_argument("Format không hợp lệ hoặc chưa code");
}

static const char* PatternOf(DateTimeFormat format) {
  switch (format) {
    case DateTimeFormat::OnlyDate:
      return "M/d/yyyy";
    case DateTimeFormat::OnlyTime:
      return "H:m:s";
    case DateTimeFormat::DateAndTime:
      return "M/d/yyyy H:m:s";
  }
  throw std::invalid_argument("Chưa code định dạng này");
}

std::string DateTimeToString(const DateTime& time, DateTimeFormat format) { return time.ToText(PatternOf(format)); }

DateTime StringToDateTime(std::string_view timeString, DateTimeFormat format) {
  std::string pattern = PatternOf(format);
  std::optional<DateTime> time = DateTime::Parse(timeString, pattern);
  // Slashes are tried first, then the same pattern with dashes, so "3-5-2024" is read too.
  std::replace(pattern.begin(), pattern.end(), '/', '-');
  if (!time) time = DateTime::Parse(timeString, pattern);
  if (time) return *time;
  if (format == DateTimeFormat::DateAndTime) return DateTime::Now();
  // Asked for again, since `pattern` holds dashes by now.
  throw std::invalid_argument("\"" + std::string(timeString) + "\" is not written like " + PatternOf(format));
}

const Culture& GetNumberFormat() {
  static const Culture english = Culture::OfLanguage("en");
  return english;
}

std::string FormatNumber(std::string_view format, std::initializer_list<FormatArgument> arguments) {
  return Format(format, arguments, GetNumberFormat());
}

float FloatFromString(std::string_view text) {
  float result = 0;
  if (!TryFloatFromString(text, result)) throw std::invalid_argument("\"" + std::string(text) + "\" is not a number");
  return result;
}

bool TryFloatFromString(std::string_view text, float& result) {
  std::optional<double> number = ParseNumber(text, GetNumberFormat());
  // On failure `result` keeps what the caller had in it.
  if (number) result = float(*number);
  return number.has_value();
}

}  // namespace Varnholt::StringFormat
