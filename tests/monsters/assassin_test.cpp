/*
 * Drives an assassin through blows, state changes, death and a second life, and checks after them
 * whether it can be seen. Unseen means two things together here: the monster can't be targeted,
 * and its figure has an opacity below 1. The cases wait for a condition with Within or let a fixed
 * time go by with Pass, then read both signs.
 */
#include "game/monsters/assassin.h"
#include "game/monsters/states/monster_states.h"
#include "game/monsters/stealth_range.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

constexpr const char* assassinKey = "monsters/assassin";

static bool IsHidden(BaseMonster& monster) { return !monster.CanBeTargeted() && FigureOf(monster).opacity < 1; }
// Changes the prefab itself, so it has to run before the spawn whose monster is to have the
// setting.
static void SetCanAppear(bool canAppear) {
  FromValue(TypeOf<StealthRange>(), GetAsset<Node>(assassinKey).GetInChildren<StealthRange>(true),
            Value::Table{{"canAppear", canAppear}});
}

TEST_CASE("an assassin comes unseen, shows itself by its blow, and hides again when it gives chase") {
  MonsterArena arena;
  SetCanAppear(false);
  TestUnit& hero = arena.Hero();
  BaseMonster& assassin = arena.Spawn(assassinKey, {0, 0, 8});
  // The requirement inside runs at each look, so the hero must fail to find a target up to and
  // including the moment the attack begins.
  REQUIRE(arena.Within(5, [&] {
    hero.ChooseTargetAttack();
    REQUIRE((IsHidden(assassin) && !hero.HasTarget()));
    return assassin.IsAttacking();
  }));
  SUBCASE("undisturbed") {}
  SUBCASE("also when it is hit as it winds up") { assassin.CheckTakeDamage(1, true, false, &hero); }
  REQUIRE(arena.Within(1.5f, [&] { return IsShown(assassin); }));
  hero.ChooseTargetAttack();
  CHECK(hero.HasTarget());
  assassin.ChangeState(assassin.idleState.Get());
  CHECK((IsHidden(assassin) && hero.HasTarget()));  // who strikes it already goes on

  hero.node->SetPosition({0, 0, -6});
  REQUIRE(arena.Within(3, [&] { return assassin.IsInFollowTargetState() && !assassin.IsAttacking(); }));
  CHECK(IsHidden(assassin));
}

TEST_CASE("a hero who walks up to an assassin uncovers it, if it is of that kind") {
  for (bool canAppear : {true, false}) {
    MonsterArena arena;
    SetCanAppear(canAppear);
    BaseMonster& assassin = arena.Spawn(assassinKey, Vec3(0));
    // Idle is locked so that the assassin stays put and the hero's step from 9 m to 1.2 m decides
    // the outcome.
    assassin.idleState->ToggleStateLocked(true);
    TestUnit& hero = arena.Hero({0, 0, 9});
    arena.Pass(1.5f);
    CHECK(IsHidden(assassin));
    hero.node->SetPosition({0, 0, 1.2f});
    arena.Pass(1.5f);
    CHECK(IsShown(assassin) == canAppear);
  }
}

TEST_CASE("an assassin that hides while it fades in stays hidden") {
  MonsterArena arena;
  auto& assassin = static_cast<Assassin&>(arena.Spawn(assassinKey, Vec3(0)));
  assassin.idleState->ToggleStateLocked(true);
  const float hidden = FigureOf(assassin).opacity;
  assassin.ExitStealth();
  // This stops amid the fade: the opacity has risen, but the assassin can't be targeted yet.
  REQUIRE(arena.Within(1, [&] { return FigureOf(assassin).opacity > hidden; }));
  REQUIRE(!assassin.CanBeTargeted());
  assassin.ChangeState(assassin.idleState.Get());
  // Two seconds give a fade that was left running the time to show in the exact comparison below.
  arena.Pass(2);
  CHECK((IsHidden(assassin) && FigureOf(assassin).opacity == hidden));
}

TEST_CASE("an assassin shows itself as it dies, and begins its next life hidden") {
  MonsterArena arena;
  BaseMonster& assassin = arena.Spawn(assassinKey, Vec3(0));
  assassin.ChangeToDead(DeathType::Normal);
  REQUIRE(arena.Within(1.5f, [&] { return FigureOf(assassin).opacity > 0.95f; }));
  arena.NextLife(assassin, Vec3(0));
  arena.Pass(1);
  CHECK(IsHidden(assassin));
}
