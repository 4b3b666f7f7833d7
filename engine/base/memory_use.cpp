#include "engine/base/memory_use.h"

#include <malloc.h>

namespace Engine {

MemoryUse GetMemoryUse() {
  const auto use = mallinfo2();
  return {use.uordblks + use.hblkhd, use.arena + use.hblkhd};
}

}  // namespace Engine
