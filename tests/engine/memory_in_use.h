/*
 * Asks the address sanitizer where it is built in, because it brings its own allocator, and
 * otherwise the engine's count.
 */
#pragma once
#include <sanitizer/allocator_interface.h>

#include "engine/base/memory_use.h"

/// Bytes that are allocated now.
inline size_t MemoryInUse() {
#if __has_feature(address_sanitizer)
  return __sanitizer_get_current_allocated_bytes();
#else
  return Engine::GetMemoryUse().used;
#endif
}
