/*
 * Bakes walkable ground from plain solids and checks the places, ways and steps found on it,
 * without nodes or agents. WayBetween does what a user of the mesh does: it finds the nearest
 * spots, then a way of polygons, then the corners along it. SetObstacles only announces a change,
 * and CatchUp works it in bit by bit. Move keeps a way in step with the spot, so both must be
 * passed on together.
 */
#include "engine/navigation/nav_mesh.h"

#include <doctest/doctest.h>

#include "tests/engine/physics/random_bodies.h"

using namespace Engine;

// Takes two opposite corners, while Body::Box wants the centre and half of the size.
static NavSolid Slab(Vec3 low, Vec3 high) { return {Body::Box((low + high) * 0.5f, (high - low) * 0.5f)}; }
// The false marks a solid that only takes ground away and cannot be walked on itself.
static NavSolid Tree(Vec3 place, float radius) { return {Body::Capsule(place + up, radius, 3), false}; }

/// Its corners, and their length.
static std::pair<std::vector<Vec3>, float> WayBetween(const NavMesh& mesh, Vec3 from, Vec3 to) {
  NavMesh::Way way;
  std::vector<Vec3> corners;
  NavMesh::Spot start = mesh.Nearest(from, 1), end = mesh.Nearest(to, 1);
  // The inner parentheses are needed because doctest cannot take an expression with && apart.
  REQUIRE((start && end));
  // FindWay returns the spot that the way really reaches, which may lie short of the one asked
  // for. The corners have to end there.
  end = mesh.FindWay(start, end, way);
  mesh.FindCorners(start, end.place, way, corners);
  float length = 0;
  for (size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i - 1], corners[i]);
  return {corners, length};
}

TEST_CASE("figures walk on top of what is solid, around what takes ground away") {
  // Two islands of four tiles, a bridge between them, and a ramp up to a terrace.
  std::vector<NavSolid> solids;
  for (float x : {-10.0f, 0.0f, 14.0f, 24.0f}) solids.push_back(Slab({x, -2, -10}, {x + 10, 0, 10}));
  NavMesh apart(solids, {});
  // Water lies between x = 10 and 14, so the way ends at the shore, 0.4 before the edge.
  CHECK(WayBetween(apart, {-5, 0, 0}, {20, 0, 0}).first.back().x == doctest::Approx(10 - 0.4f).epsilon(0.03));

  solids.push_back(Slab({9, -0.2f, 4}, {15, 0.1f, 6}));
  // Tilted by 20 degrees, its top climbs from below the ground near x = 25.8 to about 1.47 near x
  // = 31.5, where the terrace begins at a height of 1.5.
  solids.push_back({Body::Box({29, -0.5f, 5}, {3, 1, 2}, FromDegrees({0, 0, 20}))});
  solids.push_back(Slab({31.5f, -2, 2}, {34, 1.5f, 8}));
  solids.push_back(Tree({20, 0, 5}, 1));
  NavMesh mesh(solids, {});
  auto [corners, length] = WayBetween(mesh, {-5, 0, 5}, {23, 0, 5});
  CHECK(corners.front().x == doctest::Approx(-5));
  CHECK(corners.back().x == doctest::Approx(23));
  CHECK(corners.size() > 2);
  // Straight on it would be 28, but the tree at x = 20 stands in the way and forces a small
  // detour.
  CHECK(length > 28.2f);
  CHECK(length < 29);

  CHECK_FALSE(mesh.Nearest({20, 0, 5}, 0.9f));  // in the tree
  CHECK_FALSE(mesh.Nearest({12, 0, 0}, 1));     // in the water
  CHECK(mesh.Nearest({12, 0, 0}, 100));
  Vec3 below = mesh.Nearest({5, 30, 0}, 100).place;
  CHECK(below.x == doctest::Approx(5));
  CHECK(below.y == 0);  // as high as the solid, not as the cells it was baked from
  CHECK(mesh.Under({12, 0, 5}, 0.1f).place.y == doctest::Approx(0.1f));
  CHECK(mesh.Under({33, 1, 5}, 0.1f).place.y == doctest::Approx(1.5f));
  CHECK(WayBetween(mesh, {20, 0, 0}, {33, 1.5f, 5}).first.back().y == doctest::Approx(1.5f));
  CHECK_FALSE(mesh.Under({5, 8, 0}, 0.1f));

  NavMesh nothing({}, {});
  CHECK_FALSE(nothing.Nearest({0, 0, 0}, 100));
}

