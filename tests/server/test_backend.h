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

/// For tests with hundreds of connections, whose both ends they hold.
inline void AllowManyFiles() {
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);
}

}  // namespace Server
