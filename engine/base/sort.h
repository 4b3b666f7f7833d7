#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// Equals keep their order, and no memory is taken: for short lists that are sorted every frame.
template <class List, class Less>
void SortShort(List& list, Less less) {
  for (auto next = list.begin(); next != list.end(); ++next)
    std::rotate(std::upper_bound(list.begin(), next, *next, less), next, next + 1);
}

}  // namespace Engine
