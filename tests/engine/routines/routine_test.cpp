/*
 * Steps a loop by hand and counts how far routines, tasks and delayed calls have come. Worker
 * holds the coroutines and writes their progress into ticks and rings; RoutineTest gives its cases
 * a fresh loop with one Worker on an active node, and Frame or Pass lets waiting code go on. A
 * routine ends when its object becomes inactive, while a task goes on without it until the game
 * itself ends. The last two cases need no Worker and make a TestLoop of their own.
 */
#include "tests/engine/test_loop.h"

using namespace Engine;

class Worker : public Component {
public:
  // Has no end of its own: it counts once inside the start call and once in each frame after that,
  // until someone stops it.
  Routine Count(int* ticks) {
    for (;;) {
      ++*ticks;
      co_await NextFrame();
    }
  }
  Routine CountFor(int frames) {
    for (; frames > 0; --frames) {
      ++ticks;
      co_await NextFrame();
    }
  }
  Routine Outer() {
    co_await CountFor(2);
    ticks += 100;
  }
  // Stops itself along with the others, but a coroutine can only be left where it waits. So the
  // stretch runs on to the next co_await: ticks becomes 7, the new Count lives, and 1000 is never
  // written.
  Routine StopEverythingThenGoOn(int* other) {
    co_await NextFrame();
    StopAllRoutines();
    StartRoutine(Count(other));
    ticks = 7;
    co_await NextFrame();
    ticks = 1000;
  }
  // Already stopped when it reaches the second co_await, so CountFor may not even begin, and ticks
  // stays 0.
  Routine StopEverythingThenAwait(int frames) {
    co_await NextFrame();
    StopAllRoutines();
    co_await CountFor(frames);
    ticks += 100;
  }
  Routine Fail() {
    co_await NextFrame();
    throw std::runtime_error("on purpose");
  }
  Routine StopAndFail() {
    co_await NextFrame();
    StopAllRoutines();
    throw std::runtime_error("after its end");
  }
  Task<int> Slow(int result) {
    co_await Delay(100);
    co_return result;
  }
  Task<int> Chain() { co_return co_await Ready() + co_await Ready(); }
  Task<int> Ready() { co_return 1; }
  // Tells by ticks how the wait ended: 1 when the routine finished, 2 when it was stopped.
  Task<> AwaitRoutine(RoutineHandle routine) {
    try {
      co_await routine;
      ticks = 1;
    } catch (const Cancelled&) {
      ticks = 2;
    }
  }
  Task<> Store() { ticks = co_await Slow(5); }
  Routine StoreInRoutine() { ticks = co_await Slow(6); }
  void Ring() { ++rings; }
  // Books itself again, so it rings every 0.1 seconds until the call is cancelled.
  void RingAgain() {
    ++rings;
    After("RingAgain", 0.1f);
  }

  int ticks = 0, rings = 0;
  FIELDS(Worker)
  METHODS(Worker, Ring, RingAgain, Outer)
};

struct RoutineTest : TestLoop {
  // The base has cleared away the old world before this member is set, so the node belongs to the
  // fresh loop.
  Worker& worker = *NewNode("Worker")->Add<Worker>();
};

TEST_CASE_FIXTURE(RoutineTest,
                  "a routine runs its first stretch inside the start call and ends with its object's activity") {
  int ticks = 0;
  RoutineHandle handle = worker.StartRoutine(worker.Count(&ticks));
  CHECK(ticks == 1);
  Frame(2);
  CHECK(ticks == 3);
  // Switching off the component alone leaves its routines running; only the inactive node ends
  // them, and waking it again doesn't bring them back.
  worker.SetEnabled(false);
  Frame();
  CHECK(ticks == 4);
  worker.node->SetActive(false);
  CHECK(!handle.IsRunning());
  worker.node->SetActive(true);
  Frame();
  CHECK(ticks == 4);
}

