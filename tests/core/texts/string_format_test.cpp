/*
 * Checks how times and numbers become text and are read back, and how a countdown keeps a label up
 * to date. Formatting of durations needs the game's text table, while stored dates and numbers
 * must not depend on the current language at all. The countdown test sets the world clock and
 * moves it with the loop, so each label text follows from the seconds passed.
 */
#include "game/core/texts/string_format.h"

#include "game/core/time/event_time_countdown_helper.h"
#include "game/core/time/game_helper.h"
#include "game/core/time/world_time_api.h"
#include "tests/core/texts/text_table.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;
using StringFormat::DateTimeFormat;

TEST_CASE("countdown texts") {
  DataFolder folder;
  TestLoop loop;
  UseTextTable();
  struct Case {
    FomatTime format;
    int64_t seconds;
    const char* text;
  };
  // 90061 seconds are one day, one hour, one minute and one second, so without a day field the
  // hours read 25. 86340 is one minute short of a day. Zero and less give "Expired!", even with
  // format number 7.
  for (auto [format, seconds, text] : {
           Case{FomatTime::MaS, 59, "00:59"},
           {FomatTime::MaS, 6000, "100:00"},
           {FomatTime::HaMaS, 90061, "25:01:01"},
           {FomatTime::DaHaMaS, 90061, "01d 01h:01m:01s"},
           {FomatTime::DaHaM, 86340, "00d:23h:59m"},
           {FomatTime::DaH, 90061, "01d 01h"},
           {FomatTime::DaH, 0, "Expired!"},
           {FomatTime(7), -1, "Expired!"},
       })
    CHECK(StringFormat::FormatTime(format, seconds) == text);
  // With time left, a format number that isn't known throws.
  CHECK_THROWS(StringFormat::FormatTime(FomatTime(5), 1));
}

TEST_CASE("stored times and numbers read the same after a change of language") {
  DateTime time(2024, 3, 5, 7, 8, 9);
  Culture before = Culture::Current();
  // German writes dates and decimals differently, so a conversion that followed the current
  // culture would fail below. Single digits in the date show that nothing is padded.
  Culture::SetCurrent(Culture::OfLanguage("de"));
  CHECK(StringFormat::DateTimeToString(time, DateTimeFormat::DateAndTime) == "3/5/2024 7:8:9");
  CHECK(StringFormat::DateTimeToString(time, DateTimeFormat::OnlyDate) == "3/5/2024");
  for (const char* text : {"3/5/2024 7:8:9", "3-5-2024 7:8:9"})
    CHECK(StringFormat::StringToDateTime(text, DateTimeFormat::DateAndTime) == time);
  CHECK(StringFormat::StringToDateTime("3-5-2024", DateTimeFormat::OnlyDate) == time.Date());
  CHECK(StringFormat::StringToDateTime("7:8:9", DateTimeFormat::OnlyTime).Minute() == 8);
  // "?" is read as the present moment, while other unreadable text throws.
  CHECK((DateTime::Now() - StringFormat::StringToDateTime("?", DateTimeFormat::DateAndTime)).TotalSeconds() < 5);
  CHECK_THROWS(StringFormat::StringToDateTime("yesterday", DateTimeFormat::OnlyDate));

  CHECK(StringFormat::FormatNumber("{0:N1} {1}", {1234.5, 0.5f}) == "1,234.5 0.5");
  // The comma only groups digits: 1,234.5 times ten, with the sign, is -12345.
  CHECK(StringFormat::FloatFromString("-1,234.5e1") == -12345);
  CHECK_THROWS(StringFormat::FloatFromString("much"));
  float kept = 3;
  CHECK(!StringFormat::TryFloatFromString("much", kept));
  // A failed try leaves the caller's value as it was.
  CHECK(kept == 3);
  // The culture is shared by the whole program, so later tests would otherwise run in German.
  Culture::SetCurrent(before);
}

TEST_CASE("a countdown follows game time, then calls back") {
  TestLoop loop;
  WorldTimeAPI::SetCurrentUtc(DateTime(2025, 1, 1, 0, 0, 0, DateTime::Kind::Utc));
  Label* label = NewNode("label")->Add<Label>();
  bool isOver = false;
  // Part seconds are cut off: 2.5 left reads 00:02, and 1.4 left after the next 1.1 seconds reads
  // 00:01.
  EventTimeCountdownHelper::CountdownUTCTime(WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromSeconds(2.5), label,
                                             FomatTime::MaS, 1, "in {0}", [&] { isOver = true; });
  CHECK(label->Text() == "in 00:02");
  // The label's own pause stops game time, so five seconds of the loop change nothing.
  GameHelper::PauseGlobal(*label);
  loop.Pass(5);
  CHECK(label->Text() == "in 00:02");
  GameHelper::ResetTimeScale();
  loop.Pass(1.1f);
  CHECK(label->Text() == "in 00:01");
  loop.Pass(1);
  // Below one second the label shows 00:00:00 whatever the format, but the callback waits for the
  // real end.
  CHECK(label->Text() == "in 00:00:00");
  CHECK(!isOver);  // half a second is left
  loop.Pass(1);
  CHECK(isOver);

  // An end that is already past is shown at once, as zeros and not as the "Expired!" of
  // FormatTime.
  EventTimeCountdownHelper::CountdownTime(WorldTimeAPI::GetCurrentDateTime() - TimeSpan{1}, label, FomatTime::DaH);
  CHECK(label->Text() == "00:00:00");
}
