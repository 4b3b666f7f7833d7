/*
 * Shifts the time that the game, the device and the backend go by, and the zone it is told in. A
 * move adds a span to the clock's lead over the device and passes the same span on the device;
 * setting a date works out that span first and then moves by it. Hours by which a player turned
 * the phone are in that lead too, but no time has passed for them, so `turned` keeps them apart.
 * The steps at the end are thin wrappers, and the reboot is the one that closes and opens the game
 * around its work.
 */
#include "tests/drivers/clocks.h"

#include <ctime>

#include "engine/base/log.h"
#include "engine/format/clock_ahead.h"
#include "engine/net/web_request.h"
#include "engine/time/device_clock.h"
#include "game/core/time/world_time_api.h"
#include "server/backend.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/first_morning.h"

namespace Varnholt {

constexpr float longestAnswer = 20;  // seconds

/// How far players have turned the phone's date away from the time.
static TimeSpan turned;

/// Where frames don't wait for the device, the game's clock runs ahead of it.
void LetClocksCatchUp() { SetClockAhead(ClockAhead() + TimeSpan::FromSeconds(Time::LetDeviceCatchUp())); }

// Requests are waited for before anything moves, and the clock catches up with the frames next, so
// that the span is added to a clock that is up to date.
void MoveClocks(TimeSpan span) {
  if (WorldTimeAPI::Exists()) WaitForRequests(longestAnswer);  // one of them may bring the time of before
  LetClocksCatchUp();
  SetClockAhead(ClockAhead() + span);
  Time::PassOnDevice(span.TotalSeconds());
}

void SetClocks(const DateTime& time) {
  LetClocksCatchUp();
  // The phone shows the real time plus `turned`, which has to come off before the difference is
  // taken. With the phone turned 24 hours ahead and showing Tuesday 10:00 it is really Monday
  // 10:00, so Wednesday 10:00 is 48 hours away, not 24.
  MoveClocks(time.ToUtc() - (DateTime::UtcNow() - turned));
  if (WorldTimeAPI::Exists()) WorldTimeAPI::SetCurrentUtc(time);
}

void BeginInTheMorning() {
  // Before SetClocks, which reckons with it: otherwise the phone would show the morning plus what
  // a player had turned.
  turned = {};
  SetClocks(firstMorning);
}

// ---- where the phone is

constexpr const char* zoneOfMachine = ":/etc/localtime";

/// From the beginning on, so that later ones only take its place: other threads may be reading.
static const int hasZone = setenv("TZ", zoneOfMachine, false);
// Has to stay below `hasZone`: statics of one file are set up in their order, and without TZ
// getenv gives null, from which no string can be made.
static const std::string firstZone = getenv("TZ");

/// "+9" and "-3:30" as the C library writes them: with what is to be added to get UTC.
static std::string ZoneText(const std::string& place) {
  // Names of places pass unchanged, and so does an empty text.
  if (place.empty() || !std::strchr("+-", place[0])) return place;
  // "+9" becomes "<+09>-9" and "-3:30" becomes "<-03>+3:30": the name in brackets keeps the sign,
  // the offset behind it has the opposite one.
  const std::string hours = place.substr(1), sign = place[0] == '+' ? "-" : "+";
  return "<" + std::string(1, place[0]) + (hours.size() < 2 || hours[1] == ':' ? "0" : "") +
         hours.substr(0, hours.find(':')) + ">" + sign + hours;
}

void SetTimeZone(const std::string& place) {
  setenv("TZ", place.empty() ? firstZone.c_str() : ZoneText(place).c_str(), true);
  tzset();
}

void TurnPhoneClock(Server::Backend& backend, TimeSpan span) {
  SetClockAhead(ClockAhead() + span);
  turned = turned + span;
  // The backend goes by the shifted clock as well, so what the phone gains is taken off there: 24
  // hours forward here are 24 back for it.
  backend.PassTime(-span);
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
  // Read in the phone's zone: after "zone +9", 23:59 is 14:59 in UTC.
  SetClocks(time->As(DateTime::Kind::Local));
});

static const StepForm anyZoneStep("zone anywhere", "in one of some, by the seed", [](Testbed& game, const Step&) {
  constexpr const char* places[] = {"Europe/Berlin",    "America/New_York", "Asia/Tokyo", "Asia/Kolkata",
                                    "Pacific/Auckland", "Pacific/Honolulu", "+14",        "-11"};
  const std::string place = places[game.Any(std::size(places))];
  // The draw depends on the seed, so the log has to tell which zone a run had.
  Log("the phone is in " + place);
  SetTimeZone(place);
});
static const StepForm zoneStep("zone PLACE", "the phone is in that time zone from now on: Asia/Tokyo, +9 or -3:30",
                               [](Testbed&, const Step& step) { SetTimeZone(step.texts[0]); });
static const StepForm turnStep("turn-clock N",
                               "the player sets the phone's own clock by so many hours; no time has passed",
                               [](Testbed& game, const Step& step) {
                                 TurnPhoneClock(game.Backend(), TimeSpan::FromHours(step.numbers[0]));
                               });

static const StepForm rebootStep("reboot", "the phone goes off and on again, and the game begins anew",
                                 [](Testbed& game, const Step&) {
                                   if (game.IsOpen()) game.Close();
                                   Time::RebootDevice();
                                   game.Open();
                                 });

}  // namespace Varnholt
