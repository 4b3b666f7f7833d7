/*
 * Grows points outward from the middle of a rectangle: a point drawn from the active list tries
 * spots around it and leaves the list once all its tries fail. A grid limits the distance test to
 * nearby cells. IsValid relies on each accepted point being in both the list and the grid.
 */
#include "game/map/themes/poisson_disc_sampling.h"

#include "engine/random/random.h"

namespace Varnholt {

static Int2 CellOf(Vec2 point, float cellSize, const PoissonDiscSampling::Grid& grid) {
  // Clamped, so that a point at the far edge can't index past the last cell.
  return glm::min(Int2(point / cellSize), Int2(grid.size(), grid[0].size()) - 1);
}

std::vector<Vec2> PoissonDiscSampling::GeneratePoints(float radius, Vec2 sampleRegionSize,
                                                      int numSamplesBeforeRejection) {
  if (radius <= 0 || sampleRegionSize.x <= 0 || sampleRegionSize.y <= 0) return {};
  // The cell's diagonal equals the radius, so one cell never needs to hold two points: a radius of
  // 4 gives cells of 2.83.
  float cellSize = radius / std::sqrt(2.0f);
  Int2 cells = glm::ceil(sampleRegionSize / cellSize);
  Grid grid(size_t(cells.x), std::vector<int>(size_t(cells.y)));
  std::vector<Vec2> points, active{sampleRegionSize / 2.0f};
  // Takes its point by value, since push_back on active may move the storage that a reference
  // would point into.
  auto growsFrom = [&](Vec2 from) {
    for (int tries = 0; tries < numSamplesBeforeRejection; ++tries) {
      float angle = glm::radians(float(engineRandom.Double()) * 360);
      Vec2 candidate = from + Vec2(std::sin(angle), std::cos(angle)) * engineRandom.Float(radius, 2 * radius);
      if (!IsValid(candidate, sampleRegionSize, cellSize, radius, points, grid)) continue;
      points.push_back(candidate), active.push_back(candidate);
      Int2 cell = CellOf(candidate, cellSize, grid);
      grid[size_t(cell.x)][size_t(cell.y)] = int(points.size());
      return true;
    }
    return false;
  };
  while (!active.empty()) {
    int drawn = engineRandom.Below(int(active.size()));
    if (!growsFrom(active[size_t(drawn)])) active.erase(active.begin() + drawn);
  }
  return points;
}

bool PoissonDiscSampling::IsValid(Vec2 candidate, Vec2 sampleRegionSize, float cellSize, float radius,
                                  const std::vector<Vec2>& points, const Grid& grid) {
  if (!Rect{Vec2(0), sampleRegionSize}.Contains(candidate)) return false;
  Int2 cell = CellOf(candidate, cellSize, grid);
  // Two cells each way are enough: with a radius of 4, anything three cells off is at least 5.66
  // away.
  for (int x = std::max(cell.x - 2, 0); x <= cell.x + 2 && x < std::ssize(grid); ++x)
    for (int y = std::max(cell.y - 2, 0); y <= cell.y + 2 && y < std::ssize(grid[0]); ++y)
      if (int number = grid[size_t(x)][size_t(y)]) {
        Vec2 apart = candidate - points[size_t(number - 1)];
        if (glm::dot(apart, apart) < radius * radius) return false;
      }
  return true;
}

}  // namespace Varnholt
