/*
 * Counts a battle's time down on an optional label and then runs the end callbacks. Init stores
 * time, label and callbacks and shows the first figure, but nothing runs until ManualStart. The
 * routine then takes whole seconds off the shared time field and hands over to a stretch counted
 * in hundredths, whose end leads to the same method that callers use to end it early.
 */
#include "game/battle/hud/count_down_clock_controller.h"

#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "engine/ui/label.h"

namespace Varnholt {

constexpr int lastWholeSecond = 4;  // it shows only for half of one
// At 60 frames a second the 250 steps take about 4.2 seconds.
constexpr int lastStretch = 250;    // hundredths, each of which lasts a usual frame
constexpr float usualFrame = 1 / 60.0f;
constexpr int firstUrgentSecond = 10;
constexpr Color urgentRed{1, 0.36f, 0.3f, 1};  // a pure one can't be read on a dark plate

void CountDownClockController::Init(int time, const Ref<Label>& clockText, const std::string& startText,
                                    Callback<> onEnd) {
  SetGameTime(time);
  _clockText = clockText;
  _startText = startText;
  _onEnd.push_back(std::move(onEnd));
  ShowSeconds();
}

// An earlier run is stopped first, or two routines would count down the same field.
void CountDownClockController::ManualStart() {
  if (_currentTime <= 0) return;
  running.Stop();
  running = StartRoutine(IEDisplayClock());
}

// The list is emptied before its callbacks run, so a second call finds none, and what a callback
// adds through Init is kept for the next end.
void CountDownClockController::EndGameWhenTimeOut() {
  running.Stop();
  _currentTime = 0;
  for (const Callback<>& onEnd : std::exchange(_onEnd, {})) onEnd();
}

Routine CountDownClockController::IEDisplayClock() {
  // From 6 it shows 6, 5 and 4, with a second after each of the first two, and leaves the loop at
  // 3. A time of 4 or less goes straight to the half second. The field is read anew each round, so
  // SetGameTime also works on a running clock.
  for (ShowSeconds(); --_currentTime >= lastWholeSecond; ShowSeconds()) co_await Seconds(1);
  co_await Seconds(0.5f);
  co_await UpdateTimeEndGame();
}

Routine CountDownClockController::UpdateTimeEndGame() {
  if (_clockText) _clockText->SetColor(urgentRed);
  // A slow frame takes off more: at 30 frames a second each pass drops 2, so the stretch lasts
  // about as long. At least 1 goes each time, or a very short frame would round to 0 and the loop
  // would stand still.
  for (int left = lastStretch; left > 0; left -= std::max(int(std::lround(Time::Frame() / usualFrame)), 1)) {
    co_await Seconds(0.01f);
    Write(FormatNumber(left / 100, "00") + "." + FormatNumber(left % 100, "00"), true);
  }
  EndGameWhenTimeOut();
}

void CountDownClockController::ShowSeconds() {
  // Red for the last ten seconds, and for one second each at 30 and 20 as an early warning.
  const bool isUrgent = _currentTime <= firstUrgentSecond || _currentTime == 20 || _currentTime == 30;
  // 75 becomes 01:15.
  Write(FormatNumber(_currentTime / 60, "00") + ":" + FormatNumber(_currentTime % 60, "00"), isUrgent);
}

void CountDownClockController::Write(const std::string& time, bool isUrgent) {
  if (!_clockText) return;
  _clockText->SetColor(isUrgent ? urgentRed : Color{1, 1, 1, 1});
  // The tag keeps the leading text white while the label's own colour turns the time red.
  _clockText->SetText("<color=white>" + _startText + "</color>" + time);
}

}  // namespace Varnholt
