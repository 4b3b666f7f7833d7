#pragma once
#include "engine/navigation/navigation.h"

namespace Varnholt {

/// As near to `place` as one can walk `from` there. A dash or a flight ends anywhere, also behind a barrier.
inline Vec3 GroundWithinReach(Vec3 from, Vec3 place) {
  const Found<Vec3> way = FindPath(from, place);
  return way.empty() ? place : way.back();
}

}  // namespace Varnholt
