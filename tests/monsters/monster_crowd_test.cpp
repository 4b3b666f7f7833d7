#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("monsters from one spot surround a hero without standing in each other or in him") {
  for (float frame : {1 / 60.0f, 0.1f}) {
    CAPTURE(frame);
    MonsterArena arena;
    arena.stats.hp = 1e6f;
    TestUnit& hero = arena.Hero();
    std::vector<BaseMonster*> crowd;
    for (int i = 0; i < 60; ++i) crowd.push_back(&arena.Spawn(soldier, {0, 0, 5}));
    Time::SetFixedFrame(frame);
    arena.Frame(int(15 / frame));

    float closest = 9;
    int behind = 0;
    for (BaseMonster* one : crowd) {
      CHECK(glm::distance(one->Position(), hero.Position()) > 0.7f);
      behind += one->Position().z < 0;
      for (BaseMonster* other : crowd)
        if (other != one) closest = std::min(closest, glm::distance(one->Position(), other->Position()));
    }
    CHECK(closest > 0.45f);
    CHECK(behind > 10);
    CHECK(hero.Hp() < 1e6f - 40 * 10);
    CHECK(arena.errors.empty());
  }
}

TEST_CASE("a crowd goes around one that is rooted") {
  MonsterArena arena;
  arena.Hero();
  BaseMonster& rooted = arena.Spawn(soldier, {0, 0, 6});
  REQUIRE(arena.Within(2, [&] { return rooted.IsInFollowTargetState(); }));
  rooted.Sprout(10);
  const Vec3 place = rooted.Position();
  BaseMonster& runner = arena.Spawn(soldier, {0, 0, 9});
  CHECK(arena.Within(5, [&] {
    REQUIRE(glm::distance(runner.Position(), place) > 0.6f);
    return runner.IsAttacking();
  }));
  CHECK(rooted.Position() == place);
}

TEST_CASE("monsters that set out together are not in step") {
  MonsterArena arena;
  arena.Hero({0, 0, -8});
  std::vector<BaseMonster*> row;
  for (int i = 0; i < 6; ++i) row.push_back(&arena.Spawn(soldier, {1.5f * float(i) - 4, 0, 0}));
  arena.Pass(1.4f);
  float lowest = 9, highest = -9;
  for (BaseMonster* one : row) {
    REQUIRE(FigureOf(*one).CurrentClip() == "Run");
    float stride = one->node->ToLocal(FigureOf(*one).JointPlace("footRight").at).z;
    lowest = std::min(lowest, stride), highest = std::max(highest, stride);
  }
  CHECK(highest - lowest > 0.2f);
}
