/*
 * Finds the gap between two convex cores as the distance from the origin to their difference, all
 * points of A minus all points of B. GapBetween asks both cores for their farthest corner along a
 * direction, hands the pair to the simplex, and goes on from the simplex's nearest point towards
 * the origin. A corner keeps its points on A and B, so the final weights also give the two nearest
 * points.
 */
#include "engine/physics/gap.h"

namespace Engine {

namespace {

using Point = glm::dvec3;

/// The core of a body, ready to be asked for its farthest point in a direction.
class Core {
public:
  explicit Core(const Body& body)
      : body(body), axes(glm::mat3_cast(glm::dquat(body.turn))), center(body.center), half(body.half) {}

  Point Farthest(const Point& direction) const {
    // A vector times a matrix uses the transpose, which undoes a rotation: the direction comes
    // into the body's own space.
    Point local = direction * axes;
    return center + axes * (body.hull ? FarthestOfHull(local * half) : CornerToward(local) * half);
  }
  const Point& Center() const { return center; }

private:
  static Point CornerToward(const Point& d) { return {d.x < 0 ? -1 : 1, d.y < 0 ? -1 : 1, d.z < 0 ? -1 : 1}; }
  // Hull points are stored unscaled, so the caller scales the direction instead: dot(point, local
  // * half) equals dot(point * half, local).
  Point FarthestOfHull(const Point& direction) const {
    const Vec3* best = nullptr;
    double most = -std::numeric_limits<double>::infinity();
    for (const Vec3& point : body.hull->Points()) {
      double along = glm::dot(Point(point), direction);
      if (along > most) most = along, best = &point;
    }
    return best ? Point(*best) * half : Point(0);
  }

  const Body& body;
  glm::dmat3 axes;
  Point center, half;
};

struct Corner {
  Point onA, onB;
  Point Difference() const { return onA - onB; }
};

/// Up to four corners of the difference of two bodies, and the point among them that is nearest to the origin.
class Simplex {
public:
  Point nearest{0};

  bool Has(const Corner& corner) const {
    for (int i = 0; i < count; ++i)
      if (corners[i].Difference() == corner.Difference()) return true;
    return false;
  }
  bool IsFull() const { return count == 4; }

  /// Takes a corner in and drops those that are no longer needed. False when that brings nothing.
  bool Add(const Corner& corner) {
    corners[count++] = corner;
    Choice best;
    // Only sets with the new corner are tried. As the third corner it has bit 4, and the sets are
    // 4, 5, 6 and 7.
    for (int others = 0; others < 1 << (count - 1); ++others) Try(others | 1 << (count - 1), best);
    bool nearer = best.square < square;
    if (nearer)
      Keep(best);
    else
      --count;
    return nearer;
  }

  Gap Result() const {
    Gap gap{std::sqrt(square)};
    for (int i = 0; i < count; ++i) {
      gap.onA += corners[i].onA * weights[i];
      gap.onB += corners[i].onB * weights[i];
    }
    return gap;
  }

private:
  struct Choice {
    double square = std::numeric_limits<double>::infinity();
    int which = 0;
    std::array<double, 4> weights{};
    Point nearest{0};
  };

  /// The foot of the origin on the corners in `which`, if it lies between them.
  void Try(int which, Choice& best) const {
    std::array<int, 4> used{};
    int size = 0;
    for (int i = 0; i < count; ++i)
      if (which >> i & 1) used[size++] = i;
    Point first = corners[used[0]].Difference();
    std::array<Point, 3> edges;
    for (int i = 1; i < size; ++i) edges[i - 1] = corners[used[i]].Difference() - first;
    std::array<double, 4> found{1};
    if (!Foot(first, edges, size - 1, found)) return;
    Point place = first;
    for (int i = 1; i < size; ++i) place += edges[i - 1] * found[i];
    // Four corners with positive weights enclose the origin, so the distance is exactly 0,
    // whatever rounding leaves in the place.
    double length = size == 4 ? 0 : glm::dot(place, place);
    if (length >= best.square) return;
    best = {length, which, {}, place};
    for (int i = 0; i < size; ++i) best.weights[used[i]] = found[i];
  }

  // Finds the weight of each corner at the foot. With first (1, -1, 0) and one edge (0, 4, 0), the
  // second weight is 4 / 16 = 0.25 and the first 0.75: the foot is (1, 0, 0).
  static bool Foot(const Point& first, const std::array<Point, 3>& edges, int count, std::array<double, 4>& weights) {
    if (count == 1) {
      weights[1] = -glm::dot(first, edges[0]) / glm::dot(edges[0], edges[0]);
    } else if (count == 2) {
      Point normal = glm::cross(edges[0], edges[1]);
      double area = glm::dot(normal, normal);
      weights[1] = glm::dot(glm::cross(-first, edges[1]), normal) / area;
      weights[2] = glm::dot(glm::cross(edges[0], -first), normal) / area;
    } else if (count == 3) {
      Point across = glm::cross(edges[1], edges[2]);
      double volume = glm::dot(edges[0], across);
      weights[1] = glm::dot(-first, across) / volume;
      weights[2] = glm::dot(edges[0], glm::cross(-first, edges[2])) / volume;
      weights[3] = glm::dot(edges[0], glm::cross(edges[1], -first)) / volume;
    }
    weights[0] = 1 - weights[1] - weights[2] - weights[3];
    for (int i = 0; i <= count; ++i)
      if (!(weights[i] > 0)) return false;  // also when it is not a number
    return true;
  }

  void Keep(const Choice& choice) {
    int kept = 0;
    for (int i = 0; i < count; ++i)
      if (choice.which >> i & 1) corners[kept] = corners[i], weights[kept++] = choice.weights[i];
    count = kept;
    square = choice.square;
    nearest = choice.nearest;
  }

  std::array<Corner, 4> corners;
  std::array<double, 4> weights{};
  int count = 0;
  double square = std::numeric_limits<double>::infinity();
};

}  // namespace

// A negative limit asks for the full search. With a limit, a result above it may be just a lower
// bound with both points left at zero, and one within it may exceed the true gap.
Gap GapBetween(const Body& a, const Body& b, double enough) {
  constexpr int mostRounds = 64;
  constexpr double precision = 1e-12;
  Core first(a), second(b);
  Simplex simplex;
  Point toward = second.Center() - first.Center();  // from A to B
  if (toward == Point(0)) toward = {1, 0, 0};
  for (int round = 0; round < mostRounds; ++round) {
    Corner corner{first.Farthest(toward), second.Farthest(-toward)};
    // No point of the difference lies farther along this direction than the corner, so the gap is
    // at least surelyFar. For single points 3 apart, the corner is (-3, 0, 0) and surelyFar 9 / 3
    // = 3; the next round finds length 3 as well and stops.
    double length = glm::length(toward), surelyFar = -glm::dot(corner.Difference(), toward) / length;
    if (round > 0 && (length - surelyFar <= precision * length || simplex.Has(corner))) break;
    if (enough >= 0 && surelyFar > enough) return {surelyFar};
    if (!simplex.Add(corner)) break;
    // Has to come before the next Add: there is no room for a fifth corner.
    if (simplex.IsFull() || simplex.nearest == Point(0)) return {};
    toward = -simplex.nearest;
    if (enough >= 0 && glm::dot(toward, toward) <= enough * enough) break;
  }
  return simplex.Result();
}

}  // namespace Engine
