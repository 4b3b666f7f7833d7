/// Coroutines of the game loop. Two kinds:
///
///   Routine   belongs to a component and goes on frame by frame; ends with the activity of its object.
///   Task<T>   has a result, runs at once up to its first real wait, and outlives whatever happens to its object.
///
/// Both may wait for the same things:
///
///   co_await NextFrame();          co_await Seconds(1.5f);        // game time: stands while the game is paused
///   co_await EndOfFrame();         co_await RealSeconds(0.2f);    // the player's time
///   co_await Until([&] { return door->IsOpen(); });               // tested at once, then once a frame
///   co_await While([&] { return isBusy; });
///   co_await OtherRoutine();       co_await SomeTask();           // and any load
///
/// A member coroutine keeps its own object's memory until it ends, so `this` stays readable; whether it still makes
/// sense to go on is asked after every wait: `if (!IsAlive()) co_return;`
#pragma once
#include "engine/objects/object.h"
#include "engine/objects/pool.h"

namespace Engine {

class Component;
class Routine;
template <class T = void>
class Task;

/// What a task ends with when what it waited for was stopped or cancelled.
struct Cancelled : std::runtime_error {
  Cancelled() : runtime_error("cancelled") {}
};

/// One routine that a component hosts, with the routines it awaits.
struct RunningRoutine;

/// Who goes on when a wait is over: a coroutine, and the routine it belongs to, if any.
struct Continuation {
  std::coroutine_handle<> coroutine;
  RunningRoutine* routine = nullptr;

  explicit operator bool() const { return bool(coroutine); }
  /// Runs its next stretch inside this call.
  void Resume() const;
};

struct CoroutinePromise : Pooled {
  CoroutinePromise() = default;
  /// The compiler hands the coroutine's own arguments in; for a member coroutine the first one is its object.
  template <class First, class... Rest>
    requires std::is_base_of_v<Object, std::remove_cvref_t<First>>
  explicit CoroutinePromise(First& object, Rest&&...) : pin(object) {}
  template <class First, class... Rest>
    requires(!std::is_base_of_v<Object, std::remove_cvref_t<First>>)
  explicit CoroutinePromise(First&&, Rest&&...) {}
  ~CoroutinePromise();

  Pin pin;
  Continuation waiting;  // who awaits this one
  RunningRoutine* routine = nullptr;
  std::exception_ptr error;
};

/// One place in the loop's list of those who wait. Lives in the frame of the one who waits and leaves the list with it.
class Waiting {
public:
  enum class For : uint8_t { NextFrame, EndOfFrame, GameTime, RealTime, Condition, Wake };

  Waiting() = default;
  Waiting(const Waiting&) = delete;
  ~Waiting() { Leave(); }
  void Enter(For what, Continuation who, double until = 0, std::function<bool()>* condition = nullptr);
  void Leave();
  /// Passes on what went wrong in the condition.
  void ThrowError() const {
    if (error) std::rethrow_exception(error);
  }

  class List;

private:
  bool IsOver();
  Continuation who;
  List* list = nullptr;
  std::exception_ptr error;
  double until = 0;
  std::function<bool()>* condition = nullptr;
  int slot = -1;
  int entered = 0;  // the frame in which it began to wait
  For what = For::NextFrame;
};

namespace Waits {

template <class Promise>
Continuation Who(std::coroutine_handle<Promise> caller) {
  return {caller, caller.promise().routine};
}

struct Plain {
  explicit Plain(Waiting::For what) : what(what) {}
  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> caller) {
    waiting.Enter(what, Who(caller));
  }
  void await_resume() const {}
  Waiting::For what;
  Waiting waiting;
};

}  // namespace Waits

struct NextFrame {
  auto operator co_await() const { return Waits::Plain(Waiting::For::NextFrame); }
};
/// After drawing.
struct EndOfFrame {
  auto operator co_await() const { return Waits::Plain(Waiting::For::EndOfFrame); }
};

