#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// Points by chance that fill a rectangle and keep a distance from each other.
struct PoissonDiscSampling {
  /// For each cell [x][y] the number of its point, counted from 1.
  using Grid = std::vector<std::vector<int>>;

  static std::vector<Vec2> GeneratePoints(float radius, Vec2 sampleRegionSize, int numSamplesBeforeRejection);
  static bool IsValid(Vec2 candidate, Vec2 sampleRegionSize, float cellSize, float radius,
                      const std::vector<Vec2>& points, const Grid& grid);
};

}  // namespace Varnholt
