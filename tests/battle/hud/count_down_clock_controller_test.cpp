/*
 * Runs the countdown clock under the test loop and checks its text, its colour and the callbacks
 * at its end. Each case hands seconds, a label and a callback to Init, calls ManualStart and lets
 * time pass; the label may be null.
 */
#include "game/battle/hud/count_down_clock_controller.h"

#include "engine/ui/label.h"
#include "game/core/time/game_helper.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;

namespace {

struct Countdown : TestInterface {
  CountDownClockController& clock = *NewNode("Clock")->Add<CountDownClockController>();
  Label& label = Add<Label>("Time", {400, 60});
  int ends = 0;

  void Set(int seconds, const Ref<Label>& text) {
    clock.Init(seconds, text, "Left ", {&clock, [this] { ++ends; }});
  }
};

}  // namespace

TEST_CASE_FIXTURE(Countdown, "the clock counts seconds, some of them red, then hundredths") {
  Set(61, &label);
  clock.ManualStart();
  CHECK(label.Text() == "<color=white>Left </color>01:01");
  const std::pair<const char*, bool> moments[] = {{"00:59", false}, {"00:30", true},  {"00:29", false},
                                                  {"00:20", true},  {"00:11", false}, {"00:10", true},
                                                  {"00:04", true},  {"02.50", true},  {"00.02", true}};
  // The moments have to be in falling order, as each wait goes on from the last one. Red is told
  // by a green part below 1, which white doesn't have.
  for (auto [time, isRed] : moments) {
    REQUIRE_MESSAGE(Within(32, [&] { return label.Text().ends_with(time); }), time);
    CHECK_MESSAGE((label.GetColor().g < 1) == isRed, time);
  }
  CHECK(ends == 0);
  Frame(2);
  CHECK(ends == 1);
}

TEST_CASE_FIXTURE(Countdown, "the clock stands with the game, and tells all who set it, once") {
  Set(9, nullptr);
  // The later call sets the time, 6 s and not 9, but both callbacks are kept and both must run.
  Set(6, nullptr);
  clock.ManualStart();
  GameHelper::PauseGlobal(clock);
  Pass(20);
  GameHelper::ResumeGlobal(clock);
  Pass(7.3f);  // 2.5 s of whole seconds, and 250 frames
  CHECK(ends == 0);
  Pass(0.4f);
  CHECK(ends == 2);

  // A clock of zero seconds tells nobody, neither now nor later.
  clock.Init(0, nullptr, "", {&clock, [this] { ++ends; }});
  clock.ManualStart();
  Pass(10);
  CHECK(ends == 2);
}
