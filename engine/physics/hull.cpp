/*
 * Builds a convex hull in doubles and stores it in floats. HullBuilder starts from four points
 * that span a volume, then adds the points from the outermost inwards, replacing the sides that a
 * point sees. The constructor of Hull takes over only points that are a corner of some side,
 * renumbers the triangles to match, and merges triangles of one plane into one face.
 */
#include "engine/physics/hull.h"

namespace Engine {

namespace {

using Point = glm::dvec3;
constexpr double hair = 0.001;  // the thickness of flat bodies

struct Side {
  std::array<uint32_t, 3> corners;
  Point normal;
  double distance;
};

/// Grows a body point by point: whatever a new point sees makes way for a cone up to that point.
class HullBuilder {
public:
  explicit HullBuilder(std::span<const Vec3> given) : points(given.begin(), given.end()) {
    for (const Point& point : points) size = std::max({size, std::abs(point.x), std::abs(point.y), std::abs(point.z)});
    // Relative to the largest coordinate: with 5 it is 5e-12. A point this little above a side
    // counts as lying on it.
    tolerance = size * 1e-12;
    if (points.empty()) points.push_back(Point(0));
    Build();
  }

  std::vector<Point> points;
  std::vector<Side> sides;

private:
  void Build() {
    std::array<uint32_t, 4> first = FirstBody();
    // Inside the first body, and so inside all later ones, which only grow. It has to be known
    // before the sides are turned outward and the points are sorted.
    middle = (points[first[0]] + points[first[1]] + points[first[2]] + points[first[3]]) * 0.25;
    for (int skipped = 0; skipped < 4; ++skipped) {
      const uint32_t a = first[skipped], b = first[(skipped + 1) % 4], c = first[(skipped + 2) % 4];
      const bool isInward = glm::dot(glm::cross(points[b] - points[a], points[c] - points[a]), middle - points[a]) > 0;
      isInward ? AddSide(a, c, b) : AddSide(a, b, c);
    }
    for (uint32_t point : OutermostFirst()) Add(point);
  }

  /// Four points that span a body; where the given ones are flat, a new one gives them thickness.
  std::array<uint32_t, 4> FirstBody() {
    uint32_t a = Farthest([](const Point& p) { return -p.x; });
    uint32_t b = Farthest([&](const Point& p) { return glm::distance(p, points[a]); });
    if (glm::distance(points[a], points[b]) < hair) b = NewPoint(points[a] + Point(hair, 0, 0));
    Point along = glm::normalize(points[b] - points[a]);
    auto fromLine = [&](const Point& p) { return glm::length(glm::cross(p - points[a], along)); };
    uint32_t c = Farthest(fromLine);
    if (fromLine(points[c]) < hair) {
      // The cross product with a nearly parallel axis would be close to zero, so a line that runs
      // along y takes x instead.
      Point aside = std::abs(along.y) < 0.9 ? Point(0, 1, 0) : Point(1, 0, 0);
      c = NewPoint(points[a] + glm::normalize(glm::cross(aside, along)) * hair);
    }
    Point across = glm::normalize(glm::cross(along, points[c] - points[a]));
    // Lets the new point go down. For a floor at y = 0 it lands at y = -0.001 and the floor stays
    // at 0.
    if (across.y < 0) across = -across;
    auto fromPlane = [&](const Point& p) { return std::abs(glm::dot(p - points[a], across)); };
    uint32_t d = Farthest(fromPlane);
    if (fromPlane(points[d]) < hair)  // below, so that its upper side stays where it is
      d = NewPoint((points[a] + points[b] + points[c]) / 3.0 - across * hair);
    return {a, b, c, d};
  }

  template <class Measure>
  uint32_t Farthest(Measure measure) const {
    uint32_t best = 0;
    for (uint32_t i = 1; i < points.size(); ++i)
      if (measure(points[i]) > measure(points[best])) best = i;
    return best;
  }

  uint32_t NewPoint(Point point) {
    points.push_back(point);
    return uint32_t(points.size() - 1);
  }

  std::vector<uint32_t> OutermostFirst() const {
    std::vector<std::pair<double, uint32_t>> inward;
    for (uint32_t i = 0; i < points.size(); ++i) inward.push_back({-glm::distance(points[i], middle), i});
    std::sort(inward.begin(), inward.end());
    std::vector<uint32_t> order;
    // Points that come late often lie inside already; they see no side and change nothing.
    for (auto [distance, point] : inward) order.push_back(point);
    return order;
  }

  /// Seen from outside anticlockwise.
  void AddSide(uint32_t a, uint32_t b, uint32_t c) {
    Point normal = glm::cross(points[b] - points[a], points[c] - points[a]);
    double length = glm::length(normal);
    // Corners on one line have no normal. Zero avoids a division by zero, and no point sees such a
    // side.
    normal = length > 0 ? normal / length : Point(0);
    sides.push_back({{a, b, c}, normal, glm::dot(normal, points[a])});
  }

  void Add(uint32_t point) {
    seen.clear();
    std::erase_if(sides, [&](const Side& side) {
      if (glm::dot(side.normal, points[point]) <= side.distance + tolerance) return false;
      for (int i = 0; i < 3; ++i) seen.push_back({side.corners[i], side.corners[(i + 1) % 3]});
      return true;
    });
    // An edge between two removed sides was noted in both directions and is skipped. Without (0,
    // 1, 2) and (0, 2, 3), the edges 2-0 and 0-2 cancel out and four rim edges remain. Each keeps
    // its direction, so the new side faces outward too.
    for (auto [from, to] : seen)
      if (std::find(seen.begin(), seen.end(), std::pair(to, from)) == seen.end()) AddSide(from, to, point);
  }

  double size = 0, tolerance = 0;
  Point middle{0};
  std::vector<std::pair<uint32_t, uint32_t>> seen;
};

}  // namespace

Hull::Hull(std::span<const Vec3> given) {
  HullBuilder body(given);
  // Maps the builder's numbers to places in the hull; UINT32_MAX means not taken over yet.
  std::vector<uint32_t> places(body.points.size(), UINT32_MAX);
  for (const Side& side : body.sides) {
    for (uint32_t corner : side.corners) {
      if (places[corner] == UINT32_MAX) {
        places[corner] = uint32_t(points.size());
        points.push_back(Vec3(body.points[corner]));
      }
      triangles.push_back(places[corner]);
    }
    Face face{Vec3(side.normal), float(side.distance)};
    // The two triangles of a cube's side have the same plane, so its 12 triangles give 6 faces.
    bool known = std::any_of(faces.begin(), faces.end(), [&](const Face& other) {
      return glm::dot(other.normal, face.normal) > 0.9999999f && std::abs(other.distance - face.distance) < 1e-5f;
    });
    if (!known) faces.push_back(face);
  }
}

}  // namespace Engine
