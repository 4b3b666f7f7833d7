/*
 * Fills the table behind CastOffsets::Cast, growing it when a class number lies beyond its end.
 */
#include "engine/scenes/lookup.h"

namespace Engine {

ptrdiff_t CastOffsets::Learn(Component* component, void* (*ask)(Component*)) {
  const size_t number = component->GetType().number;
  if (number >= count) {
    auto* more = new ptrdiff_t[number + 64];
    // Number 70 makes room for 134; the new entries start as unknown.
    std::fill(std::copy_n(offsets, count, more), more + number + 64, unknown);
    delete[] std::exchange(offsets, more);
    count = number + 64;
  }
  const void* found = ask(component);
  return offsets[number] = found ? static_cast<const char*>(found) - reinterpret_cast<char*>(component) : none;
}

}  // namespace Engine
