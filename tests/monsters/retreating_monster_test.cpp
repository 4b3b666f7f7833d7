/*
 * Runs both kinds of monster that shoot and then retreat through the same three cases. Each begins
 * by waiting for an attack, since the retreat follows from it, and then watches the moving state
 * start and stop. The last case kills them at different moments to prove that the pool gives back
 * a clean body.
 */
#include "game/monsters/retreating_monster.h"

#include "game/combat/attacks/attack_box.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

constexpr const char* retreating[] = {"monsters/crab_captain", "monsters/kaboone_thrower"};

struct ShootersArena : MonsterArena {
  TestUnit& hero = Hero();

  // Has to happen before Shooter is called, because Spawn hands these stats to the monster in
  // Init.
  ShootersArena() { monsterStats.range = 2.2f, monsterStats.attackProjectileSpeed = 6; }
  RetreatingMonster& Shooter(const char* key) { return dynamic_cast<RetreatingMonster&>(Spawn(key, {0, 0, 3.5f})); }
  void AwaitAttack(BaseMonster& monster) {
    REQUIRE(Within(8, [&] { return monster.IsAttacking(); }));
  }
};

}  // namespace

TEST_CASE("after its attack it runs three metres away, and comes back for more") {
  for (const char* key : retreating) {
    CAPTURE(key);
    ShootersArena arena;
    RetreatingMonster& monster = arena.Shooter(key);
    arena.AwaitAttack(monster);
    const float before = monster.Position().z;
    REQUIRE(arena.Within(4, [&] { return monster.IsMovingState(); }));
    REQUIRE(arena.Within(2, [&] { return !monster.IsMovingState(); }));
    CHECK(monster.Position().z > before + 2);
    CHECK(monster.Position().z < before + 3.5f);
    arena.AwaitAttack(monster);
  }
}

TEST_CASE("it doesn't run for ever towards a place that it can't reach") {
  for (const char* key : retreating) {
    CAPTURE(key);
    ShootersArena arena;
    RetreatingMonster& monster = arena.Shooter(key);
    arena.AwaitAttack(monster);
    // Without its controller it can't get anywhere, so just the time limit of about a second can
    // end the run.
    monster.characterMovementController->SetEnabledController(false);
    REQUIRE(arena.Within(4, [&] { return monster.IsMovingState(); }));
    CHECK(TimeUntil(arena, [&] { return !monster.IsMovingState(); }) == About(1));
    arena.AwaitAttack(monster);
  }
}

TEST_CASE("whenever it was killed, it fights in its next life as in its first, and leaves nothing behind") {
  for (const char* key : retreating) {
    CAPTURE(key);
    ShootersArena arena;
    RetreatingMonster& monster = arena.Shooter(key);
    // Counted from the start of an attack, to catch it at different points of the attack and of
    // what follows. The later three add a stun just before the death.
    for (float moment : {0.05f, 0.35f, 0.82f, 1.3f, 1.9f, 2.6f}) {
      CAPTURE(moment);
      arena.AwaitAttack(monster);
      arena.Pass(moment);
      if (moment > 1) monster.Stun(0.2f);
      arena.NextLife(monster, {0, 0, 3.5f});
    }
    const float hp = arena.hero.Hp();
    REQUIRE(arena.Within(8, [&] { return arena.hero.Hp() < hp; }));
    // Ends the last life by the end of the game instead of a kill, and that also has to clear the
    // attack boxes and the marks on the ground.
    monster.CallEndGame();
    arena.Pass(4);
    CHECK(!monster.node->IsActive());
    CHECK(FindAll<AttackBox>().empty());
    CHECK(FindAll<AOEIndicator>().empty());
  }
}
