/*
 * Checks the shapes of the physics engine against slower or simpler ways to the same answer, on
 * bodies from RandomBodies. Overlap is compared with a distance found step by step, a hull of a
 * box's corners with the box, and Raycast with a moved point. Hulls are also checked by
 * themselves: their points must lie within their faces, and their triangles must close. Some tests
 * count their useful cases too, so that they cannot pass on misses alone.
 */
#include "engine/physics/body.h"

#include <doctest/doctest.h>

#include "tests/engine/physics/random_bodies.h"

using namespace Engine;

static bool Near(Vec3 a, Vec3 b, float by = 1e-3f) { return glm::length(a - b) < by; }

/// From one body to the other and back until the way no longer shrinks: slow, and shares nothing with the real test.
static float SlowDistance(const Body& a, const Body& b) {
  Vec3 onA = a.center, onB = b.center;
  // The order matters: onA is found from the onB just computed. For bodies that bulge outwards the
  // two points close in on the shortest way, or on a shared point if they overlap.
  for (int i = 0; i < 3000; ++i) onB = ClosestPoint(b, onA), onA = ClosestPoint(a, onB);
  return glm::length(onA - onB);
}

TEST_CASE("bodies overlap when there is no way between them") {
  RandomBodies random;
  int overlapping = 0;
  for (int i = 0; i < 400; ++i) {
    Body a = random.Any(2), b = random.Any(2);
    float distance = SlowDistance(a, b);
    if (distance > 1e-5f && distance < 0.01f) continue;  // too close for the slow way to tell
    CAPTURE(i);
    CHECK(Overlap(a, b) == (distance <= 1e-5f));
    CHECK(Overlap(a, b) == Overlap(b, a));
    overlapping += Overlap(a, b);
    if (Overlap(a, b)) {
      Vec3 way = WayOut(a, b);
      // WayOut brings the bodies just apart, and bodies that touch still count as overlapping. The
      // extra millimetre along the same way settles it.
      Body moved = a;
      moved.center += way + Normalized(way) * 0.001f;
      CHECK_FALSE(Overlap(moved, b));
    }
  }
  CHECK(overlapping > 80);
  // Both reach 1 from their centres, which are 2 apart: touching is overlapping.
  CHECK(Overlap(Body::Box({0, 0, 0}, Vec3(1)), Body::Box({2, 0, 0}, Vec3(1))));
  CHECK(Overlap(Body::Sphere({0, 0, 0}, 1), Body::Sphere({2, 0, 0}, 1)));
}

TEST_CASE("a hull holds all its points, however flat they lie") {
  RandomBodies random;
  for (int i = 0; i < 3000; ++i) {
    CAPTURE(i);
    std::vector<Vec3> shore;  // a low hill of sand with a straight rim
    for (int at = 0; at < 140; ++at) {
      // The rim is a rectangle reaching 10 along x and 6 along z: at x = 1, z = 0 far is 10, at z
      // = 1 it is 10 / (1 / 0.6) = 6. Every third point is pulled inwards by a random share.
      const float angle = glm::two_pi<float>() * at / 140, x = std::cos(angle), z = std::sin(angle);
      const float far = 10 / std::max(std::abs(x), std::abs(z) / 0.6f) * (at % 3 ? 1 : std::abs(random.Point(1).x));
      // Runs from 0 in the middle to at most 1, so the hill drops by no more than 0.5 over a width
      // of 20. Such near-flat points are the hard case for a hull.
      const float steep = std::min(0.6f * (std::min(far / 11.66f, 1.0f) + std::min(far / 6, 1.0f)), 1.0f);
      shore.push_back({x * far, -steep * steep / 2, z * far});
    }
    const Hull hull(shore);
    float beyond = 0;
    for (const Hull::Face& face : hull.Faces())
      for (Vec3 point : shore) beyond = std::max(beyond, glm::dot(face.normal, point) - face.distance);
    CHECK(beyond < 0.001f);
    // Triangles holds three entries for each triangle. A closed hull of n points has at most 2n -
    // 4 triangles, so for 140 points at most 828 entries, below the 840 allowed.
    CHECK(hull.Triangles().size() < 6 * shore.size());
  }
}

