/// Work with a result that can be awaited; see routine.h.
#pragma once
#include "engine/routines/routine.h"

namespace Engine {

/// Logs the error of a task that nobody awaits.
void LogLostError(const std::exception_ptr& error);

struct TaskPromise : CoroutinePromise {
  using CoroutinePromise::CoroutinePromise;

  struct Finish {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> self) noexcept {
      TaskPromise& promise = self.promise();
      Continuation next = promise.waiting;
      if (promise.alone) {
        if (promise.error) LogLostError(promise.error);
        self.destroy();
      }
      if (!next) return std::noop_coroutine();
      if (!next.routine) return next.coroutine;
      next.Resume();  // a routine may be stopped while it runs, so its runner has to know
      return std::noop_coroutine();
    }
    void await_resume() noexcept {}
  };

  std::suspend_never initial_suspend() noexcept { return {}; }
  Finish final_suspend() noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }

  bool alone = false;  // nobody holds the task any more: it cleans up after itself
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
class Task {
public:
  using promise_type = TaskResult<T>;
  using Handle = std::coroutine_handle<promise_type>;

  Task() = default;
  explicit Task(Handle handle) : handle(handle) {}
  Task(Task&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
  }
  ~Task() { Forget(); }

  bool IsDone() const { return !handle || handle.done(); }
  bool HasFailed() const { return handle && handle.done() && handle.promise().error; }
  /// Lets it run on alone.
  void Forget() {
    if (!handle) return;
    Handle task = std::exchange(handle, {});
    task.promise().waiting = {};
    task.promise().alone = true;
    if (!task.done()) return;
    if (task.promise().error) LogLostError(task.promise().error);
    task.destroy();
  }

  bool await_ready() const { return IsDone(); }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> caller) {
    handle.promise().waiting = Waits::Who(caller);
  }
  T await_resume() {
    struct Cleanup {
      Handle task;
      ~Cleanup() { task.destroy(); }
    } cleanup{std::exchange(handle, {})};
    promise_type& promise = cleanup.task.promise();
    if (promise.error) std::rethrow_exception(std::exchange(promise.error, nullptr));
    return promise.Take();
  }

private:
  Handle handle;
};

template <class T>
Task<T> TaskResult<T>::get_return_object() {
  return Task<T>(Task<T>::Handle::from_promise(*this));
}
inline Task<void> TaskResult<void>::get_return_object() { return Task<void>(Task<void>::Handle::from_promise(*this)); }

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
public:
  class Hold {
  public:
    explicit Hold(Lock* lock) : lock(lock) {}
    Hold(Hold&& other) noexcept : lock(std::exchange(other.lock, nullptr)) {}
    ~Hold() {
      if (lock) lock->Release();
    }

  private:
    Lock* lock;
  };
  Task<Hold> Take();
  bool IsTaken() const { return taken; }

private:
  void Release();
  bool taken = false;
  WaitList waiting;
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
