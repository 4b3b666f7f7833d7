/*
 * Checks the bridges between tasks and code that is not a coroutine: routines that wait for a
 * task, and a call that blocks until it is done.
 */
#include "game/core/helpers/async_coroutine_helper.h"

#include "engine/ui/rectangle.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

static Task<int> Answer(bool fails) {
  // As this is a coroutine, the exception is kept in the task and reaches whoever takes its
  // result.
  if (fails) throw std::runtime_error("on purpose");
  co_return 42;
}

TEST_CASE("routines wait for tasks, and are called back unless they fail") {
  ExpectError("in a routine of Rectangle: on purpose");
  TestLoop loop;
  auto* host = NewNode("host")->Add<Rectangle>();
  std::vector<int> heard;
  auto hear = [&](int answer) { heard.push_back(answer); };
  host->StartRoutine(AsyncCoroutineHelper::WaitForAsync<int>(Answer(false), hear));
  // The task never waits, so the callback has run before StartRoutine returns.
  CHECK(heard == std::vector{42});
  host->StartRoutine(AsyncCoroutineHelper::WaitForAsync<int>(Answer(true), hear));
  host->StartRoutine(AsyncCoroutineHelper::WaitForAsync([]() -> Task<> { co_await Seconds(1); }(), [&] { hear(1); }));
  loop.Pass(0.9f);
  CHECK(heard == std::vector{42});
  loop.Pass(0.2f);
  // At 1.1 seconds the one-second task is over; the failed one has added nothing.
  CHECK(heard == std::vector{42, 1});
  CHECK(CountErrors("in a ") == 1);
}

TEST_CASE("code that can't wait gets the result of a task, or what went wrong") {
  TestLoop loop;
  CHECK(AsyncHelpers::RunSync<int>([] { return Answer(false); }) == 42);
  try {
    AsyncHelpers::RunSync<int>([] { return Answer(true); });
    FAIL("no error");
  } catch (const std::exception& error) {
    CHECK(error.what() == std::string("AsyncHelpers.Run method threw an exception."));
    // The original error is nested in the general one.
    CHECK_THROWS_WITH(std::rethrow_if_nested(error), "on purpose");
  }
}