TEST_CASE_FIXTURE(RoutineTest, "nested routines, by name too") {
  worker.StartRoutine("Outer");
  Frame();
  CHECK(worker.ticks == 2);
  Frame();
  // When the inner routine ends, the outer one goes on in the same frame, so the 100 is added
  // without a frame between.
  CHECK(worker.ticks == 102);
  worker.StartRoutine("Outer");
  worker.StopRoutine("Outer");
  Frame(5);
  // The first stretch ran inside StartRoutine and made 102 into 103; the stop came before anything
  // else.
  CHECK(worker.ticks == 103);
  CHECK_THROWS(worker.StartRoutine("Nowhere"));
}

TEST_CASE_FIXTURE(RoutineTest, "stopping everything from inside: this stretch ends, later ones live") {
  int before = 0, after = 0;
  worker.StartRoutine(worker.Count(&before));
  worker.StartRoutine(worker.StopEverythingThenGoOn(&after));
  Frame(4);
  CHECK(worker.ticks == 7);
  // One tick at the start, and one more only if Count has its turn before the stop in the first
  // frame.
  CHECK(before <= 2);
  // One tick when it was started in the first frame, then one in each of the other three.
  CHECK(after == 4);
}

TEST_CASE_FIXTURE(RoutineTest, "whoever has been stopped begins no routine that it awaits") {
  for (int frames : {0, 1}) {
    worker.StartRoutine(worker.StopEverythingThenAwait(frames));
    Frame(3);
    CHECK(worker.ticks == 0);
  }
}

TEST_CASE_FIXTURE(RoutineTest, "a failing routine is logged, a stopped one cancels the task that awaits it") {
  ExpectError("in a routine of");
  RoutineHandle failing = worker.StartRoutine(worker.Fail());
  Frame(2);
  CHECK(!failing.IsRunning());
  // A routine that has been stopped still has its exception logged when its last stretch throws.
  ExpectError("after its end");
  worker.StartRoutine(worker.StopAndFail());
  Frame(2);

  int ticks = 0;
  RoutineHandle endless = worker.StartRoutine(worker.Count(&ticks));
  Task<> waiting = worker.AwaitRoutine(endless);
  endless.Stop();
  Frame();
  CHECK(worker.ticks == 2);
}

TEST_CASE_FIXTURE(RoutineTest, "tasks outlive their object; finished ones go on in the same call") {
  Task<int> chain = worker.Chain();
  // Neither Ready waits for anything, so the whole chain is done before the call returns, without
  // a frame.
  CHECK(chain.IsDone());
  worker.Store().Forget();
  worker.StartRoutine(worker.StoreInRoutine());
  Ref<Worker> kept = &worker;
  worker.node->SetActive(false);
  Pass(0.2f);
  // The task wrote its 5 although the object was inactive; the routine beside it was ended and
  // never wrote its 6.
  CHECK(worker.ticks == 5);
  worker.node->SetActive(true);
  worker.StartRoutine(worker.StoreInRoutine());
  Pass(0.2f);
  CHECK(worker.ticks == 6);
  worker.Store().Forget();
  Destroy(worker.node);
  Pass(0.2f);  // still writes into its own memory, which goes afterwards
  CHECK(!kept);
}

TEST_CASE_FIXTURE(RoutineTest, "two clocks") {
  int game = 0, real = 0;
  auto wait = [](int* done, bool isReal) -> Task<> {
    if (isReal)
      co_await Delay(100);
    else
      co_await Seconds(0.1f);
    *done = 1;
  };
  // With the game's clock standing still, Seconds can't pass while Delay, which counts real time,
  // does.
  Time::SetScale(0);
  wait(&game, false).Forget();
  wait(&real, true).Forget();
  Pass(0.2f);
  CHECK(real == 1);
  CHECK(game == 0);
  Time::SetScale(1);
  Pass(0.2f);
  CHECK(game == 1);
}

