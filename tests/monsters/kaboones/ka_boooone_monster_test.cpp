/*
 * Follows a bomber from its run to its burst and measures the times between, using isChasing for
 * the run and isExploring for the fuse that burns once it has arrived. BomberArena sends it at a
 * fixed hero and takes the hero's first loss of health as the burst. Stun, frost, death and a
 * fleeing target are then put in between to see which of them changes the timing.
 */
#include "game/monsters/kaboones/ka_boooone_monster.h"

#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/states/monster_states.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

constexpr const char* bomber = "monsters/kaboone";

struct BomberArena : MonsterArena {
  TestUnit& hero = Hero();

  KaBoooneMonster& Send(Vec3 place = {0, 0, 6}) {
    auto& monster = static_cast<KaBoooneMonster&>(Spawn(bomber, place));
    monster.ForceAddTarget(&hero);
    return monster;
  }
  double UntilBurst() {
    // This works only if the hero is at full health when it is called; otherwise it would return
    // at once. Cases that reuse the hero restore his 1000 first.
    return TimeUntil(*this, [&] { return hero.Hp() < 1000; });
  }
};

}  // namespace

TEST_CASE("a bomber runs twice as fast, and bursts two seconds after it has arrived") {
  BomberArena arena;
  KaBoooneMonster& monster = arena.Send();
  for (int life = 0; life < 3; ++life) {
    REQUIRE(arena.Within(4, [&] { return monster.isChasing; }));
    CHECK(monster.characterStasController->GetMovementSpeed() == 8);
    REQUIRE(arena.Within(2, [&] { return monster.isExploring; }));
    CHECK(glm::distance(monster.Position(), arena.hero.Position()) < 0.8f);
    CHECK(arena.UntilBurst() == About(2));
    CHECK(monster.IsDead());
    CHECK(arena.battle->listMonsters.empty());
    CHECK(arena.Within(3, [&] { return !monster.node->IsActive(); }));
    arena.hero.characterHeath->SetHP(1000, 1000);
    // The loop goes on with the old reference, so the new life must be the same object.
    REQUIRE(&arena.Send() == &monster);
  }
}

TEST_CASE(
    "a bomber that has arrived gives the alarm until it bursts, however short its way was, and also when stunned") {
  BomberArena arena;
  KaBoooneMonster& monster = arena.Send({0, 0, 1.6f});
  REQUIRE(arena.Within(4, [&] { return monster.isExploring; }));
  arena.Pass(0.6f);
  CHECK(FigureOf(monster).CurrentClip() == "Attack");
  monster.Stun(0.4f);
  // The stun of 0.4 is over well before this ends. Only 0.6 + 1 = 1.6 seconds have passed since
  // the arrival, so the burst at 2 is still to come.
  arena.Pass(1);
  CHECK(FigureOf(monster).CurrentClip() == "Attack");
}

TEST_CASE("a bomber that can't get there bursts after three seconds, wherever it is") {
  BomberArena arena;
  KaBoooneMonster& monster = arena.Send({0, 0, 1.8f});
  REQUIRE(arena.Within(4, [&] { return monster.isChasing; }));
  const double begin = Time::Game();
  // Run before each check, this keeps the hero 1.8 ahead, so the bomber never gets close enough to
  // arrive.
  const auto flee = [&] { arena.hero.node->SetPosition(monster.Position() + Vec3(0, 0, -1.8f)); };
  REQUIRE(arena.Within(4, [&] { return flee(), monster.IsDead(); }));
  CHECK(Time::Game() - begin == About(3));
  // Though it never arrived, its burst still reaches the hero at 1.8 and costs him 10.
  CHECK(arena.hero.Hp() == 990);
}

TEST_CASE("sent by its master a bomber runs at once, and bursts sooner; its next life is as any") {
  BomberArena arena;
  KaBoooneMonster& monster = arena.Send();
  monster.ChangeState(monster.pendingCommandState.Get());
  monster.ForceFollowTargetImmediately();
  // No frame passes after the order, so the run must begin within the call itself.
  CHECK(monster.isChasing);
  REQUIRE(arena.Within(2, [&] { return monster.isExploring; }));
  CHECK(arena.UntilBurst() == About(1));
  REQUIRE(arena.Within(3, [&] { return !monster.node->IsActive(); }));
  arena.hero.characterHeath->SetHP(1000, 1000);
  arena.Send();
  REQUIRE(arena.Within(6, [&] { return monster.isExploring; }));
  // The short fuse of 1 second belonged to the master's order and must not stay for the next life,
  // which has 2 again.
  CHECK(arena.UntilBurst() == About(2));
}

TEST_CASE("frost puts the burst off, a stun doesn't stop the run for good, and death puts the fuse out") {
  BomberArena arena;
  KaBoooneMonster& monster = arena.Send();
  REQUIRE(arena.Within(4, [&] { return monster.isChasing; }));
  SUBCASE("frost") {
    REQUIRE(arena.Within(2, [&] { return monster.isExploring; }));
    monster.freezeComponent->Freeze(4);
    // The burst comes as the frost of 4 ends: not at the usual 2, and not with a whole fuse added,
    // at 6.
    CHECK(arena.UntilBurst() == About(4));
  }
  SUBCASE("a stun") {
    monster.Stun(0.4f);
    REQUIRE(arena.Within(2, [&] { return monster.isExploring; }));
    CHECK(glm::distance(monster.Position(), arena.hero.Position()) < 0.8f);
  }
  SUBCASE("death") {
    // This is empty on purpose: doctest runs the case once for each innermost subcase, and this
    // run kills the bomber while it is still running.
    SUBCASE("on its way") {}
    SUBCASE("there") {
      REQUIRE(arena.Within(2, [&] { return monster.isExploring; }));
    }
    monster.ChangeToDead(DeathType::Normal);
    CHECK(!monster.node->FindChild("Mark")->IsActive());
    // Four seconds outlast both the fuse of 2 and the limit of 3 on the run.
    arena.Pass(4);
    CHECK(arena.hero.Hp() == 1000);
  }
}
