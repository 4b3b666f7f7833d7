/*
 * Builds a Delaunay triangulation by adding points one at a time. The constructor puts the points
 * on the lattice, Begin makes a first triangle with three outer ones around it, and Add replaces
 * the triangles whose circle holds the next point; Result leaves out those that reach to `beyond`.
 * Between these steps each edge belongs to two triangles, which run along it in opposite
 * directions. Smooth moves points and triangulates anew each round.
 */
#include "engine/geometry/triangulation.h"

namespace Engine {

namespace {

using Corners = std::array<uint32_t, 3>;
constexpr uint32_t beyond =
    UINT32_MAX;  // a corner infinitely far away: outside the outermost points all triangles meet there

/// Adds point by point: every triangle whose circle holds the new one makes way for triangles that meet in it. The
/// points lie on a fine lattice of whole numbers, on which all tests are exact.
class Triangulator {
public:
  explicit Triangulator(const std::vector<PlanePoint>& points) {
    Vec2 low(std::numeric_limits<float>::max()), high = -low;
    for (const PlanePoint& point : points) low = glm::min(low, point.place), high = glm::max(high, point.place);
    // One scale for both axes keeps circles round. The tiny least size avoids a division by zero
    // when all points share a place.
    double size = std::max({high.x - low.x, high.y - low.y, 1e-20f}), scale = lattice / size;
    for (const PlanePoint& point : points)
      places.push_back({int64_t(std::llround((double(point.place.x) - low.x) * scale)),
                        int64_t(std::llround((double(point.place.y) - low.y) * scale))});
    if (!Begin()) return;
    // The corners of the first triangle come again here, but no circle holds them strictly, so
    // they change nothing. The same goes for repeated points.
    for (uint32_t i = 0; i < places.size(); ++i) Add(i);
  }

  std::vector<Corners> Result() const {
    std::vector<Corners> inner;
    for (const Corners& triangle : triangles)
      if (std::find(triangle.begin(), triangle.end(), beyond) == triangle.end()) inner.push_back(triangle);
    return inner;
  }

private:
  // Differences stay within 2^24, so squares and cross products fit in 64 bits at up to 2^49;
  // their products in Holds reach up to 2^98 and need Exact.
  static constexpr double lattice = 1 << 24;
  using Exact = __int128;
  struct Place {
    int64_t x, y;
    bool operator==(const Place&) const = default;
    Place operator-(Place other) const { return {x - other.x, y - other.y}; }
    int64_t Square() const { return x * x + y * y; }
  };
  static int64_t Cross(Place a, Place b) { return a.x * b.y - a.y * b.x; }
  /// Above 0 when c lies to the left of the way from a to b.
  int64_t Side(uint32_t a, uint32_t b, uint32_t c) const { return Cross(places[b] - places[a], places[c] - places[a]); }

  /// The first three points that are not on one line.
  bool Begin() {
    for (uint32_t b = 1; b < places.size(); ++b) {
      if (places[b] == places[0]) continue;
      for (uint32_t c = 1; c < places.size(); ++c) {
        int64_t side = Side(0, b, c);
        if (side == 0) continue;
        uint32_t left = side > 0 ? b : c, right = side > 0 ? c : b;
        triangles = {{0, left, right}, {left, 0, beyond}, {right, left, beyond}, {0, right, beyond}};
        return true;
      }
      // Everything lies on the line through points 0 and b, so another b would not help.
      return false;
    }
    return false;
  }

  bool Holds(Corners triangle, uint32_t point) const {
    while (triangle[0] == beyond || triangle[1] == beyond)
      std::rotate(triangle.begin(), triangle.begin() + 1, triangle.end());
    Place p = places[point], a = places[triangle[0]] - p, b = places[triangle[1]] - p;
    // The circle of an outer triangle is the half plane to the left of the way from a to b. On the
    // line itself only points between the two count, as others would make a flat triangle.
    if (triangle[2] == beyond) {
      int64_t side = Cross(a, b);
      return side > 0 || (side == 0 && a.x * b.x + a.y * b.y < 0);
    }
    Place c = places[triangle[2]] - p;
    // For corners (0,0), (2,0), (0,2), the point (1,1) gives 8 and is inside; (2,2) gives 0, lies
    // on the circle and does not count.
    return Exact(a.Square()) * Cross(b, c) + Exact(b.Square()) * Cross(c, a) + Exact(c.Square()) * Cross(a, b) > 0;
  }

  void Add(uint32_t point) {
    edges.clear();
    std::erase_if(triangles, [&](const Corners& triangle) {
      if (!Holds(triangle, point)) return false;
      for (int i = 0; i < 3; ++i) edges.push_back({triangle[i], triangle[(i + 1) % 3]});
      return true;
    });
    // An edge between two removed triangles is listed both ways and drops out. What is left is the
    // rim of the hole, and joining it to the point keeps the corners anticlockwise.
    for (auto [from, to] : edges)
      if (std::find(edges.begin(), edges.end(), std::pair(to, from)) == edges.end())
        triangles.push_back({from, to, point});
  }

  std::vector<Place> places;
  std::vector<Corners> triangles;
  std::vector<std::pair<uint32_t, uint32_t>> edges;
};

}  // namespace

Triangulation Triangulate(std::vector<PlanePoint> points) {
  std::vector<Corners> corners = Triangulator(points).Result();
  return {std::move(points), std::move(corners)};
}

void Triangulation::Smooth(int limit, float tolerance) {
  for (float farthest = std::numeric_limits<float>::max(); limit > 0 && farthest > tolerance; --limit) {
    std::vector<Vec2> sums(points.size(), Vec2(0));
    std::vector<float> areas(points.size(), 0), turns(points.size(), 0);
    for (const Corners& triangle : corners)
      for (int i = 0; i < 3; ++i) {
        Vec2 a = points[triangle[i]].place, b = points[triangle[(i + 1) % 3]].place,
             c = points[triangle[(i + 2) % 3]].place;
        Vec2 toB = b - a, toC = c - a;
        float area = toB.x * toC.y - toB.y * toC.x;
        sums[triangle[i]] += (a + b + c) / 3.0f * area;
        areas[triangle[i]] += area;
        turns[triangle[i]] += std::atan2(area, glm::dot(toB, toC));
      }
    farthest = 0;
    for (size_t i = 0; i < points.size(); ++i) {
      bool isInside = turns[i] > 2 * pi - 0.001f;  // triangles all around
      // Points in no triangle, such as repeated ones, have no turns and are left out here, before
      // the division by their area of 0.
      if (points[i].marker || !isInside) continue;
      Vec2 next = sums[i] / areas[i];
      farthest = std::max(farthest, glm::distance(next, points[i].place));
      points[i].place = next;
    }
    // Moved points can break the rule of the circles, so the triangles are found anew, after the
    // last round too.
    corners = Triangulator(points).Result();
  }
}

}  // namespace Engine
