#pragma once
#include <unistd.h>

#include "engine/files/files.h"

namespace Engine {

/// A data folder of its own for one test, gone afterwards with all that lies beside it. In memory, where flushing takes
/// no time.
struct DataFolder {
  std::string before = Files::Persistent();
  std::string around = "/dev/shm/varnholt_test_XXXXXX";
  DataFolder() {
    Files::SetPersistent(mkdtemp(around.data()) + std::string("/data"));
    Files::MakeFolder(Files::Persistent());
  }
  ~DataFolder() {
    Files::FinishBackground();
    Files::Delete(around);
    Files::SetPersistent(before);
  }
};

}  // namespace Engine
