/// Work with a result that can be awaited; see routine.h.
#pragma once
#include "engine/routines/routine.h"

namespace Engine {

/// Logs the error of a task that nobody awaits.
void LogLostError(const std::exception_ptr& error);

class AnyTask;

struct TaskPromise : CoroutinePromise {
  using CoroutinePromise::CoroutinePromise;
  ~TaskPromise();

  struct Finish {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> self) noexcept {
      return self.promise().End();
    }
    void await_resume() noexcept {}
  };

  std::suspend_never initial_suspend() noexcept { return {}; }
  Finish final_suspend() noexcept { return {}; }
  void unhandled_exception();
  /// Gives who goes on.
  std::coroutine_handle<> End() noexcept;
  void ThrowError();

  std::coroutine_handle<> self;
  AnyTask* holder = nullptr;                         // none: it cleans up after itself
  TaskPromise *older = nullptr, *younger = nullptr;  // among all tasks
};

/// What is the same for all results, and so compiled once.
class AnyTask {
public:
  AnyTask() = default;
  AnyTask(TaskPromise& promise, std::coroutine_handle<> coroutine) noexcept;
  AnyTask(AnyTask&& other) noexcept;
  AnyTask& operator=(AnyTask&& other) noexcept;
  ~AnyTask() { Forget(); }

  bool IsDone() const { return !promise || promise->self.done(); }
  bool HasFailed() const { return promise && promise->self.done() && promise->error; }
  /// Lets it run on alone.
  void Forget() noexcept;

  bool await_ready() const { return IsDone(); }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> caller) {
    promise->waiting = Waits::Who(caller);
  }

protected:
  friend struct TaskPromise;
  TaskPromise* promise = nullptr;
};

template <class T>
struct TaskResult : TaskPromise {
  using TaskPromise::TaskPromise;
  Task<T> get_return_object();
  template <class U>
  void return_value(U&& result) {
    value.emplace(std::forward<U>(result));
  }
  T Take() { return std::move(*value); }
  std::optional<T> value;
};

template <>
struct TaskResult<void> : TaskPromise {
  using TaskPromise::TaskPromise;
  Task<void> get_return_object();
  void return_void() {}
  void Take() {}
};

/// Runs inside the call up to its first real wait. Awaiting a finished one goes on in the same call. Dropped, it runs
/// on alone, and its error is logged.
template <class T>
class Task : public AnyTask {
public:
  using promise_type = TaskResult<T>;

  Task() = default;
  explicit Task(promise_type& its) : AnyTask(its, std::coroutine_handle<promise_type>::from_promise(its)) {}

  T await_resume() {
    if (!promise) throw Cancelled();
    struct Cleanup {
      TaskPromise* task;
      ~Cleanup() { task->self.destroy(); }
    } cleanup{promise};
    promise->ThrowError();
    return static_cast<promise_type*>(promise)->Take();
  }
};

template <class T>
Task<T> TaskResult<T>::get_return_object() {
  return Task<T>(*this);
}
inline Task<void> TaskResult<void>::get_return_object() { return Task<void>(*this); }

/// For the end of the game: no task that waits ever goes on, and all that it holds is let go. Whoever still holds one
/// finds it cancelled.
void EndAllTasks();

// ---- things to wait for that somebody else ends

/// Those who wait for one thing; they go on in the next round of routines and tasks.
class WaitList {
public:
  struct Awaiter {
    WaitList* list;
    Waiting waiting;
    Awaiter* next = nullptr;
    Continuation who;
    explicit Awaiter(WaitList* list) : list(list) {}
    Awaiter(const Awaiter&) = delete;
    ~Awaiter();
    bool await_ready() const { return list->isOpen; }  // list is none once it let this one go
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> caller) {
      who = Waits::Who(caller);
      list->Join(*this);
    }
    void await_resume() const {}
  };

  WaitList() = default;
  WaitList(const WaitList&) = delete;
  ~WaitList();
  Awaiter operator co_await() { return Awaiter(this); }
  bool IsOpen() const { return isOpen; }
  /// Nobody waits any longer.
  void Open();
  /// Only the one who has waited longest goes on; false when nobody waits.
  bool LetOneGo();

