/*
 * Checks how monsters share the ground with each other, with heroes and with whatever can't be
 * pushed. Each case spawns bodies into a fresh arena, often on the same spot so that they have to
 * be pushed apart, lets game time pass, and then measures distances or compares positions exactly.
 * Where a state matters, such as following or attacking, the case waits for it before it sets the
 * flags or places under test.
 */
#include "game/monsters/reactions/monster_knockback_component.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("monsters from one spot surround a hero without standing in each other or in him") {
  for (float frame : {1 / 60.0f, 0.1f}) {
    CAPTURE(frame);
    MonsterArena arena;
    // With 60 attackers that deal 10 each, an ordinary hero would fall long before the 15 seconds
    // are over.
    arena.stats.hp = 1e6f;
    TestUnit& hero = arena.Hero();
    std::vector<BaseMonster*> crowd;
    for (int i = 0; i < 60; ++i) crowd.push_back(&arena.Spawn(soldier, {0, 0, 5}));
    Time::SetFixedFrame(frame);
    // About 15 seconds of game time either way: some 900 short frames, or 150 long ones.
    arena.Frame(int(15 / frame));

    float closest = 9;
    int behind = 0;
    for (BaseMonster* one : crowd) {
      CHECK(glm::distance(one->Position(), hero.Position()) > 0.7f);
      // All came from z = 5, so a negative z means that one has gone round to the far side.
      behind += one->Position().z < 0;
      for (BaseMonster* other : crowd)
        if (other != one) closest = std::min(closest, glm::distance(one->Position(), other->Position()));
    }
    CHECK(closest > 0.45f);
    CHECK(behind > 10);
    CHECK(hero.Hp() < 1e6f - 40 * 10);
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
    // Checked inside the condition, so a brush with the rooted one on the way fails too, and not
    // just a bad place at the end.
    REQUIRE(glm::distance(runner.Position(), place) > 0.6f);
    return runner.IsAttacking();
  }));
  CHECK(rooted.Position() == place);
}

TEST_CASE("neither a hero nor a crowd shoves a monster that can't be pushed") {
  MonsterArena arena;
  arena.stats.hp = 1e6f;
  TestUnit& hero = arena.Hero();
  BaseMonster& boss = arena.Spawn(soldier, {0, 0, 1.5f});
  REQUIRE(arena.Within(2, [&] { return boss.IsInAttackState(); }));
  // Set in all four subcases, so the last one shows that this flag alone doesn't hold a monster in
  // place.
  boss.isControlByBoss = true;
  bool staysPut = true;
  SUBCASE("large") { boss.objectDimensionInfo.isLargeObject = true; }
  SUBCASE("immortal") { boss.isImmortal = true; }
  SUBCASE("in a skill") { boss.knockbackComponent->isBlockKnockback = true; }
  SUBCASE("but any other") { staysPut = false; }
  const Vec3 mark = boss.Position();
  for (int i = 0; i < 10; ++i) arena.Spawn(soldier, {0.1f, 0, 2});
  // The hero is put back half a metre from the boss in every frame, so he keeps pressing even if
  // it gives way, while the ten press from the other side.
  for (int i = 0; i < 100; ++i, arena.Frame()) hero.node->SetPosition(boss.Position() - forward * 0.5f);
  // An exact comparison. The ordinary monster has to move, which proves that the pushing is strong
  // enough to tell.
  CHECK((boss.Position() == mark) == staysPut);
}

TEST_CASE("a monster that is wider than its reach comes near enough to strike") {
  MonsterArena arena;
  arena.stats.hp = 1e6f;
  arena.Hero();
  BaseMonster& giant = arena.Spawn(soldier, {0, 0, 9});
  giant.node->SetLocalScale(5);
  SUBCASE("alone") {}
  SUBCASE("a large one, through a ring of others") {
    giant.objectDimensionInfo.isLargeObject = true;
    // Eight soldiers, 45 degrees apart, close a circle of 1.5 m that the giant has to get through.
    for (int i = 0; i < 8; ++i) arena.Spawn(soldier, TurnAbout(up, 45.0f * float(i)) * forward * 1.5f);
  }
  CHECK(arena.Within(5, [&] { return giant.IsAttacking(); }));
}

TEST_CASE("large monsters that run don't end up in each other") {
  MonsterArena arena;
  arena.Hero();
  BaseMonster &one = arena.Spawn("monsters/bone_brute", {0, 0, 9}),
              &other = arena.Spawn("monsters/bone_brute", {0, 0, 9});
  arena.Pass(5);
  CHECK(glm::distance(one.Position(), other.Position()) > 2);
}

TEST_CASE("a monster in the air takes no room from those below") {
  MonsterArena arena;
  // Only 10 cm apart when seen from above, so nothing but the height keeps them from pushing each
  // other.
  BaseMonster &below = arena.Spawn(soldier, {0.1f, 0, 0}), &above = arena.Spawn(soldier, {0, 6, 0});
  above.characterMovementController->SetEnabledController(false);
  arena.Pass(0.4f);
  CHECK(below.Position() == Vec3(0.1f, 0, 0));
}

TEST_CASE("monsters that set out together are not in step") {
  MonsterArena arena;
  arena.Hero({0, 0, -8});
  std::vector<BaseMonster*> row;
  for (int i = 0; i < 6; ++i) row.push_back(&arena.Spawn(soldier, {1.5f * float(i) - 4, 0, 0}));
  // At 4 m a second they cover at most 5.6 m of the 8 m, so all are still running when their feet
  // are compared.
  arena.Pass(1.4f);
  float lowest = 9, highest = -9;
  for (BaseMonster* one : row) {
    REQUIRE(FigureOf(*one).CurrentClip() == "Run");
    // Measured in the monster's own space, where the way it has already run doesn't count.
    float stride = one->node->ToLocal(FigureOf(*one).JointPlace("footRight").at).z;
    lowest = std::min(lowest, stride), highest = std::max(highest, stride);
  }
  CHECK(highest - lowest > 0.2f);
}
