/*
 * Asks curves and gradients for values before, at, between and after their keys, where the
 * expected numbers can be worked out by hand.
 */
#include "engine/data/curve.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("a curve is straight between its keys and stays at its ends") {
  Curve curve({{0.5f, 2, {}, {}}, {1.5f, 4, {}, {}}, {2, 0, {}, {}}});
  // Time 1 is halfway from 2 to 4 and gives 3; time 1.75 is halfway from 4 down to 0 and gives 2.
  struct {
    float time, value;
  } cases[] = {{-1, 2}, {0.5f, 2}, {1, 3}, {1.5f, 4}, {1.75f, 2}, {2, 0}, {9, 0}};
  for (auto [time, value] : cases) CHECK(curve.At(time) == doctest::Approx(value));
  CHECK(curve.LastTime() == 2);
  CHECK(Curve().At(1) == 0);
}

TEST_CASE("slopes bend a curve") {
  Curve curve({{0, 0, 0.0f, {}}, {2, 1, 0.0f, {}}});  // leaves and arrives level
  CHECK(curve.At(1) == doctest::Approx(0.5));
  // A tenth of the way, level ends give 3 * 0.1² - 2 * 0.1³ = 0.028, where a straight line would
  // give 0.1.
  CHECK(curve.At(0.2f) == doctest::Approx(0.028));
  // The middle key has two slopes: the curve arrives level and leaves with slope 2.
  Curve kink({{0, 0, {}, {}}, {1, 1, 0.0f, 2.0f}, {2, 1, {}, {}}});
  CHECK(kink.At(0.999f) == doctest::Approx(1).epsilon(0.001));
  CHECK((kink.At(1.001f) - kink.At(1)) / 0.001f == doctest::Approx(2).epsilon(0.01));
}

TEST_CASE("a gradient mixes its colours") {
  Gradient gradient({{0, Color{1, 0, 0, 1}}, {1, Color{0, 0, 1, 0}}});
  CHECK(gradient.At(-1) == Color{1, 0, 0, 1});
  CHECK(gradient.At(0.5f) == Color{0.5f, 0, 0.5f, 0.5f});
  CHECK(gradient.At(2) == Color{0, 0, 1, 0});
}
