/*
 * Resumes coroutines whose waits are over and manages the life of the routines that components
 * host. A co_await enters a Waiting into one of the current lists; a pass over that list takes it
 * out and continues it through Resume. When a routine's stretch is over, Resume calls Settle,
 * which clears away a finished or stopped routine and queues its awaiters for waking.
 * RunningRoutine records are counted, so handles and awaiters can still read how a routine ended
 * after its coroutine frame is gone.
 */
#include "engine/routines/runner.h"

#include "engine/base/log.h"
#include "engine/loop/loop.h"
#include "engine/scenes/component.h"

namespace Engine {

// ---- those who wait

double GameTimeNow() { return Time::Game(); }
double RealTimeNow() { return Time::Unscaled(); }

/// In the order in which they began to wait; places left empty are closed once a frame.
class Waiting::List {
public:
  void Add(Waiting& waiting) {
    waiting.slot = int(entries.size());
    entries.push_back(&waiting);
  }
  // Leaves a null instead of erasing, so the slots of the others and the index of a running pass
  // stay valid. Slot -1 makes a later Leave do nothing.
  void Remove(Waiting& waiting) { entries[std::exchange(waiting.slot, -1)] = nullptr; }
  void HandOverTo(List& other) {
    for (Waiting* waiting : std::exchange(entries, {}))
      if (waiting) waiting->list = &other, other.Add(*waiting);
  }

