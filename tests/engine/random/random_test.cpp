/*
 * Draws from the engine's random sources and checks the results in two ways: by counting many
 * draws under a fixed seed, or by scripting the raw numbers and checking the exact ends of a
 * range. Seeding first makes each run draw the same numbers, so the tolerances can't fail by
 * chance.
 */
#include "engine/random/random.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("every value of a range comes, its upper end only for floats") {
  SeedRandom(7);
  std::array<int, 6> counts{};
  // Int leaves out its upper end, so -2 to 3 come, and adding 2 turns them into the indexes 0 to
  // 5.
  for (int i = 0; i < 6000; ++i) ++counts[size_t(engineRandom.Int(-2, 4) + 2)];
  for (int count : counts) CHECK(count == doctest::Approx(1000).epsilon(0.12));
  CHECK(engineRandom.Int(3, 3) == 3);
  // A range that is empty or upside down gives its lower end.
  CHECK(engineRandom.Int(3, 1) == 3);

  // Each scripted number is used up by one draw, as a share of its range: 1 gives 3 for Int(-2,
  // 4), 0.7 for the float, yet less than 1 for Double.
  ScriptRandom(RandomKind::Engine, {0, 1, 0, 1, 1, 1});
  CHECK(engineRandom.Int(-2, 4) == -2);
  CHECK(engineRandom.Int(-2, 4) == 3);
  CHECK(engineRandom.Float(0.1f, 0.7f) == 0.1f);
  CHECK(engineRandom.Float(0.1f, 0.7f) == 0.7f);
  CHECK(engineRandom.Double() < 1);
  CHECK(engineRandom.Integer() == INT_MAX);
}

TEST_CASE("points fill the disc and the ball evenly") {
  SeedRandom(7);
  int innerDisc = 0, innerBall = 0;
  Vec3 sum{0};
  for (int i = 0; i < 8000; ++i) {
    Vec2 flat = engineRandom.InDisc();
    Vec3 deep = engineRandom.InBall();
    REQUIRE(glm::length(flat) <= 1.0001f);
    REQUIRE(glm::length(deep) <= 1.0001f);
    innerDisc += glm::length(flat) < 0.5f;
    innerBall += glm::length(deep) < 0.5f;
    sum += deep + Vec3(flat, 0);
  }
  // Half the radius holds a quarter of the disc, 8000 / 4, and an eighth of the ball, 8000 / 8.
  CHECK(innerDisc == doctest::Approx(2000).epsilon(0.1));
  CHECK(innerBall == doctest::Approx(1000).epsilon(0.12));
  CHECK(glm::length(sum) < 250);
}

TEST_CASE("one seed decides all sources, and none disturbs another") {
  auto draw = [](int sharedBefore) {
    SeedRandom(5);
    for (int i = 0; i < sharedBefore; ++i) sharedRandom.Double();
    RandomSource one, two;
    std::vector<int> draws{engineRandom.Below(1000000), one.Below(1000000), two.Below(1000000)};
    CHECK(draws[1] != draws[2]);
    return draws;
  };
  CHECK(draw(0) == draw(3));

  ScriptRandom(RandomKind::Fresh, {0.5, 0.25});
  // 0.5 of 8 is 4, and the next new source takes the next number, 0.25 of 8.
  CHECK(RandomSource().Below(8) == 4);
  CHECK(RandomSource().Below(8) == 2);
}
