#include "engine/base/memory_use.h"

#include <malloc.h>

namespace Engine {

MemoryUse GetMemoryUse() {
  const struct mallinfo all = mallinfo();
  auto bytes = [](auto amount) { return size_t(uint32_t(amount)); };  // some libraries count them as int
  return {bytes(all.uordblks) + bytes(all.hblkhd), bytes(all.arena) + bytes(all.hblkhd)};
}

}  // namespace Engine
