#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// Orders points by their angle around an origin, from +y toward +x; the nearer one first where that is the same.
struct ClockwiseComparer {
  Vec2 origin{0};

  int Compare(Vec2 first, Vec2 second) const { return IsClockwise(first, second, origin); }
  bool operator()(Vec2 first, Vec2 second) const { return Compare(first, second) < 0; }

  /// -1 when `first` comes first, 0 when they are one point.
  static int IsClockwise(Vec2 first, Vec2 second, Vec2 origin) {
    if (glm::dot(first - second, first - second) < 1e-10f) return 0;
    auto key = [](Vec2 offset) { return std::pair(std::atan2(offset.x, offset.y), glm::dot(offset, offset)); };
    return key(first - origin) < key(second - origin) ? -1 : 1;
  }
};

}  // namespace Varnholt
