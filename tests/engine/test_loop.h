/// A loop that a test steps by hand: everything fresh, clocks of its own.
#pragma once
#include <doctest/doctest.h>

#include "engine/base/log.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"
#include "engine/routines/runner.h"
#include "engine/scenes/scenes.h"
#include "tests/engine/expected_errors.h"

namespace Engine {

class TestLoop {
public:
  TestLoop() {
    ClearAway();
    AnyStatic::ResetAll();
    Time::SetFixedFrame(Time::step);
    Frame();
  }
  virtual ~TestLoop() { CloseAll(); }

  void Frame(int count = 1) {
    for (; count > 0; --count) RunFrame();
  }
  void Pass(float seconds) { Frame(int(seconds / Time::step + 0.5f)); }
  /// Runs frames until it has ended; throws what it throws.
  template <class T>
  T Await(Task<T> task) {
    REQUIRE(Within(5, [&] { return task.IsDone(); }));
    return task.await_resume();
  }
  /// Runs frames until it holds; false when it doesn't in that time.
  bool Within(float seconds, const std::function<bool()>& holds) {
    for (; !holds() && seconds > 0; seconds -= Time::step) Frame();
    return holds();
  }
  /// Loads it and runs until it stands.
  void Open(std::string name, std::function<void(Node&)> build) {
    DefineScene(name, std::move(build));
    SceneLoad load = LoadScene(name);
    while (!load.IsDone()) Frame();
  }
};

}  // namespace Engine
