/*
 * Checks triangulations by their geometric properties instead of fixed lists of triangles, so
 * another valid choice of diagonals passes too. CheckIsDelaunay compares the summed triangle area
 * with that of the convex hull, which HullArea finds independently, and tests each circle against
 * all points. It runs on random, regular, round and ragged point sets, and again after smoothing.
 */
#include "engine/geometry/triangulation.h"

#include <doctest/doctest.h>

#include <random>
#include <set>

using namespace Engine;

// Positive when a, b, c run counter-clockwise, negative when clockwise. The differences are taken
// in doubles to keep thin triangles accurate.
static double Area(glm::dvec2 a, glm::dvec2 b, glm::dvec2 c) {
  return ((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2;
}

/// Area of the smallest convex outline.
static double HullArea(std::vector<Vec2> points) {
  std::sort(points.begin(), points.end(), [](Vec2 a, Vec2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
  double area = 0;
  // Side 1 builds the lower chain from left to right, side -1 the upper one, each dropping points
  // that don't turn outward. Fans from the leftmost point then add up: for a unit square each
  // chain gives 0.5, together 1.
  for (int side : {1, -1}) {
    std::vector<Vec2> chain;
    for (Vec2 point : points) {
      while (chain.size() > 1 && side * Area(chain[chain.size() - 2], chain.back(), point) <= 0) chain.pop_back();
      chain.push_back(point);
    }
    for (size_t i = 1; i < chain.size(); ++i) area += side * Area(points[0], chain[i - 1], chain[i]);
  }
  return area;
}

static void CheckIsDelaunay(const Triangulation& mesh) {
  double area = 0, size = 1;
  std::set<uint32_t> used;
  std::vector<Vec2> places;
  for (const PlanePoint& point : mesh.points) {
    places.push_back(point.place);
    size = std::max<double>(size, glm::length(point.place));
  }
  for (auto [a, b, c] : mesh.corners) {
    used.insert({a, b, c});
    glm::dvec2 pa = places[a], pb = places[b], pc = places[c];
    // Rounding may make a flat triangle slightly negative, in proportion to how far out the points
    // lie; a truly flipped one fails.
    REQUIRE(Area(pa, pb, pc) > -1e-6 * size);
    area += Area(pa, pb, pc);
    glm::dvec2 ab = pb - pa, ac = pc - pa;
    double turned = 2 * (ab.x * ac.y - ab.y * ac.x);
    if (turned < 1e-3) continue;  // too thin for this way to find its circle
    // The centre of the circle through the three corners. With a at the origin, b at (2, 0) and c
    // at (0, 2), turned is 8 and the centre is (1, 1).
    glm::dvec2 middle =
        pa + glm::dvec2(ac.y * dot(ab, ab) - ab.y * dot(ac, ac), ab.x * dot(ac, ac) - ac.x * dot(ab, ab)) / turned;
    // The corners themselves are among the places, and in a grid a fourth point lies on the same
    // circle, so the comparison needs its slack.
    for (Vec2 other : places)
      REQUIRE(glm::distance(middle, glm::dvec2(other)) > glm::distance(middle, pa) * (1 - 1e-4));
  }
  CHECK(area == doctest::Approx(HullArea(places)).epsilon(1e-4));
  CHECK(used.size() == places.size());
}

TEST_CASE("triangles cover all points, and no circle around one holds another point") {
  std::mt19937 source(7);
  std::uniform_real_distribution<float> anywhere(-30, 30);
  std::vector<PlanePoint> cloud, grid, ring, shore{{{0, 0}, {}}};
  for (int i = 0; i < 300; ++i) cloud.push_back({{anywhere(source), anywhere(source)}, 1});
  // Twenty columns and ten rows, two apart: i = 45 lies at (10, 4). Each square has four corners
  // on one circle, so either diagonal is right.
  for (int i = 0; i < 200; ++i) grid.push_back({{i % 20 * 2, i / 20 * 2}, 1});
  for (int i = 0; i < 60; ++i) ring.push_back({{10 * std::cos(i * pi / 30), 10 * std::sin(i * pi / 30)}, 1});
  shore.insert(shore.end(), cloud.begin(), cloud.begin() + 128);
  for (int i = 0; i < 80; ++i) shore.push_back({{i % 4 < 2 ? 40 : 38, i - 40}, 1});  // ragged, with points in a row
  for (const auto& points : {cloud, grid, ring, shore}) {
    Triangulation mesh = Triangulate(points);
    REQUIRE(mesh.points.size() == points.size());
    CheckIsDelaunay(mesh);
  }
  CHECK(Triangulate({}).corners.empty());
  CHECK(Triangulate({{{0, 0}, 1}, {{1, 1}, 1}, {{3, 3}, 1}}).corners.empty());
  // Repeated points add no triangles: five points at three distinct places give one.
  CHECK(Triangulate({{{0, 0}, 1}, {{0, 0}, 1}, {{1, 0}, 1}, {{0, 1}, 1}, {{1, 0}, 1}}).corners.size() == 1);
}

TEST_CASE("smoothing moves only inner points without a marker") {
  std::vector<PlanePoint> points{{{1, 1}, {}}, {{0, 0}, {}}, {{10, 0}, {}}, {{10, 10}, {}}, {{0, 10}, {}}, {{2, 9}, 5}};
  Triangulation mesh = Triangulate(points);
  mesh.Smooth(50, 0.001f);
  // Starts at 1 because point 0 alone is free to move: the next four are the square's corners, and
  // the last has a marker.
  for (size_t i = 1; i < points.size(); ++i) CHECK(mesh.points[i].place == points[i].place);
  CHECK(glm::distance(mesh.points[0].place, Vec2(5, 5)) < 1.5f);
  CheckIsDelaunay(mesh);

  Triangulation once = Triangulate(points);
  once.Smooth(8, 100);
  CHECK(glm::distance(once.points[0].place, mesh.points[0].place) > 0.1f);
}
