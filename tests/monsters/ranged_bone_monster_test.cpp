/*
 * Places an archer at two distances and waits for the first hit of 10, then looks for an arrow to
 * tell a shot from a strike.
 */
#include "game/combat/projectiles/arrow_attack_box.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("an archer shoots at who stands a metre and a half away, and strikes who stands closer than one") {
  for (auto [distance, shoots] : {std::pair{1.5f, true}, {0.8f, false}}) {
    CAPTURE(distance);
    MonsterArena arena;
    TestUnit& hero = arena.Hero();
    arena.Spawn("monsters/bone_archer", {0, 0, distance});
    REQUIRE(arena.Within(4, [&] { return hero.Hp() == 990; }));
    CHECK(FindAll<ArrowAttackBox>(true).empty() == !shoots);
  }
}
