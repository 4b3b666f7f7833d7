/// The loop's side of routines and tasks.
#pragma once
#include "engine/routines/routine.h"

namespace Engine {

struct RunningRoutine : Pooled {
  Component* host = nullptr;
  Routine routine;
  std::string name;                                     // when started by name
  RunningRoutine *previous = nullptr, *next = nullptr;  // of the same host
  RoutineHandle::Awaiter* awaiting = nullptr;
  int references = 1;
  int inside = 0;  // its code is on the stack right now
  bool stopped = false;
  bool ended = false;
};

class RoutineRunner {
public:
  static RunningRoutine* Start(Component& host, Routine routine, std::string_view name = {});
  static void Stop(RunningRoutine& routine);
  static void StopAll(Component& host);
  static void StopNamed(Component& host, std::string_view name);
  static void Resume(const Continuation& who);
  static void Drop(RunningRoutine* routine);

  /// Everybody whose wait is over goes on: routines first, then tasks.
  static void RunWaits();
  /// Only those whom somebody else has woken.
  static void RunWoken();
  static void RunEndOfFrame();
  /// False when there were none.
  static bool RunMainThreadActions();

  /// As long as it exists, waits that begin are kept apart from everybody else's.
  struct OwnWaits {
    OwnWaits();
    ~OwnWaits();
    struct WaitLists *lists, *before;
  };

private:
  static void Settle(RunningRoutine& routine);
  static void Leave(RunningRoutine& routine);
};

}  // namespace Engine