private:
  void Join(Awaiter& awaiter);
  Awaiter* first = nullptr;
  bool isOpen = false;
};

/// A result that comes from elsewhere, once; copies are the same source.
template <class T = std::monostate>
class Completion {
public:
  bool IsDone() const { return shared->list.IsOpen(); }
  /// False when it was done already.
  bool SetResult(T value = T()) {
    return Finish([&] { shared->value.emplace(std::move(value)); });
  }
  bool SetError(std::exception_ptr error) {
    return Finish([&] { shared->error = std::move(error); });
  }
  bool Cancel() { return SetError(std::make_exception_ptr(Cancelled())); }

  Task<T> Wait() const {
    auto kept = shared;
    co_await kept->list;
    if (kept->error) std::rethrow_exception(kept->error);
    co_return *kept->value;
  }
  auto operator co_await() const {
    struct Awaiter : WaitList::Awaiter {
      explicit Awaiter(std::shared_ptr<Shared> shared) : WaitList::Awaiter(&shared->list), kept(std::move(shared)) {}
      T await_resume() const {
        if (kept->error) std::rethrow_exception(kept->error);
        return *kept->value;
      }
      std::shared_ptr<Shared> kept;
    };
    return Awaiter(shared);
  }

private:
  struct Shared {
    std::optional<T> value;
    std::exception_ptr error;
    WaitList list;
  };
  bool Finish(auto&& store) {
    if (IsDone()) return false;
    store();
    shared->list.Open();
    return true;
  }
  std::shared_ptr<Shared> shared = std::make_shared<Shared>();
};

/// Held by one at a time: `auto hold = co_await lock.Take();`
class Lock {
  struct Shared {
    bool taken = false;
    WaitList waiting;
  };

public:
  /// May outlive the lock.
  class Hold {
  public:
    explicit Hold(std::shared_ptr<Shared> lock) : lock(std::move(lock)) {}
    Hold(Hold&&) noexcept = default;
    ~Hold();

  private:
    std::shared_ptr<Shared> lock;
  };
  Lock();
  Lock(const Lock&) = delete;
  Task<Hold> Take();
  bool IsTaken() const { return shared->taken; }

private:
  std::shared_ptr<Shared> shared;
};

/// Callers test it themselves.
class Cancellation {
public:
  bool IsCancelled() const;
  void Cancel() { *cancelled = true; }
  void CancelAfter(float realSeconds);
  /// The same one with a time limit of its own; 0 for none.
  Cancellation Within(float realSeconds) const;
  void ThrowIfCancelled() const {
    if (IsCancelled()) throw Cancelled();
  }

private:
  std::shared_ptr<bool> cancelled = std::make_shared<bool>(false);
  double deadline = std::numeric_limits<double>::infinity();
};

/// Runs the last of a burst of actions once it has been quiet for a while, in real time.
class Debouncer {
public:
  explicit Debouncer(int milliseconds) : milliseconds(milliseconds) {}
  ~Debouncer() { Drop(); }
  /// Replaces the action that waits, and the quiet time begins anew.
  void Call(std::function<void()> action);
  void Drop();
  /// The waiting action, at once.
  void RunNow();
  bool IsWaiting() const { return bool(action); }

private:
  static Task<> WaitForQuiet(Debouncer* self, std::shared_ptr<int> turn, int mine);
  int milliseconds;
  double quietUntil = 0;
  std::function<void()> action;
  std::shared_ptr<int> turn = std::make_shared<int>(0);
};

Task<> All(std::vector<Task<>> tasks);
template <class T>
Task<std::vector<T>> All(std::vector<Task<T>> tasks) {
  std::vector<T> results;
  for (Task<T>& task : tasks) results.push_back(co_await task);
  co_return results;
}

/// From any thread: runs on the main thread, in the next round of routines and tasks.
void OnMainThread(std::function<void()> action);
/// Comes back when the task has ended; only its own waits go on meanwhile.
void RunBlocking(std::function<Task<>()> work);

}  // namespace Engine