TEST_CASE_FIXTURE(RoutineTest, "delayed calls reach inactive objects; cancel and destroy drop them") {
  worker.After("Ring", 1);
  worker.After("Ring", 1);
  worker.node->SetActive(false);
  Pass(1.1f);
  CHECK(worker.rings == 2);
  worker.After("RingAgain", 0);
  Frame();
  CHECK(worker.rings == 3);
  Pass(0.35f);
  // The call without delay rang in the next frame, making 3; then 0.35 seconds have room for three
  // more at 0.1, 0.2 and 0.3, and a fourth is pending.
  CHECK(worker.rings == 6);
  CHECK(worker.IsCallPending("RingAgain"));
  worker.CancelCalls("RingAgain");
  Pass(1);
  CHECK(worker.rings == 6);
}

TEST_CASE_FIXTURE(RoutineTest, "whoever misspells a call hears of it") {
  CHECK_THROWS(worker.After("Sing", 1));
  CHECK_THROWS(worker.StartRoutine("Sing"));
  ExpectError("Worker has no method \"Sing\"");
  SUBCASE("cancelled") { worker.CancelCalls("Sing"); }
  SUBCASE("asked for") { CHECK_FALSE(worker.IsCallPending("Sing")); }
  SUBCASE("a routine that is stopped") { worker.StopRoutine("Sing"); }
}

TEST_CASE_FIXTURE(RoutineTest, "completion, lock, cancellation and quiet times") {
  Completion<int> source;
  int got = 0;
  auto take = [&]() -> Task<> { got += co_await source; };
  Task<> first = take(), second = take();
  CHECK(source.SetResult(4));
  CHECK(!source.SetResult(5));
  Frame();
  // Both waiting tasks receive the first result, 4 + 4; the second SetResult is refused and
  // changes nothing.
  CHECK(got == 8);

  Lock lock;
  std::string order;
  auto hold = [&](char name) -> Task<> {
    // The lock is held as long as this variable lives, through the wait, so no other letter can
    // come between a small one and its capital.
    auto held = co_await lock.Take();
    order += name;
    co_await NextFrame();
    order += char(std::toupper(name));
  };
  Task<> a = hold('a'), b = hold('b'), c = hold('c');
  Frame(8);
  CHECK(order == "aAbBcC");
  CHECK(!lock.IsTaken());

  Debouncer saver(100);
  int saved = 0;
  for (int i = 1; i <= 5; ++i) {
    saver.Call([&, i] { saved = i; });
    // Each call comes 0.06 seconds after the last, before the 100 milliseconds are over, and
    // starts the wait anew; only the fifth is ever carried out.
    Pass(0.06f);
  }
  CHECK(saved == 0);
  Pass(0.1f);
  CHECK(saved == 5);
  saver.Call([&] { saved = 9; });
  saver.Drop();
  Pass(0.2f);
  CHECK(saved == 5);

  int done = 0;
  RunBlocking([&]() -> Task<> {
    co_await Delay(20);
    done = 1;
  });
  CHECK(done == 1);
}

TEST_CASE("what a blocking call leaves waiting goes on in the loop, or ends with the game") {
  TestLoop loop;
  int done = 0;
  auto later = [&](float seconds) -> Task<> {
    co_await RealSeconds(seconds);
    ++done;
  };
  RunBlocking([&]() -> Task<> {
    // RunBlocking returns while both still wait. The first ends within the two seconds below, the
    // second is still waiting when the loop closes.
    later(1), later(100);
    co_return;
  });
  loop.Pass(2);
  CHECK(done == 1);
}

TEST_CASE("when the game ends, every task lets go of what it holds and never goes on") {
  TestLoop loop;
  auto held = std::make_shared<int>(0);
  auto waitFor = [](std::shared_ptr<int> held, auto awaited) -> Task<> {
    co_await awaited;
    ++*held;
  };
  DefineScene("never", [](Node&) {});
  waitFor(held, LoadScene("never", SceneMode::Single, false).Wait());
  waitFor(held, Completion<>());
  Task<> kept = waitFor(held, waitFor(held, NextFrame()));
  CloseAll();
  // Four waiting coroutines each had a share in the number; a count of 1 shows that all have let
  // go, even the one that kept still refers to.
  CHECK(held.use_count() == 1);
  loop.Frame(2);
  CHECK(*held == 0);
  CHECK_THROWS_AS(kept.await_resume(), Cancelled);
}
