/// Bridges between routines, tasks and code that can wait for neither.
#pragma once
#include "engine/routines/task.h"
#include "game/core/names.h"

namespace Varnholt {

struct AsyncCoroutineHelper {
  /// Calls back when the task is done; a task that fails fails the routine.
  static Routine WaitForAsync(Task<> task, std::function<void()> callback) {
    co_await task;
    if (callback) callback();
  }
  template <class T>
  static Routine WaitForAsync(Task<T> task, std::function<void(const T&)> callback) {
    T result = co_await task;
    if (callback) callback(result);
  }
};

struct AsyncHelpers {
  /// The game stands still until the task is done.
  static void RunSync(const std::function<Task<>()>& task) try { RunBlocking(task); } catch (...) {
    std::throw_with_nested(std::runtime_error("AsyncHelpers.Run method threw an exception."));
  }
  template <class T>
  static T RunSync(const std::function<Task<T>()>& task) {
    std::optional<T> result;
    RunSync([&]() -> Task<> { result = co_await task(); });
    return std::move(*result);
  }
};

}  // namespace Varnholt
