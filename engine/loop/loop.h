/// One frame, step by step. Each concern puts its own work at its place:
///
///   static const AtPhase tweens(Phase::Tweens, [] { ... });
#pragma once
#include "engine/time/clock.h"

namespace Engine {

enum class Phase {
  Input,     // touches and keys of this frame; the clocks have moved
  Start,     // waiting start hooks
  Step,      // 0 to n times: step hooks
  Contacts,  //               then contacts
  UiEvents,  // clicks, drags, changed values
  Frame,     // frame hooks
  Calls,     // delayed calls, routines, tasks
  Tweens,
  Animation,  // state machines, clips and their events
  Particles,
  Late,  // late hooks
  Cameras,
  Layout,  // of the interface
  Flush,   // destroyed objects run their last hooks and go
  Draw,
  EndOfFrame,  // whoever waited for it, and a second flush
  SceneSwitch,
  Count
};

struct AtPhase {
  AtPhase(Phase phase, void (*work)());
};

/// Runs one frame: the clocks, then every phase.
void RunFrame();
/// The next physics step comes a whole step from now.
void RestartSteps();
/// The game says goodbye: quit hooks, `ClearAway`, and the preferences are saved.
void CloseAll();
/// Tasks end where they wait; then disable and destroy hooks of everything.
void ClearAway();
void TellPause(bool paused);
void TellFocus(bool focused);

/// Asks the loop to end after this frame.
void Quit();
bool IsQuitting();

}  // namespace Engine
