#pragma once
#include <malloc.h>
#include <sanitizer/allocator_interface.h>

/// Bytes that are allocated now.
inline size_t MemoryInUse() {
#if __has_feature(address_sanitizer)
  return __sanitizer_get_current_allocated_bytes();
#else
  const struct mallinfo2 all = mallinfo2();
  return all.uordblks + all.hblkhd;
#endif
}
