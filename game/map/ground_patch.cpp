/*
 * Builds a flat mesh along a set of lines when the object wakes. The corners are cut first,
 * because both the bounding box and Depth read the changed lines. A grid is then laid over the
 * box, and each vertex carries its depth inside the edge in uv.x.
 */
#include "game/map/ground_patch.h"

#include "engine/graphics/renderer.h"

namespace Varnholt {

constexpr float cell = 0.7f;    // of the mesh, in metres
constexpr float fringe = 0.5f;  // that a material may paint beyond the edge

// Points at a quarter and three quarters of each piece replace the inner corners, while both ends
// stay. The line must not be empty.
static std::vector<Vec2> WithCutCorners(const std::vector<Vec2>& line) {
  std::vector<Vec2> cut{line.front()};
  for (size_t i = 1; i < line.size(); ++i)
    for (float share : {0.25f, 0.75f}) cut.push_back(glm::mix(line[i - 1], line[i], share));
  cut.push_back(line.back());
  return cut;
}

static float DistanceToPiece(Vec2 place, Vec2 from, Vec2 to) {
  Vec2 way = to - from;
  // The lower bound avoids dividing by zero when both ends coincide.
  float share = glm::dot(place - from, way) / std::max(glm::dot(way, way), 1e-6f);
  return glm::distance(place, from + way * std::clamp(share, 0.0f, 1.0f));
}

float GroundPatch::Depth(Vec2 place) const {
  float nearest = INFINITY;
  for (const std::vector<Vec2>& line : lines)
    for (size_t i = 1; i < line.size(); ++i) nearest = std::min(nearest, DistanceToPiece(place, line[i - 1], line[i]));
  // With width 4 this is 2 on a line, 0 at the edge and -1 a metre outside.
  return width / 2 - nearest;
}

void GroundPatch::OnWake() {
  Vec2 low(INFINITY), high(-INFINITY);
  for (std::vector<Vec2>& line : lines) {
    line = WithCutCorners(line);
    for (Vec2 point : line) low = glm::min(low, point), high = glm::max(high, point);
  }
  float around = width / 2 + fringe;
  // One more vertex than cells: 5 metres give 7.14 + 1, rounded up to 9 vertices.
  Int2 size = glm::ceil((high - low + 2 * around) / cell + 1.0f);
  MeshData mesh;
  for (int z = 0; z < size.y; ++z)
    for (int x = 0; x < size.x; ++x) {
      Vec2 place = low - around + Vec2(x, z) * cell;
      mesh.vertices.push_back({.place = {place.x, 0, place.y}, .uv = {Depth(place), 0}});
      if (x == 0 || z == 0) continue;
      // The new vertex is d, the cell's last corner, so the other three already exist.
      uint32_t d = uint32_t(z * size.x + x), c = d - 1, b = d - uint32_t(size.x), a = b - 1;
      auto isOutside = [&](uint32_t corner) { return mesh.vertices[corner].uv.x < -fringe; };
      if (std::ranges::all_of(std::array{a, b, c, d}, isOutside)) continue;
      mesh.AddTriangle(a, c, b);
      mesh.AddTriangle(b, c, d);
    }
  node->Get<MeshRenderer>()->SetMesh(std::move(mesh));
}

}  // namespace Varnholt