TEST_CASE("a pocket that nobody could leave is no ground, until it opens") {
  const std::vector<NavSolid> floor{Slab({0, -1, 0}, {30, 0, 30})};
  NavMesh mesh(floor, {});
  const Vec3 pocket(9.6f, 0, 9.6f);  // where four tiles meet
  // Matches no index of the four walls, so none is left out and the pocket is closed.
  constexpr int none = 4;
  bool wasOpen = true;
  // The order covers opening, closing and changing from one gap to another, since each step starts
  // from the mesh that the last one left.
  for (const int gap : {none, 0, 1, 3, 1, 2, 0, none, 3}) {  // in which of four walls
    CAPTURE(gap);
    const bool isOpen = gap != none;
    std::vector<NavSolid> walls;
    for (int i = 0; i < 4; ++i) {
      // The walls stand two units from the middle, each turned by 90 degrees from the last. Those
      // with odd numbers lie along the other axis, so their long side is swapped.
      const Vec3 aside = FromDegrees({0, 90.0f * float(i), 0}) * Vec3(2, 0, 0);
      if (i != gap) walls.push_back({Body::Box(pocket + aside, {i % 2 ? 2.5f : 0.5f, 1, i % 2 ? 0.5f : 2.5f}), false});
    }
    mesh.SetObstacles(walls);
    // Each call does a part of the work and returns false when nothing is left. From one gap to
    // another the pocket must stay ground throughout; whether it is closed is certain only after
    // the loop.
    while (mesh.CatchUp(1))
      if (wasOpen && isOpen) CHECK(mesh.Under(pocket, 0.1f));  // also while only some tiles know of the new gap
    CHECK(bool(mesh.Under(pocket, 0.1f)) == isOpen);
    wasOpen = isOpen;
  }
}

TEST_CASE("steps end at the edge, and the way ahead keeps up with them") {
  std::vector<NavSolid> solids{Slab({-10, -1, -10}, {10, 0, 10})};
  RandomBodies random;
  std::vector<Vec3> trees;
  for (int i = 0; i < 12; ++i) {
    trees.push_back(Flat(random.Point(9)));
    solids.push_back(Tree(trees.back(), 0.7f));
  }
  NavSettings settings;
  NavMesh mesh(solids, settings);
  NavMesh::Spot spot = mesh.Nearest({0, 0, 0}, 5), goal = mesh.Nearest({9, 0, 9}, 5);
  NavMesh::Way way;
  goal = mesh.FindWay(spot, goal, way);
  std::vector<Vec3> corners;
  for (int i = 0; i < 5000; ++i) {
    Vec3 step = Flat(random.Point(0.3f));
    // Move also changes the way, so that it still begins with the polygon under the new spot, as
    // is checked below.
    NavMesh::Spot next = mesh.Move(spot, step, way);
    REQUIRE(next);
    REQUIRE(next.place.y == 0);
    REQUIRE(glm::distance(next.place, spot.place) <= glm::length(step) * 1.5f + 1e-3f);
    // The ground ends one radius before the edge, but it is baked from cells, so it may be off by
    // one cell here and by two around the round trees.
    REQUIRE(std::max(std::abs(next.place.x), std::abs(next.place.z)) <= 10 - settings.radius + settings.cell);
    for (Vec3 tree : trees) REQUIRE(glm::distance(tree, next.place) > 0.7f + settings.radius - 2 * settings.cell);
    spot = next;
    REQUIRE(way.front() == spot.polygon);
    if (i % 50 > 0) continue;
    mesh.FindCorners(spot, goal.place, way, corners);
    REQUIRE(glm::distance(corners.front(), spot.place) < 1e-3f);
    REQUIRE(glm::distance(corners.back(), goal.place) < 1e-3f);
  }
}
