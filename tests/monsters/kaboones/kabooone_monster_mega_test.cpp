/*
 * Checks a thrower's bombs, from the points it chooses to the time they fly, and the burst that
 * follows its own death. ThrowerArena places the thrower at a chosen distance from the hero, and
 * the cases then compare bombs with ground rings, or health before and after the burst.
 */
#include "game/monsters/kaboones/kabooone_monster_mega.h"

#include "game/monsters/kaboones/kaboone_mega_bomb_attack.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

struct ThrowerArena : MonsterArena {
  TestUnit& hero = Hero();
  KaBoooneMonsterMega* thrower = nullptr;

  explicit ThrowerArena(float distance = 3.5f) {
    // The stats are changed before Spawn, so that the thrower starts its life with them.
    monsterStats.range = 2.2f, monsterStats.attackProjectileSpeed = 8.5f;
    thrower = &dynamic_cast<KaBoooneMonsterMega&>(Spawn("monsters/kaboone_thrower", {0, 0, distance}));
  }
};

}  // namespace

TEST_CASE("the first bomb comes down on the target and the others around it, each as its ring goes") {
  ThrowerArena arena;
  REQUIRE(arena.Within(4, [&] { return arena.thrower->isThrowingBomb; }));
  REQUIRE(arena.thrower->points.size() == 3);
  CHECK(arena.thrower->points[0] == arena.hero.Position());
  for (Vec3 point : arena.thrower->points) CHECK(glm::distance(point, arena.hero.Position()) <= 2);
  size_t most = 0;
  int framesApart = 0;
  for (float seconds = 0; seconds < 3.2f; seconds += 0.02f) {
    arena.Pass(0.02f);
    const size_t bombs = FindAll<KaBooneMegaBombAttack>().size();
    most = std::max(most, bombs);
    if (bombs != FindAll<AOEIndicator>().size()) ++framesApart;
  }
  CHECK(most == 3);
  // A bomb and its ring may appear or go a step apart, so up to three steps of 0.02 seconds are
  // allowed for each of the three bombs.
  CHECK(framesApart <= 3 * 3);
  CHECK(arena.hero.Hp() < 1000);
}

TEST_CASE("a bomb flies as long as it says, also up to a rock and down from one") {
  for (float height : {0.0f, 4.0f, -1.5f}) {
    CAPTURE(height);
    MonsterArena arena;
    Ref<KaBooneMegaBombAttack> bomb =
        Copy(GetAsset<Node>("monsters/kaboones/lobbed_bomb"))->Get<KaBooneMegaBombAttack>();
    // Only the start is raised: 4 begins at height 6 and falls to 2, while -1.5 begins at 0.5 and
    // has to climb.
    const float flight = bomb->Init({0, 2 + height, 0}, {0, 2, 4}, 8.5f, 1);
    CHECK(TimeUntil(arena, [&] { return !bomb; }) == About(flight));
  }
}

TEST_CASE("a thrower bursts once, half a second after its death; swept away with its stage it doesn't") {
  ThrowerArena arena(1.2f);
  arena.thrower->isManualControl = true;
  bool bursts = true;
  SUBCASE("killed") { arena.thrower->CheckTakeDamage(500, true, false, &arena.hero); }
  SUBCASE("and struck again") {
    // The blows take 0.3 seconds in all and end before the burst. If each started a burst of its
    // own, the hero would lose 30 instead of 10.
    for (int i = 0; i < 3; ++i) arena.thrower->CheckTakeDamage(500, true, false, &arena.hero), arena.Pass(0.1f);
  }
  SUBCASE("swept away") { arena.thrower->CallEndGame(), bursts = false; }
  SUBCASE("swept away as it is about to burst") {
    arena.thrower->CheckTakeDamage(500, true, false, &arena.hero);
    arena.Pass(0.2f);
    arena.thrower->CallEndGame(), bursts = false;
  }
  SUBCASE("the last of its stage") {
    // With this flag the death of the last monster ends the stage, which must call off the burst
    // as well.
    arena.battle->endGameByClearMonsters = true;
    arena.thrower->CheckTakeDamage(500, true, false, &arena.hero), bursts = false;
  }
  CHECK(arena.thrower->IsDead());
  // The burst is still ahead in each subcase, so the hero must be unhurt here.
  CHECK(arena.hero.Hp() == 1000);
  arena.Pass(1);
  CHECK(arena.hero.Hp() == (bursts ? 990 : 1000));
  CHECK(arena.battle->listMonsters.empty());
  CHECK(FindAll<AOEIndicator>().empty());
}
