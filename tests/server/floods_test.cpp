#include "tests/server/floods.h"

#include "tests/drivers/few_or_many.h"
#include "tests/server/device.h"
#include "tests/server/test_backend.h"

using namespace Server;

namespace {

/// What nobody should wait for, on a machine that is busy with other tests and looks after its memory. `others_wait_ms`
/// measures it by itself.
constexpr double tooLong = 700;  // milliseconds
const double seconds = FewOrMany(2, 60);

}  // namespace

TEST_CASE("live messages ahead of their turn hold up no request, and no other live connection") {
  TestBackend test;
  const Value rude = Phone(test.backend).SignIn("rude"), login = Phone(test.backend).SignIn("device 1");
  const std::string introduction =
      Device::Introduction(rude["Id"].Integer(), rude["SessionId"].Text(), "word of the game");
  for (const std::string& words : {introduction, std::string()}) {
    CAPTURE(words.empty());
    Flood flood(1, BackwardMessages(test.backend, words));
    const Others others = PlayMeanwhile(test.backend, seconds);
    CHECK(others.slowest < tooLong);
    CHECK(others.answers > 50 * seconds);
    Device device(test.backend, login);
    CHECK(device.Hear(1));
  }
}
