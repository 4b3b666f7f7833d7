/// Covers a cloud of points in the plane with triangles that are as little pointed as the points allow.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct PlanePoint {
  Vec2 place{0};
  std::optional<int> marker;  // whoever carries one never moves
};

struct Triangulation {
  std::vector<PlanePoint> points;                // all that were given, in their order
  std::vector<std::array<uint32_t, 3>> corners;  // places in `points`, anticlockwise

  /// Moves inner points without a marker to the middle of their surroundings: `limit` times at most, and no more once
  /// none of them moves farther than `tolerance`.
  void Smooth(int limit, float tolerance);
};

/// No circle through the corners of a triangle has another point inside. The triangles fill everything between the
/// outermost points; without any when all points lie on one line. Of points in one place, the first is used.
Triangulation Triangulate(std::vector<PlanePoint> points);

}  // namespace Engine