double GameTimeNow();
double RealTimeNow();

/// A time wait lasts at least one frame.
struct Seconds {
  explicit Seconds(float seconds) : seconds(seconds) {}
  struct Awaiter : Waits::Plain {
    Awaiter(Waiting::For what, double until) : Plain(what), until(until) {}
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> caller) {
      waiting.Enter(what, Waits::Who(caller), until);
    }
    double until;
  };
  auto operator co_await() const { return Awaiter(Waiting::For::GameTime, GameTimeNow() + seconds); }
  float seconds;
};
struct RealSeconds {
  explicit RealSeconds(float seconds) : seconds(seconds) {}
  auto operator co_await() const { return Seconds::Awaiter(Waiting::For::RealTime, RealTimeNow() + seconds); }
  float seconds;
};
/// Whole milliseconds of real time, as most delays of tasks are given; `seconds * 1000` cuts the rest off.
inline RealSeconds Delay(int milliseconds) { return RealSeconds(float(milliseconds) / 1000); }
inline Seconds GameDelay(int milliseconds) { return Seconds(float(milliseconds) / 1000); }

struct Until {
  explicit Until(std::function<bool()> holds) : holds(std::move(holds)) {}
  bool await_ready() { return holds(); }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> caller) {
    waiting.Enter(Waiting::For::Condition, Waits::Who(caller), 0, &holds);
  }
  void await_resume() const { waiting.ThrowError(); }

private:
  std::function<bool()> holds;
  Waiting waiting;
};
inline Until While(std::function<bool()> holds) {
  return Until([holds = std::move(holds)] { return !holds(); });
}

/// Handed to Component::StartRoutine, or awaited by another routine, whose host it then shares.
class [[nodiscard]] Routine {
public:
  struct promise_type : CoroutinePromise {
    using CoroutinePromise::CoroutinePromise;
    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Finish {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> self) noexcept;
      void await_resume() noexcept {}
    };
    Finish final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
  };
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Handle handle) : handle(handle) {}
  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
  }
  ~Routine() {
    if (handle) handle.destroy();
  }

  // Awaited: runs its first stretch at once.
  bool await_ready() const { return !handle; }
  template <class Promise>
  std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> caller) {
    static_assert(std::is_same_v<Promise, promise_type>,
                  "only a routine awaits a bare routine; a task awaits component->StartRoutine(...)");
    handle.promise().waiting = Waits::Who(caller);
    handle.promise().routine = caller.promise().routine;
    return FirstStretch();
  }
  void await_resume() const {
    if (handle && handle.promise().error) std::rethrow_exception(handle.promise().error);
  }

private:
  friend class RoutineRunner;
  /// Nothing when the one who awaits it has been stopped meanwhile.
  std::coroutine_handle<> FirstStretch() const;
  Handle handle;
};

/// A started routine. Awaited, it ends when the routine does; a task that awaits one that is stopped is cancelled.
class RoutineHandle {
public:
  RoutineHandle() = default;
  explicit RoutineHandle(RunningRoutine* routine);
  RoutineHandle(const RoutineHandle& other);
  RoutineHandle& operator=(RoutineHandle other) noexcept {
    std::swap(routine, other.routine);
    return *this;
  }
  ~RoutineHandle();

  bool IsRunning() const;
  void Stop() const;

  struct Awaiter {
    RunningRoutine* routine;
    Waiting waiting;
    Awaiter* next = nullptr;
    Continuation who;
    explicit Awaiter(RunningRoutine* routine);
    Awaiter(const Awaiter&) = delete;
    ~Awaiter();
    bool await_ready() const;
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> caller) {
      who = Waits::Who(caller);
      Join();
    }
    void Join();
    void await_resume() const;  // throws Cancelled
  };
  Awaiter operator co_await() const { return Awaiter(routine); }

private:
  RunningRoutine* routine = nullptr;
};

}  // namespace Engine

#include "engine/routines/task.h"
