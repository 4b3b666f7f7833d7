/// Times and numbers as texts: what countdowns show, and how points in time are stored.
#pragma once
#include "engine/format/date_time.h"
#include "engine/format/number.h"
#include "game/core/names.h"

namespace Varnholt {

/// Units of a countdown, from the largest to the smallest that is shown.
ENUM(FomatTime, MaS, HaMaS, DaHaMaS, DaHaM, DaH)

namespace StringFormat {

enum class DateTimeFormat { OnlyDate, OnlyTime, DateAndTime };

/// "01d 01h:01m:01s"; "Expired!" when nothing is left.
std::string FormatTime(FomatTime format, int64_t seconds);

/// "3/5/2024 7:8:9", whatever the device's language.
std::string DateTimeToString(const DateTime& time, DateTimeFormat format);
/// Also reads dates with "-". A date with a time that can't be read counts as now; the other two formats throw.
DateTime StringToDateTime(std::string_view timeString, DateTimeFormat format);

// Numbers as English writes them, whatever the device's language.
const Culture& GetNumberFormat();
std::string FormatNumber(std::string_view format, std::initializer_list<FormatArgument> arguments);
float FloatFromString(std::string_view text);  // throws when it is none
bool TryFloatFromString(std::string_view text, float& result);

}  // namespace StringFormat
}  // namespace Varnholt
