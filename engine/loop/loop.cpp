/*
 * Runs the game frame by frame, each phase being a list of functions that AtPhase filled. RunFrame
 * moves the clocks, runs input and start work, then as many fixed physics steps as game time has
 * room for, then the other phases in the order of the enum.
 */
#include "engine/loop/loop.h"

#include "engine/base/log.h"
#include "engine/files/preferences.h"
#include "engine/reflection/static.h"
#include "engine/scenes/world.h"

namespace Engine {

using Work = std::vector<void (*)()>;
static std::array<Work, size_t(Phase::Count)>& Phases() {
  static auto* phases = new std::array<Work, size_t(Phase::Count)>;
  return *phases;
}

AtPhase::AtPhase(Phase phase, void (*work)()) { Phases()[size_t(phase)].push_back(work); }

static void Run(Phase phase) {
  // The try is inside the loop: when one function throws, it is logged and the rest of the phase
  // still runs.
  for (void (*work)() : Phases()[size_t(phase)]) try {
      work();
    } catch (...) {
      LogError("in the frame loop", std::current_exception());
    }
}

struct LoopState {
  double stepped = 0;  // game time that physics has walked
  bool quitting = false;
};
static Static<LoopState> state;

void RunFrame() {
  Time::BeginFrame();
  Run(Phase::Input);
  Run(Phase::Start);
  Time::SetInStep(true);
  // With steps of 0.02 s, 0.05 s of new game time gives two steps and leaves 0.01 s for later
  // frames. The tiny allowance keeps rounding from putting off a step that is due.
  for (; state->stepped + Time::step <= Time::Game() + 1e-9; state->stepped += Time::step) {
    Run(Phase::Step);
    Run(Phase::Contacts);
  }
  Time::SetInStep(false);
  for (int phase = int(Phase::UiEvents); phase < int(Phase::Count); ++phase) Run(Phase(phase));
}

void RestartSteps() { state->stepped = Time::Game(); }

void CloseAll() {
  World::Get().Tell(HookQuit, [](Component& component) { component.OnQuit(); });
  ClearAway();
  // Comes last, so that what the closing hooks have set is saved too.
  Preferences::Flush();
}

void ClearAway() {
  EndAllTasks();  // while all that they refer to is still there
  World::Get().CloseAllScenes();
  EndAllTasks();  // those that last hooks began
  World::Get().Flush();
}

void TellPause(bool paused) {
  World::Get().Tell(HookPause, [=](Component& component) { component.OnPause(paused); });
  if (paused) Preferences::Flush();  // the device may end an app in the background without a word
}
void TellFocus(bool focused) {
  World::Get().Tell(HookFocus, [=](Component& component) { component.OnFocus(focused); });
}

void Quit() { state->quitting = true; }
bool IsQuitting() { return state->quitting; }

}  // namespace Engine
