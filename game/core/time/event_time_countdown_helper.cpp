/*
 * Runs a countdown as a routine on the label that shows it. The clock is read once, for the
 * seconds left. From then on only waits and frameless time are subtracted, so a later correction
 * of the clock doesn't move the end.
 */
#include "game/core/time/event_time_countdown_helper.h"

#include "engine/time/clock.h"
#include "game/core/time/world_time_api.h"

namespace Varnholt::EventTimeCountdownHelper {

constexpr const char* over = "00:00:00";

/// Seconds that passed without a frame: the app was in the background.
static double Missed() { return Time::Real() - Time::Unscaled(); }

static Routine Countdown(Label& label, double left, FomatTime format, int interval, std::string frame,
                         std::function<void()> callback) {
  auto show = [&](const std::string& time) { label.SetText(frame.empty() ? time : Format(frame, {time})); };
  for (double missed = Missed(); left > 0; left -= interval) {
    // Below one second the cast gives 0, for which FormatTime would return the expired text.
    show(left < 1 ? over : StringFormat::FormatTime(format, int64_t(left)));
    co_await Seconds(float(interval));
    // Only the growth since the last round counts: with 100 left, an interval of 1 and 30 seconds
    // away, 70 remain here and 69 after the loop's own step.
    const double before = std::exchange(missed, Missed());
    left -= missed - before;
  }
  // An end that already lies in the past skips the loop, yet still shows this and calls back.
  show(over);
  if (callback) callback();
}

RoutineHandle CountdownTime(const DateTime& timeEnd, Label* txtShow, FomatTime formatTime, int countDownInterval,
                            std::string formatText, std::function<void()> callback) {
  double left = (timeEnd - WorldTimeAPI::GetCurrentDateTime()).TotalSeconds();
  return txtShow->StartRoutine(
      Countdown(*txtShow, left, formatTime, countDownInterval, std::move(formatText), std::move(callback)));
}

RoutineHandle CountdownUTCTime(const DateTime& timeEnd, Label* txtShow, FomatTime formatTime, int countDownInterval,
                               std::string formatText, std::function<void()> callback) {
  double left = (timeEnd - WorldTimeAPI::GetCurrentUtcDateTime()).TotalSeconds();
  return txtShow->StartRoutine(
      Countdown(*txtShow, left, formatTime, countDownInterval, std::move(formatText), std::move(callback)));
}

}  // namespace Varnholt::EventTimeCountdownHelper
