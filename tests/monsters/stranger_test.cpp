/*
 * Spawns strangers in an arena against a hero and follows each fight by attack range, hero health
 * and the ArrowAttackBox objects in the scene. The first test reuses one monster for twelve lives,
 * so hero health is refilled before each next life. The second forces the throwing kind at close
 * quarters.
 */
#include "game/monsters/stranger.h"
#include "engine/scenes/lookup.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("some strangers throw one axe; then, like all others, they fight hand to hand") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& monster = arena.Spawn("monsters/stranger", {0, 0, 6});
  const auto& stranger = *monster.Get<Stranger>();
  int throwers = 0;
  for (int life = 0; life < 12; ++life) {
    const bool isThrower = !stranger.IsMelee();
    throwers += isThrower;
    // A thrower starts with a range of 4.4 and must be down to 1.4 once the hero has lost 20
    // health; the others have 1.4 throughout.
    CHECK(monster.GetAttackRange() == doctest::Approx(isThrower ? 4.4 : 1.4));
    int axes = 0;
    bool wasInFlight = false;
    const float hp = hero.Hp();
    REQUIRE(arena.Within(8, [&] {
      const bool isInFlight = !FindAll<ArrowAttackBox>(false).empty();
      axes += isInFlight && !std::exchange(wasInFlight, isInFlight);
      return hero.Hp() <= hp - (isThrower ? 20 : 10);
    }));
    CHECK(axes == int(isThrower));
    CHECK(monster.GetAttackRange() == doctest::Approx(1.4));
    hero.characterHeath->SetHP(1000, 1000);
    arena.NextLife(monster, {0, 0, 6});
  }
  CHECK(throwers > 0);
  CHECK(throwers < 9);
}

TEST_CASE("a stranger with an axe to throw strikes whoever stands too close for that") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  // 1.2 lies inside the hand-to-hand range of 1.4.
  BaseMonster& monster = arena.Spawn("monsters/stranger", {0, 0, 1.2f});
  monster.Get<Stranger>()->SwitchRangeAttack(false);
  CHECK(arena.Within(4, [&] { return hero.Hp() < 1000; }));
  CHECK(FindAll<ArrowAttackBox>(false).empty());
  CHECK(!monster.Get<Stranger>()->IsMelee());
}
