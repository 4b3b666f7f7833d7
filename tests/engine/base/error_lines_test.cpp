/*
 * Tests the rules of the log within tests: an error line that was not announced fails the test,
 * and so does an announced one that never comes. It also checks which exceptions LogFailure
 * reports as errors.
 */
#include <thread>

#include "engine/net/http_client.h"
#include "engine/services/failure.h"
#include "engine/services/service.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

namespace {

struct BadEnd {
  ~BadEnd() { LogError("on purpose"); }
};

}  // namespace

// doctest wants exactly five failures, one from each subcase, so the case also fails if one of
// them goes unnoticed.
TEST_CASE("each of these fails its test" * doctest::expected_failures(5)) {
  SUBCASE("an error line from another thread") {
    std::thread([] { LogError("on purpose"); }).join();
  }
  SUBCASE("one while the fixtures close") { BadEnd fixture; }
  SUBCASE("one that comes before it is expected") {
    LogError("on purpose");
    ExpectError("on purpose");
    // This one meets the expectation, which leaves the line before ExpectError as the only
    // failure.
    LogError("on purpose");
  }
  SUBCASE("another than the one that is allowed") {
    AllowError("by chance");
    LogError("on purpose");
  }
  SUBCASE("an expected one that never comes") { ExpectError("on purpose"); }
}

TEST_CASE("what the network or a service does to the game is no error") {
  LogFailure("asking", std::make_exception_ptr(HttpTimeout("late")));
  LogFailure("asking", std::make_exception_ptr(ServiceFailure("refused")));
  ExpectError("asking: ours");
  LogFailure("asking", std::make_exception_ptr(std::out_of_range("ours")));
}
