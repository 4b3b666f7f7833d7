#pragma once
#include <cstddef>

namespace Engine {

/// What the program's allocator has from the system, in bytes.
struct MemoryUse {
  size_t used = 0, reserved = 0;
};
MemoryUse GetMemoryUse();

}  // namespace Engine
