/*
 * Runs tasks to their end and wakes whoever waits for a task, a wait list, a lock or a quiet
 * moment. A task's frame belongs to its AnyTask; without a holder it destroys itself in End. All
 * tasks hang in a list from youngestTask, through which EndAllTasks reaches them. End passes
 * control on to the awaiter, while a WaitList only marks its waiters as woken for a later round.
 */
#include "engine/routines/task.h"

#include <mutex>
#include <thread>

#include "engine/base/log.h"
#include "engine/loop/loop.h"
#include "engine/routines/runner.h"

namespace Engine {

void LogLostError(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const Cancelled&) {  // nobody waits for it: nothing went wrong
  } catch (...) {
    LogError("in a task", std::current_exception());
  }
}

CoroutinePromise::~CoroutinePromise() = default;

// ---- the life of a task

static TaskPromise* youngestTask = nullptr;

AnyTask::AnyTask(TaskPromise& its, std::coroutine_handle<> coroutine) noexcept : promise(&its) {
  its.self = coroutine;
  its.holder = this;
  its.older = std::exchange(youngestTask, &its);
  if (its.older) its.older->younger = &its;
}

TaskPromise::~TaskPromise() {
  if (holder) holder->promise = nullptr;
  (younger ? younger->older : youngestTask) = older;
  if (older) older->younger = younger;
}

AnyTask::AnyTask(AnyTask&& other) noexcept { *this = std::move(other); }

AnyTask& AnyTask::operator=(AnyTask&& other) noexcept {
  std::swap(promise, other.promise);
  if (promise) promise->holder = this;
  if (other.promise) other.promise->holder = &other;
  return *this;
}

void AnyTask::Forget() noexcept {
  if (!promise) return;
  TaskPromise& task = *std::exchange(promise, nullptr);
  // End may resume nobody from here on, now or later. An unfinished task destroys its own frame
  // when it gets there.
  task.waiting = {};
  task.holder = nullptr;
  if (task.self.done()) task.End();
}

void TaskPromise::unhandled_exception() { error = std::current_exception(); }

void TaskPromise::ThrowError() {
  if (error) std::rethrow_exception(std::exchange(error, nullptr));
}

std::coroutine_handle<> TaskPromise::End() noexcept {
  // Copied because destroy() frees the promise along with the frame, and nothing of it may be read
  // afterwards.
  Continuation next = waiting;
  if (!holder) {
    if (error) LogLostError(error);
    self.destroy();
  }
  if (!next) return std::noop_coroutine();
  if (!next.routine) return next.coroutine;
  next.Resume();  // a routine may be stopped while it runs, so its runner has to know
  return std::noop_coroutine();
}

/// The youngest first, as a stack unwinds. One may take any others with it.
void EndAllTasks() {
  for (TaskPromise* task = youngestTask; task;) {
    if (task->self.done()) {
      task = task->older;
      continue;
    }
    task->self.destroy();
    // Destroying one frame may have destroyed others, the next older one included, so the walk
    // starts again at the head.
    task = youngestTask;
  }
}

// ---- lists of those who wait for one thing

WaitList::~WaitList() { Open(); }

void WaitList::Join(Awaiter& awaiter) {
  Awaiter** last = &first;
  while (*last) last = &(*last)->next;
  *last = &awaiter;
}

WaitList::Awaiter::~Awaiter() {
  if (!list) return;
  for (Awaiter** link = &list->first; *link; link = &(*link)->next)
    if (*link == this) {
      *link = next;
      break;
    }
}

bool WaitList::LetOneGo() {
  if (!first) return false;
  Awaiter& awaiter = *std::exchange(first, first->next);
  // Cuts the awaiter loose, so that its destructor does not search a list that may be gone.
  awaiter.list = nullptr;
  awaiter.waiting.Enter(Waiting::For::Wake, awaiter.who);
  return true;
}

void WaitList::Open() {
  isOpen = true;
  while (LetOneGo()) {
  }
}

// ---- lock

Lock::Lock() : shared(std::make_shared<Shared>()) {}

Task<Lock::Hold> Lock::Take() {
  std::shared_ptr<Shared> lock = shared;
  if (lock->taken) co_await lock->waiting;  // handed over by whoever releases it
  lock->taken = true;
  co_return Hold(lock);
}

Lock::Hold::~Hold() {
  // With somebody waiting, taken stays true, so no newcomer can slip in before they resume. A
  // moved-from Hold has no lock and releases nothing.
  if (lock) lock->taken = lock->waiting.LetOneGo();
}

// ---- cancellation, debouncing

bool Cancellation::IsCancelled() const { return *cancelled || Time::Real() >= deadline; }
// A limit can only tighten: at time 4, 3 seconds give 7, and 20 more seconds asked for later leave
// it at 7.
void Cancellation::CancelAfter(float realSeconds) { deadline = std::min(deadline, Time::Real() + realSeconds); }
Cancellation Cancellation::Within(float realSeconds) const {
  Cancellation limited = *this;
  if (realSeconds > 0) limited.CancelAfter(realSeconds);
  return limited;
}

void Debouncer::Call(std::function<void()> next) {
  action = std::move(next);
  ++*turn;
  quietUntil = Time::Real() + milliseconds / 1000.0;
  WaitForQuiet(this, turn, *turn);
}

// With 300 ms and calls at 0 s and 0.2 s, the first wait sees turn 2 instead of 1 and just ends;
// the second runs the action at 0.5 s. After the wait, self may be touched only if the turn is
// unchanged, because the destructor raises it.
Task<> Debouncer::WaitForQuiet(Debouncer* self, std::shared_ptr<int> turn, int mine) {
  double until = self->quietUntil;
  co_await Until([&] { return *turn != mine || Time::Real() >= until; });
  if (*turn == mine) self->RunNow();
}

void Debouncer::Drop() {
  ++*turn;
  action = nullptr;
}

void Debouncer::RunNow() {
  ++*turn;
  if (auto waiting = std::exchange(action, nullptr)) waiting();
}

Task<> All(std::vector<Task<>> tasks) {
  for (Task<>& task : tasks) co_await task;
}

// ---- other threads

struct MainThreadActions {
  std::mutex lock;
  std::vector<std::function<void()>> actions;
};
static MainThreadActions& Posted() {
  static auto* posted = new MainThreadActions;
  return *posted;
}

void OnMainThread(std::function<void()> action) {
  std::scoped_lock hold(Posted().lock);
  Posted().actions.push_back(std::move(action));
}

bool RoutineRunner::RunMainThreadActions() {
  std::vector<std::function<void()>> actions;
  {
    std::scoped_lock hold(Posted().lock);
    if (Posted().actions.empty()) return false;
    // Taken out under the lock but run without it, so that an action may itself call OnMainThread;
    // what it posts waits for the next round.
    actions.swap(Posted().actions);
  }
  for (auto& action : actions) try {
      action();
    } catch (...) {
      LogError("in an action for the main thread", std::current_exception());
    }
  return true;
}

void RunBlocking(std::function<Task<>()> work) {
  // Has to exist before work() is called, because the task's first wait may begin inside that
  // call.
  RoutineRunner::OwnWaits own;
  Task<> task = work();
  while (!task.IsDone()) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Time::BeginFrame();
    RoutineRunner::RunWaits();
  }
  task.await_resume();
}

}  // namespace Engine
