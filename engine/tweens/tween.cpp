/*
 * Keeps the running tweens in a pool of records and moves them on in the Tweens phase. A Tween is
 * only a slot and a number, which Find turns into the record while both still fit, so calls on a
 * handle whose tween is over do nothing. Start puts a motion into a record; Step takes the time
 * since its start, and ShowAt makes of it a lap and a share of that lap, which the ease or curve
 * bends before the motion writes the value. A sequence is itself a tween, whose Line passes its
 * time on to its children.
 */
#include "engine/tweens/tween.h"

#include <deque>

#include "engine/base/log.h"
#include "engine/data/curve.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"

namespace Engine {

constexpr double closeEnough = 1e-4;  // seconds: the lengths of many frames never add up exactly

struct Tween::Record {
  Ref<Object> owner;
  alignas(std::max_align_t) std::byte place[room];
  Motion* motion = nullptr;  // in `place`
  uint32_t slot = 0;
  uint32_t number = 0;  // counts all tweens; 0 while the slot is unused
  double start = 0;     // by its clock
  double pausedAt = 0;
  float delay = 0, seconds = 0;
  int laps = 1, lap = 0;
  Ease ease = Ease::Linear;
  bool inRealTime = false, backAndForth = false, paused = false;
  bool begun = false;       // knows the value it starts from
  bool atStart = true;      // shows that value, or nothing yet
  bool arrived = false;     // shows the end of its last lap
  bool over = false;        // waits to be cleared away
  bool inSequence = false;  // which moves it
  Record *next = nullptr, *previous = nullptr;
  Record *firstChild = nullptr, *lastChild = nullptr;  // of a sequence
  Curve curve;                                         // in place of the ease, unless it is empty
  std::function<void()> onStep, onEnd;

  ~Record() {
    if (motion) motion->~Motion();
  }

  double Now() const { return inRealTime ? Time::Unscaled() : Time::Game(); }
  double Length() const { return delay + double(seconds) * std::max(laps, 1); }

  /// Shows what there is to see at `time` after its start.
  void Advance(double time) {
    // An owner that was never given is fine; one that was given and is gone ends the tween before
    // its motion can touch it.
    if (!owner.IsNone() && !owner) over = true;
    if (over) return;
    try {
      ShowAt(time);
    } catch (...) {
      over = true;
      LogError("in a tween", std::current_exception());
    }
  }

  void ShowAt(double time) {
    time -= delay;
    if (time < 0) return BackToStart();
    bool atEnd = laps && time + closeEnough >= double(seconds) * laps;
    // A sequence goes on advancing children that have arrived, and without this their OnEnd would
    // run again each time.
    if (atEnd && arrived) return;
    if (!begun) motion->Begin();
    begun = true;
    atStart = false;
    arrived = atEnd;

    // With laps of 2 seconds, time 5 gives 2.5 laps, so lap 2 and a share of 0.5. At the end of
    // three laps it is 3 less lap 2, a share of 1 rather than 0 of a fourth lap.
    double lapsRun = atEnd ? laps : seconds > 0 ? time / seconds : 0;
    int newLap = atEnd ? laps - 1 : int(lapsRun);
    if (newLap > lap && !backAndForth) motion->StartLap();
    lap = newLap;
    Show(float(lapsRun - lap));
    if (onStep) onStep();
    if (atEnd && onEnd) onEnd();
  }

  void BackToStart() {
    // A tween still in its delay has shown nothing, so it leaves the value alone.
    if (!atStart) Show(0);
    lap = 0;
    arrived = false;
    atStart = true;
  }

  void Show(float share) {
    if (backAndForth && lap % 2) share = 1 - share;
    motion->Show(curve.IsEmpty() ? Eased(ease, share) : curve.At(share));
  }
};

/// All tweens, in the order in which they were started.
class Tween::Pool {
public:
  Record& Take() {
    if (unused.empty()) {
      unused.push_back(uint32_t(records.size()));
      records.emplace_back().slot = unused.back();
    }
    Record& record = records[unused.back()];
    unused.pop_back();
    running.push_back(&record);
    return record;
  }

  // A slot is used again after its tween is cleared, so the number must fit too. A tween that is
  // over is out of reach at once, though its record waits for Tidy.
  Record* Find(uint32_t slot, uint32_t number) {
    if (!number || slot >= records.size()) return nullptr;
    Record& record = records[slot];
    return record.number == number && !record.over ? &record : nullptr;
  }

  void Step() {
    for (size_t i = 0, count = running.size(); i < count; ++i) {  // those started meanwhile begin in the next frame
      Record& record = *running[i];
      if (record.inSequence || record.paused) continue;
      record.Advance(record.Now() - record.start);
      // Asked after the callbacks: a Rewind in OnEnd takes `arrived` back, and the tween runs
      // again.
      record.over |= record.arrived;
    }
    Tidy();
  }

private:
  void Tidy() {
    size_t kept = 0;
    for (Record* record : running) {
      if (!record->number || record->inSequence) continue;  // its sequence looks after it, or has ended
      if (record->over)
        Clear(*record);
      else
        running[kept++] = record;
    }
    running.resize(kept);
  }

  void Clear(Record& record) {
    // The next child is taken before the clearing, which wipes the link to it.
    for (Record* child = record.firstChild; child;) Clear(*std::exchange(child, child->next));
    uint32_t slot = record.slot;
    record.~Record();
    new (&record) Record;
    record.slot = slot;
    unused.push_back(slot);
  }

