#include "tests/drivers/clocks.h"

#include "engine/format/clock_ahead.h"
#include "engine/net/web_request.h"
#include "game/core/time/world_time_api.h"
#include "server/backend.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

constexpr float longestAnswer = 20;  // seconds

void SetClocks(const DateTime& time) {
  if (WorldTimeAPI::Exists()) WaitForRequests(longestAnswer);  // one of them may bring the time of before
  SetClockAhead(ClockAhead() + (time.ToUtc() - DateTime::UtcNow()));
  if (WorldTimeAPI::Exists()) WorldTimeAPI::SetCurrentUtc(time);
}

/// Where frames don't wait for the device, the game's clock runs ahead of it.
void LetClocksCatchUp() {
  const TimeSpan behind = WorldTimeAPI::GetCurrentUtcDateTime() - DateTime::UtcNow();
  if (behind > TimeSpan()) SetClockAhead(ClockAhead() + behind);
}

void MoveClocks(TimeSpan span) {
  LetClocksCatchUp();
  SetClocks(DateTime::UtcNow() + span);
}

void BeginInTheMorning() {
  const DateTime now = DateTime::Now();
  SetClocks(now.Date() + TimeSpan::FromHours(10));
}

static const StepForm closeStep("close", "the game quits; the backend and the clocks go on",
                                [](Testbed& game, const Step&) { game.Close(); });
static const StepForm openStep("open", "it begins again", [](Testbed& game, const Step&) { game.Open(); });
static const StepForm waitDaysStep("wait-days N", "all clocks move on, with the game open or closed",
                                   [](Testbed&, const Step& step) { MoveClocks(TimeSpan::FromDays(step.numbers[0])); });
static const StepForm waitHoursStep("wait-hours N", "the same; 0.5 is half an hour", [](Testbed&, const Step& step) {
  MoveClocks(TimeSpan::FromHours(step.numbers[0]));
});
static const StepForm wrongClockStep("backend clock N days off", "of its machine; no time passes, and -N puts it right",
                                     [](Testbed& game, const Step& step) {
                                       game.Backend().TurnClock(TimeSpan::FromDays(step.numbers[0]));
                                     });
static const StepForm clockStep("clock DATE TIME", "sets all clocks: 2027-12-31 23:59", [](Testbed&, const Step& step) {
  const auto time = DateTime::Parse(step.texts[0] + " " + step.texts[1], "yyyy-MM-dd HH:mm");
  if (!time) throw Problem("date and time are written 2027-12-31 23:59");
  SetClocks(time->As(DateTime::Kind::Local));
});

}  // namespace Varnholt
