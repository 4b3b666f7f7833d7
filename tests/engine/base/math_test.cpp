/*
 * Checks turns, angles and damping at their awkward places: angles below 0 or at 360, looking
 * straight up or nowhere, and turning to the exact opposite. Near allows for rounding and is false
 * for NaN, so a broken turn fails too.
 */
#include "engine/base/math.h"

#include <doctest/doctest.h>

using namespace Engine;

static bool Near(Vec3 a, Vec3 b) { return glm::length(a - b) < 1e-3f; }

TEST_CASE("turning is about y first for whoever reads the angles") {
  CHECK(Near(FromDegrees({0, 90, 0}) * forward, right));
  struct Case {
    Vec3 written, read;
  };
  // Angles are read back from 0 up to 360, so -10 becomes 350 and 360 becomes 0. At 90 about x the
  // other two angles run together, and the turn is read as y with z at 0.
  for (auto [written, read] : {Case{{10, 20, 30}, {10, 20, 30}}, Case{{-10, -20, 0}, {350, 340, 0}},
                               Case{{0, 360, 0}, {0, 0, 0}}, Case{{90, 45, 0}, {90, 45, 0}}}) {
    CAPTURE(written.x);
    CHECK(Near(ToDegrees(FromDegrees(written)), read));
  }
  CHECK(Near(LookRotation(right) * forward, right));
  CHECK(Near(LookRotation(up) * forward, up));
  CHECK(Near(LookRotation(Vec3(0)) * forward, forward));
}

TEST_CASE("a damped value arrives and never overshoots") {
  float value = 0, speed = 0;
  for (int i = 0; i < 200; ++i) {
    // speed is passed by reference and carries the motion from one call to the next; 200 steps
    // make about 3.3 seconds.
    value = SmoothDamp(value, 10, speed, 0.3f, 1 / 60.0f);
    REQUIRE(value <= 10);
  }
  CHECK(value == doctest::Approx(10).epsilon(0.001));
  CHECK(Near(TurnToward(forward, -forward, 90) * 2.0f,
             TurnToward(forward, -forward, 90) + TurnToward(forward, -forward, 90)));
  CHECK(DegreesBetween(forward, TurnToward(forward, -forward, 90)) == doctest::Approx(90));
}
