/*
 * Checks the mapping between world and pixels in both directions, for flat and perspective views,
 * and then which boxes a view sees. All views come from Looking, with a tall window of 540 by 960.
 */
#include "engine/graphics/view.h"

#include <doctest/doctest.h>

using namespace Engine;

static View Looking(Vec3 eye, Vec3 at, bool isFlat = false) {
  View view;
  view.eye = eye, view.turn = LookRotation(at - eye), view.isFlat = isFlat, view.pixels = {540, 960};
  // Update comes after the fields are set, and must be called again when one changes, as the last
  // test does for far.
  view.Update();
  return view;
}

static bool Near(Vec3 a, Vec3 b, float apart = 0.01f) { return glm::distance(a, b) < apart; }

TEST_CASE("looking along z, x is to the right and y up") {
  for (bool isFlat : {false, true}) {
    View view = Looking({0, 0, -10}, {0, 0, 0}, isFlat);
    CHECK(Near(view.ToScreen({0, 0, 0}), {270, 480, 10}));
    CHECK(view.ToScreen({1, 0, 0}).x > 300);
    CHECK(view.ToScreen({0, 1, 0}).y > 500);
    // Depth counts from the eye along the view, so a point two units behind it gives -2.
    CHECK(view.ToScreen({0, 0, -12}).z == doctest::Approx(-2));
  }
}

TEST_CASE("a pixel's ray begins on the near plane and passes through what shows there") {
  for (bool isFlat : {false, true}) {
    View view = Looking({3, 20, -15}, {0, 0, 0}, isFlat);
    for (Vec3 point : {Vec3(0), Vec3(2, 0, 3), Vec3(-3, 1, -1)}) {
      Vec3 pixel = view.ToScreen(point);
      Ray ray = view.ToRay(Vec2(pixel));
      // The point on the ray nearest to the original one; both must coincide.
      float along = glm::dot(point - ray.origin, ray.direction);
      CHECK(Near(ray.At(along), point));
      CHECK(view.ToScreen(ray.origin).z == doctest::Approx(view.near));
      CHECK(Near(view.ToWorld(Vec2(pixel), pixel.z), point));
    }
  }
}

TEST_CASE("sees what reaches into its frustum") {
  View view = Looking({0, 0, 0}, {0, 0, 1});
  view.far = 50;
  view.Update();
  auto cube = [](Vec3 at, float half) { return Bounds{at - half, at + half}; };
  CHECK(view.Sees(cube({0, 0, 10}, 1)));
  CHECK_FALSE(view.Sees(cube({0, 0, -10}, 1)));
  CHECK_FALSE(view.Sees(cube({0, 0, 60}, 1)));
  CHECK_FALSE(view.Sees(cube({8, 0, 10}, 1)));
  // Its centre is as far aside as before, but it now reaches to x = 1, inside the view.
  CHECK(view.Sees(cube({8, 0, 10}, 7)));
  // This box holds the whole frustum, so none of its corners lies inside, and yet it must count as
  // seen.
  CHECK(view.Sees(cube({0, 0, 0}, 500)));
}
