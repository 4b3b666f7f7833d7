/// A backend of its own for a test.
#pragma once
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

}  // namespace Server
