/*
 * Tests how the sandworm dives, swallows and dies. WormArena puts it within reach of the first
 * hero and lets it run without manual control, while the cases still choose the skill. A swallow
 * ties two characters together: the hero can neither act nor be hit by others until something lets
 * him out, so the cases end it by damage, time, death, a change of state or the loss of the stage,
 * and check that his collider and his life are in order.
 */
#include "game/bosses/sandworm/sandworm_boss.h"
#include "game/bosses/sandworm/sandworm_boss_projectile.h"
#include "game/monsters/states/monster_states.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;

namespace {

constexpr const char* worm = "monsters/sandworm_boss";

/// The worm stands within reach of the first hero.
struct WormArena : BossArena {
  explicit WormArena(std::initializer_list<int> team = {1}) : BossArena(worm, 3, team) {
    boss->isManualControl = false;
  }
  bool IsInside() { return Member(0).IsSwallowed(); }
  void Swallow() {
    // A few frames pass before the skill, as before each Gobble here, and the helper returns only
    // once the hero is inside.
    Frame(5);
    Use("Gobble");
    REQUIRE(Within(2, [&] { return IsInside(); }));
  }
};

}  // namespace

TEST_CASE("the sandworm bursts out where its mark lies, and can't be hurt before") {
  for (bool stepsAside : {false, true}) {
    CAPTURE(stepsAside);
    WormArena arena;
    arena.Use("WormStep");
    REQUIRE(arena.Within(3, [] { return Find<AOEIndicator>(); }));
    // Copied now, because the mark may be gone by the time the worm comes up and is compared with
    // it.
    const Vec3 place = Find<AOEIndicator>()->node->Position();
    CHECK(!arena.boss->CanBeTargeted());
    arena.boss->TakeDamage(100, true, false, nullptr);
    CHECK(arena.boss->characterHeath->IsFullHealth());
    if (stepsAside) arena.Steer({1, 0});
    CHECK(arena.Within(2, [&] { return arena.boss->CanBeTargeted(); }));
    CHECK(IsNear(arena.boss->Position(), place));
    CHECK((arena.Wounds() > 0) == !stepsAside);
  }
}

TEST_CASE("a swallowed hero does nothing, and comes back once the worm has lost enough, or after a while") {
  for (bool isStruck : {false, true}) {
    CAPTURE(isStruck);
    WormArena arena({1, 2});
    arena.Swallow();
    // Noted so that steering and time inside can be shown to bring neither a blow nor a step.
    const int blows = arena.Member(0).blows;
    const Vec3 place = arena.Member(0).Position();
    arena.Steer({1, 0});
    arena.Pass(1.5f);
    arena.Release();
    CHECK((arena.IsInside() && arena.Member(0).blows == blows && arena.Member(0).Position() == place));
    arena.boss->Stun(2);
    if (isStruck) arena.boss->TakeDamage(arena.boss->characterHeath->maxHp * 0.05f, true, false, nullptr);
    // Both runs stun the worm, so the stun alone can't free him. A loss of 5% of its health does
    // so within a second; without it he is still inside and comes out in the next five.
    CHECK(arena.Within(1, [&] { return !arena.IsInside(); }) == isStruck);
    CHECK(arena.Within(5, [&] { return !arena.IsInside(); }));
    CHECK(arena.Wounds() > 0);
    CHECK((arena.Member(0).CanBeTargeted() && arena.Member(0).col->IsActive()));
    arena.Finish();
  }
}

TEST_CASE("monsters leave a swallowed hero alone, and turn on the others") {
  WormArena arena({1, 2});
  BaseMonster& other = PlaceMonster(arena, soldier, arena.Member(0).Position() - forward);
  arena.Member(1).node->SetPosition({3, 0, -3});
  arena.Member(1).IsStunned = true;  // he draws nobody away
  other.ForceFollowHeroes();
  // The soldier must have hurt the first hero before the swallow, or its turning to the second
  // would prove nothing.
  REQUIRE(arena.Within(3, [&] { return arena.Wounds() > 0; }));
  arena.Swallow();
  const float wounds = arena.Wounds();
  CHECK(arena.Within(4, [&] { return arena.Wounds(1) > 0; }));
  CHECK(arena.Wounds() == wounds);
}

TEST_CASE("a hero who leaves the ground while the worm opens its mouth isn't swallowed") {
  WormArena arena({1, 2});
  arena.Frame(5);
  arena.Use("Gobble");
  // Turning off his collider stands for leaving the ground. The wait below then has to run out its
  // full two seconds without a swallow.
  arena.Member(0).ToggleCollider(false);
  CHECK(!arena.Within(2, [&] { return arena.IsInside(); }));
  arena.Finish();
}

TEST_CASE("whatever ends a swallow, the hero comes out; who died inside stays dead") {
  WormArena arena({1, 2});
  arena.Swallow();
  // The test runs anew for each subcase, so each ending gets its own arena and its own swallow.
  SUBCASE("the worm's death") { arena.boss->ChangeToDead(DeathType::Normal); }
  SUBCASE("another state") { arena.boss->ChangeState(arena.boss->idleState.Get()); }
  SUBCASE("the end of the battle") { arena.battle->battleState = BattleState::END; }
  SUBCASE("its stage goes") { Destroy(arena.boss->node); }
  SUBCASE("his own death") { arena.Member(0).Dead(); }
  // Read before he comes out: true only after his own death. The release may neither revive him
  // nor leave a living hero without his collider.
  const bool isDead = arena.Member(0).IsDead();
  CHECK(arena.Within(1, [&] { return !arena.IsInside(); }));
  CHECK((arena.Member(0).IsDead() == isDead && arena.Member(0).col->IsActive() != isDead));
}

TEST_CASE("killed at any moment the sandworm leaves nothing that hurts, and its next life fights like the first") {
  for (const char* id : {"NormalAttack", "WormStep", "Gobble", "WormRay"})
    for (float after : {0.4f, 0.9f, 1.8f, 2.6f}) {
      CAPTURE(std::string(id));
      CAPTURE(after);
      WormArena arena;
      arena.Frame(5);
      arena.Use(id);
      arena.Pass(after);
      const Ref<BaseMonster> first = arena.boss;
      first->ChangeToDead(DeathType::Normal);
      CHECK((!Find<AOEIndicator>() && !arena.IsInside()));
      // The marks go at once, but the figure stays in view for now; the node is switched off
      // later.
      CHECK(FigureOf(*first).node->IsActive());
      // Wounds are noted only 1.2 seconds after the death, and from then until the body is gone
      // none may be added.
      arena.Pass(1.2f);
      const float wounds = arena.Wounds();
      REQUIRE(arena.Within(8, [&] { return !first->node->IsActive(); }));
      CHECK((arena.Wounds() == wounds && !Find<SandwormBossProjectile>()));
      arena.Bring(worm, {0, 0, 3});
      REQUIRE(arena.boss == first);
      CHECK((first->CanBeTargeted() && !first->IsBusy()));
      // WormStep is used for the new life because it needs diving, marking and striking all to
      // work again.
      arena.Use("WormStep");
      CHECK(arena.Within(4, [&] { return arena.Wounds() > wounds; }));
    }
}