  std::deque<Record> records;  // none ever moves
  std::vector<uint32_t> unused;
  std::vector<Record*> running;
};

static Static<Tween::Pool> pool;
static const AtPhase step(Phase::Tweens, [] { pool->Step(); });

Tween::Record* Tween::Find() const { return pool->Find(slot, number); }

Tween Tween::Start(const Ref<Object>& owner, float seconds, Motion& motion, MoveIn moveIn) {
  static uint32_t started = 0;  // never set back: old handles must not fit new tweens
  if (!owner.IsNone() && !owner) return {};
  Record& record = pool->Take();
  record.owner = owner;
  record.motion = moveIn(record.place, motion);
  record.number = ++started;
  record.seconds = seconds;
  record.start = record.Now();
  Tween tween;
  tween.slot = record.slot;
  tween.number = record.number;
  return tween;
}

// ---- how it runs

Tween Tween::With(Ease ease) const {
  if (Record* record = Find()) record->ease = ease;
  return *this;
}

Tween Tween::With(const Curve& curve) const {
  if (Record* record = Find()) record->curve = curve;
  return *this;
}

Tween Tween::After(float seconds) const {
  if (Record* record = Find()) record->delay = seconds;
  return *this;
}

Tween Tween::Loop(int times) const {
  if (Record* record = Find()) record->laps = times;
  return *this;
}

Tween Tween::BackAndForth(int times) const {
  if (Record* record = Find()) record->laps = times, record->backAndForth = true;
  return *this;
}

Tween Tween::InRealTime() const {
  if (Record* record = Find()) {
    record->inRealTime = true;
    // The two clocks stand at different times. With game time at 40 and unscaled time at 55, the
    // old start would put the tween 15 seconds ahead.
    record->start = record->Now();
  }
  return *this;
}

Tween Tween::OnStep(std::function<void()> call) const {
  if (Record* record = Find()) record->onStep = std::move(call);
  return *this;
}

Tween Tween::OnEnd(std::function<void()> call) const {
  if (Record* record = Find()) record->onEnd = std::move(call);
  return *this;
}

// ---- while it runs

bool Tween::IsRunning() const {
  Record* record = Find();
  return record && (record->owner.IsNone() || record->owner);
}

void Tween::Stop() const {
  if (Record* record = Find()) record->over = true;
}

void Tween::Finish() const {
  Record* record = Find();
  if (!record) return;
  // An endless tween gets its end where its present lap ends: in lap 3, counted from 0, it now has
  // 4 laps.
  if (!record->laps) record->laps = record->lap + 1;
  record->Advance(record->Length());
  record->over = true;
}

void Tween::Rewind() const {
  Record* record = Find();
  if (!record) return;
  record->BackToStart();
  // With `pausedAt` moved as well, a later Resume adds only the time since the rewind.
  record->start = record->pausedAt = record->Now();
}

void Tween::Pause() const {
  Record* record = Find();
  if (!record || record->paused) return;
  record->paused = true;
  record->pausedAt = record->Now();
}

void Tween::Resume() const {
  Record* record = Find();
  if (!record || !record->paused) return;
  record->paused = false;
  // Paused at 10 and resumed at 14, its start moves on by 4, so it continues from the same spot.
  record->start += record->Now() - record->pausedAt;
}

// ---- sequences

/// Moves the tweens of a sequence.
struct Tween::Line : Motion {
  void Show(float progress) override {
    double time = double(progress) * self->seconds;
    if (time < shown)  // each began from what those before it had left, so the last one goes back first
      for (Record* tween = self->lastChild; tween; tween = tween->previous) tween->Advance(time);
    else
      for (Record* tween = self->firstChild; tween; tween = tween->next) tween->Advance(time);
    shown = time;
  }
  // A frame may jump over the last bit of a lap. Going to the end first lets the children arrive
  // and their calls run; going to 0 then sets them back for the next lap.
  void StartLap() override {
    Show(1);
    Show(0);
  }

  Record* self = nullptr;
  double shown = 0;
};

struct Nothing : Tween::Motion {
  void Show(float) override {}
};

Sequence::Sequence(const Ref<Object>& owner) : Tween(Start(owner, 0, Line())) {
  // Line needs its record, which exists only after Start. The pointer holds because records never
  // move.
  if (Record* record = Find()) static_cast<Line*>(record->motion)->self = record;
}

Sequence& Sequence::At(float seconds, Tween tween) {
  Record *record = Tween::Find(), *added = Find(tween);
  if (!record || !added) return *this;
  // An endless child would leave the sequence without a length, and a child has only one pair of
  // links, so it can be in one sequence.
  assert(added->laps && !added->inSequence);
  added->inSequence = true;
  // Children count time from the start of the sequence, so their place is added to their own
  // delay: a tween with a delay of 0.5, put at 2, begins at 2.5.
  added->delay += seconds;
  added->previous = std::exchange(record->lastChild, added);
  (added->previous ? added->previous->next : record->firstChild) = added;
  record->seconds = std::max(record->seconds, float(added->Length()));
  lastStart = seconds;
  return *this;
}

Sequence& Sequence::Then(Tween tween) {
  Record* record = Find();
  return At(record ? record->seconds : 0, tween);
}

Sequence& Sequence::Beside(Tween tween) { return At(lastStart, tween); }

Sequence& Sequence::Wait(float seconds) {
  if (Record* record = Find()) record->seconds += seconds;
  return *this;
}

Sequence& Sequence::Call(std::function<void()> call) {
  // A tween of no length arrives as soon as its time comes, which runs the call. Each lap that
  // sets it back to its start makes it run again.
  return Then(Start(nullptr, 0, Nothing()).OnEnd(std::move(call)));
}

Sequence& Sequence::CallAt(float seconds, std::function<void()> call) {
  return At(seconds, Start(nullptr, 0, Nothing()).OnEnd(std::move(call)));
}

}  // namespace Engine
