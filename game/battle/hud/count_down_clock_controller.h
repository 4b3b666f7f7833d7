#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// The battle's countdown, in game time: whole seconds, then a last stretch of hundredths.
class CountDownClockController : public Component {
public:
  /// It runs without a text too. `onEnd` joins those of earlier calls.
  void Init(int time, const Ref<Label>& clockText, const std::string& startText, Callback<> onEnd);
  void SetGameTime(int time) { _currentTime = time; }
  /// Nothing happens without a time.
  void ManualStart();
  /// Ends it now.
  void EndGameWhenTimeOut();

private:
  Routine IEDisplayClock();
  Routine UpdateTimeEndGame();
  void ShowSeconds();
  void Write(const std::string& time, bool isUrgent);

  FIELDS(CountDownClockController)
  METHODS(CountDownClockController, SetGameTime, EndGameWhenTimeOut)

  Ref<Label> _clockText;
  std::string _startText;
  int _currentTime = 0;  // seconds
  std::vector<Callback<>> _onEnd;
  RoutineHandle running;
};

}  // namespace Varnholt
