/*
 * Pins down the text forms of numbers, versions, words and date-times by tables of inputs and
 * exact results. Where a parser exists, it is also fed malformed text, which must give an empty
 * result.
 */
#include <doctest/doctest.h>

#include "engine/format/date_time.h"
#include "engine/format/number.h"

using namespace Engine;

TEST_CASE("numbers by pattern") {
  struct Case {
    double number;
    const char *pattern, *text;
  };
  // Digits are rounded as they are written, halves away from zero: 2.675 gives 2.68 although its
  // binary value lies slightly below. A minus sign doesn't count towards the padding and vanishes
  // when all that remains is zero. A bare percent sign multiplies by 100, an escaped one is only
  // printed.
  for (auto [number, pattern, text] : {
           Case{7, "D2", "07"},
           {123, "D2", "123"},
           {-7, "D2", "-07"},
           {3.14159, "F0", "3"},
           {2.675, "F2", "2.68"},
           {0.5, "F0", "1"},
           {-0.04, "F1", "0.0"},
           {1234567, "N0", "1,234,567"},
           {12.5, "0.##", "12.5"},
           {12, "0.##", "12"},
           {0.1234, "0.0%", "12.3%"},
           {12.345, "0.##\\%", "12.35%"},
           {5, "00", "05"},
           {5.5, "00.00", "05.50"},
           {99.999, "0.##", "100"},
           {0.25, "#.##", ".25"},
           {1e15, "N0", "1,000,000,000,000,000"},
       }) {
    CAPTURE(pattern);
    CHECK(FormatNumber(number, pattern) == text);
  }
  // The first separator stands before the decimals, the second between groups of thousands.
  CHECK(FormatNumber(1234.5, "N1", {',', '.'}) == "1.234,5");
  CHECK(ToText(0.1f) == "0.1");
  CHECK(ToText(1.5f, {',', '.'}) == "1,5");
  // Doubled braces become single ones, and a placeholder without an argument, here {5}, stays as
  // it is.
  CHECK(Format("{1:00}:{0} {{x}} {5}", {"a", 7}) == "07:a {x} {5}");
  CHECK(Format("{0} {0:0.00}", {0.1f}, {',', '.'}) == "0,1 0,10");
  CHECK(ParseNumber(" 1,234.5 ") == 1234.5);
  CHECK(!ParseNumber("12a"));
}

TEST_CASE("versions: an absent part is below any present one") {
  CHECK(Version::Parse("0.6") < Version::Parse("0.6.0"));
  CHECK(Version::Parse("0.5.9") < Version::Parse("0.6"));
  // Parts compare as whole numbers, so 10 is above 9, which a comparison of text would turn
  // around.
  CHECK(Version::Parse("1.10") > Version::Parse("1.9.7"));
  for (const char* bad : {"", "1", "1.", "1.a", "1.2.3.4.5", "-1.2"}) CHECK(!Version::Parse(bad));
}

TEST_CASE("letters of every alphabet") {
  CHECK(TitleCase("gOLD rush-hour, don't") == "Gold Rush-Hour, Don't");
  CHECK(ToUpper("đảo mây, стрелок") == "ĐẢO MÂY, СТРЕЛОК");
  CHECK(SplitWords("Hello, World_1!") == std::vector<std::string>{"Hello", "World_1"});
  // Bytes that form no valid UTF-8 pass through unchanged.
  CHECK(ToLower("\xff\xc3") == "\xff\xc3");
}

TEST_CASE("date-times as text, as one number, and back") {
  DateTime time(2025, 1, 7, 15, 5, 9, DateTime::Kind::Utc);
  struct Case {
    const char *pattern, *text;
  };
  for (auto [pattern, text] : {Case{"M/d/yyyy H:m:s", "1/7/2025 15:5:9"},
                               {"yyyyMMddHHmmss", "20250107150509"},
                               {DateTime::http, "Tue, 07 Jan 2025 15:05:09 GMT"}}) {
    CHECK(time.ToText(pattern) == text);
    CHECK(DateTime::Parse(text, pattern) == time);
  }
  // Small hh counts twelve hours, so 15 becomes 03; this pattern can't be read back without loss.
  CHECK(time.ToText("yyyyMMddhhmmss") == "20250107030509");
  CHECK(time.DayOfYear() == 7);
  CHECK(time.DayOfWeek() == 2);
  CHECK(time.ToIso() == "2025-01-07T15:05:09Z");
  CHECK(DateTime::ParseIso("2025-01-07T17:05:09.25+02:00")->ToUtc() == time + TimeSpan::FromSeconds(0.25));
  // The last two are well formed, but their offsets move the moment past the year 9999 or before
  // the year 1 in UTC.
  for (const char* bad : {"2025-02-30", "2025-1-7", "yesterday", "2025-01-07T25:00:00Z", "",
                          "9999-12-31T23:59:59-14:00", "0001-01-01T00:00:00+14:00"})
    CHECK(!DateTime::ParseIso(bad));

  // The kind shares the number with the ticks: bit 62 marks UTC, and local times set the sign bit,
  // which makes them negative.
  CHECK(time.ToBinary() == (time.Ticks() | int64_t(1) << 62));
  DateTime local = time.ToLocal();
  CHECK(local.ToBinary() < 0);
  CHECK(DateTime::FromBinary(local.ToBinary())->ToUtc() == time);
  CHECK(DateTime::FromBinary(time.ToBinary())->GetKind() == DateTime::Kind::Utc);
  CHECK(!DateTime::FromBinary(INT64_MAX));
}