  enum Who { Everybody, OnlyWoken, NoNewcomers };
  /// Whoever is woken meanwhile goes on in this round too, except for newcomers.
  void Run(Who who) {
    // Goes by index and rereads the size, because a resumed coroutine may append entries and move
    // the vector's storage.
    for (size_t i = 0, count = entries.size(); i < (who == NoNewcomers ? count : entries.size()); ++i) {
      Waiting* waiting = entries[i];
      if (!waiting || (who == OnlyWoken && waiting->what != For::Wake) || !waiting->IsOver()) continue;
      // Must come before resuming: the coroutine may enter this same Waiting again, or destroy it
      // along with its frame.
      Remove(*waiting);
      waiting->who.Resume();
    }
    // Closes the gaps in order: [a, null, b] becomes [a, b], and b's slot goes from 2 to 1.
    size_t kept = 0;
    for (Waiting* waiting : entries)
      if (waiting) waiting->slot = int(kept), entries[kept++] = waiting;
    entries.resize(kept);
  }

private:
  std::vector<Waiting*> entries;
};

struct WaitLists {
  Waiting::List routines, tasks, endOfFrame;
};
// Never taken down: whoever still waits when the program ends stays known.
static WaitLists* current = new WaitLists;

RoutineRunner::OwnWaits::OwnWaits() : lists(new WaitLists), before(std::exchange(current, lists)) {}
// Restores the earlier lists first, as they take over whoever still waits here.
RoutineRunner::OwnWaits::~OwnWaits() {
  current = before;
  for (auto list : {&WaitLists::routines, &WaitLists::tasks, &WaitLists::endOfFrame})
    (lists->*list).HandOverTo(current->*list);
  delete lists;
}

void Waiting::Enter(For forWhat, Continuation continuation, double time, std::function<bool()>* holds) {
  Leave();
  what = forWhat, who = continuation, until = time, condition = holds;
  entered = Time::FrameCount();
  // The end of the frame takes precedence; otherwise coroutines that belong to a routine and those
  // of tasks wait apart.
  list = what == For::EndOfFrame ? &current->endOfFrame : who.routine ? &current->routines : &current->tasks;
  list->Add(*this);
}

void Waiting::Leave() {
  if (slot >= 0) list->Remove(*this);
}

bool Waiting::IsOver() {
  if (what == For::Wake || what == For::EndOfFrame) return true;
  // Holds a wait back until a later frame: Seconds(0) entered in frame 10 is over in frame 11 at
  // the earliest. Woken entries skip this test and can go on in the same frame.
  if (entered == Time::FrameCount()) return false;
  if (what == For::GameTime) return Time::Game() >= until;
  if (what == For::RealTime) return Time::Unscaled() >= until;
  if (what == For::NextFrame) return true;
  try {
    return (*condition)();
  } catch (...) {
    error = std::current_exception();  // ends the one who waits
    return true;
  }
}

// Routines go before tasks, so a task woken by a routine that ends here still runs in this call,
// while a routine woken during the tasks' pass waits for a later one.
void RoutineRunner::RunWaits() {
  RunMainThreadActions();
  current->routines.Run(Waiting::List::Everybody);
  current->tasks.Run(Waiting::List::Everybody);
}
void RoutineRunner::RunWoken() {
  current->routines.Run(Waiting::List::OnlyWoken);
  current->tasks.Run(Waiting::List::OnlyWoken);
}
void RoutineRunner::RunEndOfFrame() { current->endOfFrame.Run(Waiting::List::NoNewcomers); }

// ---- routines

void Continuation::Resume() const { RoutineRunner::Resume(*this); }

void RoutineRunner::Resume(const Continuation& who) {
  if (!who.routine) return who.coroutine.resume();
  // Taken before resuming, since `who` may lie in a Waiting that the coroutine destroys. While
  // `inside` is above zero, Settle leaves the record alone, even if the stretch stops its own
  // routine.
  RunningRoutine& routine = *who.routine;
  ++routine.inside;
  who.coroutine.resume();
  --routine.inside;
  Settle(routine);
}

std::coroutine_handle<> Routine::promise_type::Finish::await_suspend(
    std::coroutine_handle<promise_type> self) noexcept {
  // An awaited routine passes straight on to its awaiter within the same stretch; the outermost
  // one has none and returns to Resume.
  std::coroutine_handle<> next = self.promise().waiting.coroutine;
  return next ? next : std::noop_coroutine();
}

// With the no-op, control falls back to Resume, whose Settle then destroys the stopped chain.
std::coroutine_handle<> Routine::FirstStretch() const {
  return handle.promise().routine->stopped ? std::coroutine_handle<>(std::noop_coroutine()) : handle;
}

RunningRoutine* RoutineRunner::Start(Component& host, Routine routine, std::string_view name) {
  if (!routine.handle) return nullptr;
  if (!host.IsAlive() || !host.node->IsActive()) {
    LogWarning(host.GetType().name + " on " + host.node->name + " can't start a routine: the object is not active");
    return nullptr;
  }
  auto* running = new RunningRoutine{{}, &host, std::move(routine), std::string(name)};
  running->next = host.routines;
  if (running->next) running->next->previous = running;
  host.routines = running;
  running->routine.handle.promise().routine = running;
  // Counted before the first stretch, which may already end the routine and make Settle drop a
  // reference. The returned pointer carries this count; RoutineHandle's constructor adds none.
  ++running->references;
  Resume({running->routine.handle, running});
  return running;
}

/// After a stretch, or when stopped from outside: clears away what is over.
void RoutineRunner::Settle(RunningRoutine& running) {
  if (running.inside > 0 || running.ended) return;
  bool done = running.routine.handle.done();
  if (!done && !running.stopped) return;
  if (done && running.routine.handle.promise().error)
    LogError(running.host ? "in a routine of " + running.host->GetType().name : "in a routine that had been stopped",
             running.routine.handle.promise().error);
  running.ended = true;
  running.stopped |= !done;
  Leave(running);
  // Awaiters are queued, not resumed here, so none of their code runs in the middle of this
  // cleanup.
  for (RoutineHandle::Awaiter* awaiting = running.awaiting; awaiting; awaiting = awaiting->next)
    awaiting->waiting.Enter(Waiting::For::Wake, awaiting->who);
  running.awaiting = nullptr;
  // Keeps the frame until the function returns, so its locals are destroyed after the record has
  // been unlinked and marked as ended.
  Routine over = std::move(running.routine);
  Drop(&running);
}

void RoutineRunner::Leave(RunningRoutine& running) {
  if (!running.host) return;
  (running.previous ? running.previous->next : running.host->routines) = running.next;
  if (running.next) running.next->previous = running.previous;
  running.previous = running.next = nullptr;
  running.host = nullptr;
}

void RoutineRunner::Stop(RunningRoutine& running) {
  if (running.ended || running.stopped) return;
  running.stopped = true;
  // Unlinks at once, though the frame must survive until the stretch is over; StopAll relies on
  // each Stop removing the head of the list.
  if (running.inside > 0) Leave(running);  // its stretch still ends normally
  Settle(running);
}

void RoutineRunner::StopAll(Component& host) {
  while (host.routines) Stop(*host.routines);
}

void RoutineRunner::StopNamed(Component& host, std::string_view name) {
  for (RunningRoutine* running = host.routines; running;) {
    // Read first, because Stop may delete the record.
    RunningRoutine* next = running->next;
    if (running->name == name) Stop(*running);
    running = next;
  }
}

void RoutineRunner::Drop(RunningRoutine* running) {
  if (running && --running->references == 0) delete running;
}

RoutineHandle::RoutineHandle(RunningRoutine* started) : routine(started) {}
RoutineHandle::RoutineHandle(const RoutineHandle& other) : routine(other.routine) {
  if (routine) ++routine->references;
}
RoutineHandle::~RoutineHandle() { RoutineRunner::Drop(routine); }
bool RoutineHandle::IsRunning() const { return routine && !routine->ended && !routine->stopped; }
void RoutineHandle::Stop() const {
  if (routine) RoutineRunner::Stop(*routine);
}

RoutineHandle::Awaiter::Awaiter(RunningRoutine* routine) : routine(routine) {
  if (routine) ++routine->references;
}
RoutineHandle::Awaiter::~Awaiter() {
  if (!routine) return;
  // Finds itself when the waiting coroutine is destroyed before the routine ends; after Settle the
  // list is empty.
  for (Awaiter** link = &routine->awaiting; *link; link = &(*link)->next)
    if (*link == this) {
      *link = next;
      break;
    }
  RoutineRunner::Drop(routine);
}
bool RoutineHandle::Awaiter::await_ready() const { return !routine || routine->ended; }
void RoutineHandle::Awaiter::Join() {
  Awaiter** last = &routine->awaiting;
  while (*last) last = &(*last)->next;
  *last = this;
}
// An empty handle, as from a routine that could not start, also counts as cancelled, and so does a
// routine stopped during its last stretch, even if it ran to its end.
void RoutineHandle::Awaiter::await_resume() const {
  if (!routine || routine->stopped) throw Cancelled();
}

}  // namespace Engine
