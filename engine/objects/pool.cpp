/*
 * Keeps freed blocks in lists by size, in steps of 64 bytes up to 4096, and hands them out again
 * before asking the heap.
 */
#include "engine/objects/pool.h"

namespace Engine {

#if __has_feature(address_sanitizer)
constexpr size_t largest = 0;  // so that the checks see every use of memory that was given back
#else
constexpr size_t largest = 4096;
#endif
constexpr size_t step = 64;

static std::vector<void*>& Free(size_t size) {
  static auto* free = new std::array<std::vector<void*>, largest / step + 1>;
  return (*free)[(size + step - 1) / step];
}

void* Pooled::operator new(size_t size) {
  if (size > largest) return ::operator new(size);
  std::vector<void*>& free = Free(size);
  // Rounded up as the list's index is: 65 bytes get 128, so any later size from 65 to 128 fits the
  // block.
  if (free.empty()) return ::operator new((size + step - 1) / step * step);
  void* memory = free.back();
  free.pop_back();
  return memory;
}

void Pooled::operator delete(void* memory, size_t size) {
  if (size > largest) return ::operator delete(memory);
  Free(size).push_back(memory);
}

}  // namespace Engine