TEST_CASE("a hull around the corners of a box answers like the box") {
  RandomBodies random;
  std::vector<Vec3> corners;
  // The three bits of i choose the signs of x, y and z: 5 gives (1, -1, 1). As the corners lie at
  // 1 and -1, box.half serves as the scale of the mesh below.
  for (int i = 0; i < 8; ++i) corners.push_back({i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1});
  Hull cube(corners);
  for (int i = 0; i < 400; ++i) {
    CAPTURE(i);
    Body box = random.Box(1), other = random.Any(3);
    Body mesh = Body::Mesh(cube, box.center, box.half, box.turn);
    Ray ray{random.Point(5), random.Direction()};
    CHECK(Overlap(mesh, other) == Overlap(box, other));
    CHECK(Near(ClosestPoint(mesh, ray.origin), ClosestPoint(box, ray.origin)));
    CHECK(Near(BoundsOf(mesh).min, BoundsOf(box).min));
    CHECK(Near(BoundsOf(mesh).max, BoundsOf(box).max));
    auto hit = Raycast(mesh, ray, 10), same = Raycast(box, ray, 10);
    REQUIRE(hit.has_value() == same.has_value());
    // doctest cannot take && apart, hence the second pair of parentheses.
    if (hit) CHECK((Near(hit->normal, same->normal) && std::abs(hit->distance - same->distance) < 1e-3f));
  }
}

TEST_CASE("a ray goes as far as a point that is moved along it") {
  RandomBodies random;
  int hits = 0;
  for (int i = 0; i < 2000; ++i) {
    CAPTURE(i);
    Body body = random.Any(1);
    Ray ray{random.Point(4)};
    ray.direction = Normalized(random.Point(1) - ray.origin);
    if (Overlap(Body::Sphere(ray.origin, 0), body)) {
      // A ray that begins inside a body does not hit it.
      CHECK_FALSE(Raycast(body, ray, 10));
      continue;
    }
    auto hit = Raycast(body, ray, 5), slow = Cast(Body::Sphere(ray.origin, 0), ray.direction, 5, body);
    if (hit.has_value() != slow.has_value()) {  // only where it grazes, or ends
      Body larger = body;
      larger.radius += 0.002f, larger.half = larger.half * 1.002f;
      // The whole ray as a capsule without thickness, its middle at 2.5 of 5 metres. The turn by
      // 90 degrees lays the capsule's upright axis along the ray. If even the slightly larger body
      // misses it, the two answers differ for no good reason.
      CHECK(Overlap(Body::Capsule(ray.At(2.5f), 0, 5, LookRotation(ray.direction) * FromDegrees({90, 0, 0})), larger));
      continue;
    }
    if (!hit) continue;
    ++hits;
    CHECK(std::abs(hit->distance - slow->distance) < 0.02f);
    // A point on the body is its own closest point.
    CHECK(Near(ClosestPoint(body, ray.At(hit->distance)), ray.At(hit->distance)));
    CHECK(glm::dot(hit->normal, ray.direction) <= 0);
    CHECK_FALSE(Overlap(Body::Sphere(ray.At(hit->distance) + hit->normal * 0.001f, 0), body));
  }
  CHECK(hits > 200);
}

TEST_CASE("hulls enclose their points and close without gaps") {
  RandomBodies random;
  auto check = [](const std::vector<Vec3>& points) {
    Hull hull(points);
    for (Vec3 point : points)
      for (const Hull::Face& face : hull.Faces()) REQUIRE(glm::dot(face.normal, point) <= face.distance + 1e-4f);
    size_t triangles = hull.Triangles().size() / 3;
    // Euler's rule for a closed solid, points + triangles = edges + 2, where each triangle has
    // three edges and shares each with one other. A cube gives 8 + 12 = 18 + 2. A gap or a doubled
    // triangle breaks it.
    CHECK(hull.Points().size() + triangles == triangles * 3 / 2 + 2);
    return hull;
  };
  std::vector<Vec3> ball, grid, hill, line{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}};
  for (int i = 0; i < 300; ++i) ball.push_back(random.Direction() * 3.0f);
  // Digits of i as places: 345 becomes (5, 4, 3).
  for (int i = 0; i < 1000; ++i) grid.push_back({i % 10, i / 10 % 10, i / 100});
  // Level at 2 except for the corner (19, 19): it is 14.14 from (9, 9), and 30 / 15.14 gives 1.98.
  for (int i = 0; i < 400; ++i)
    hill.push_back({i % 20, std::min(2.0f, 30 / (1 + glm::distance(Vec2(i % 20, i / 20), Vec2(9, 9)))), i / 20});
  // Points on one line, or a single point, must give a closed hull too.
  check(ball), check(line), check({{1, 2, 3}}), check(hill);
  Hull cube = check(grid);
  // Triangles in the same plane count as one face.
  CHECK(cube.Faces().size() == 6);

  // Level ground is exactly level: grass asks for it.
  for (const std::vector<Vec3>& ground :
       {grid, hill, std::vector<Vec3>{{0, 1, 0}, {5, 1, 0}, {5, 1, 5.3f}, {0, 1, 7}}}) {
    Hull hull = check(ground);
    auto hit = Raycast(Body::Mesh(hull, {3, 0, 0}, {1, 0.7f, 1}, FromDegrees({0, 30, 0})), {{7, 30, 2}, -up}, 100);
    REQUIRE(hit);
    // Compared exactly, although the mesh is squeezed to 0.7 and turned by 30 degrees.
    CHECK(hit->normal == up);
  }
}
