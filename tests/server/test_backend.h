/// A backend of its own for a test.
#pragma once
#include <sys/resource.h>

#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"
#include "tests/server/phone.h"

namespace Server {

struct TestBackend {
  TestLoop loop;
  DataFolder folder;
  Backend backend{
      {Files::Persistent() + "/backend", 0, 0, {"key of the game", "local token", "word of the game"}, StandIns()}};
  TestBackend() { backend.Start(); }
};

/// Patient enough for the busiest machine.
inline bool ComesTrue(const std::function<bool()>& holds) {
  using namespace std::chrono;
  for (const auto end = steady_clock::now() + 2min; !holds(); std::this_thread::sleep_for(20ms))
    if (steady_clock::now() > end) return false;
  return true;
}

/// For tests with hundreds of connections, whose both ends they hold.
inline void AllowManyFiles() {
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
}

}  // namespace Server
