#pragma once
#include <unistd.h>

#include "engine/files/files.h"

namespace Engine {

/// A data folder of its own for one test, gone afterwards. In memory, where flushing takes no time.
struct DataFolder {
  std::string before = Files::Persistent();
  DataFolder() {
    char name[] = "/dev/shm/varnholt_test_XXXXXX";
    Files::SetPersistent(mkdtemp(name));
  }
  ~DataFolder() {
    Files::FinishBackground();
    Files::Delete(Files::Persistent());
    Files::SetPersistent(before);
  }
};

}  // namespace Engine
