/*
 * Checks how ordinary soldiers rest, wander, chase, march on towers and wait for orders, by
 * putting them at chosen places and watching their position, state and clip. MonsterArena serves
 * for single heroes and TestSquad where a whole squad matters. Cases either let the monster choose
 * its next state or force one with ChangeState to start from a known point. The distances are
 * picked so that a wrong choice shows up as a clear shift or as the wrong clip.
 */
#include "game/monsters/states/monster_states.h"
#include "engine/random/random.h"
#include "game/buildings/base_building.h"
#include "game/map/pvp_map_manager.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE("monsters without a target rest for half a second to one and a half, then wander") {
  MonsterArena arena;
  std::vector<BaseMonster*> resting;
  for (int i = 0; i < 25; ++i) resting.push_back(&arena.Spawn(soldier, {float(i % 5) * 3, 0, float(i / 5) * 3}));
  // Each call moves time on, so the looks come at 0.48, 1.03 and 1.73 s: just before the earliest
  // departure, about the middle, and after the latest.
  const auto leftAfter = [&](float seconds) {
    arena.Pass(seconds);
    return std::ranges::count_if(resting, [](auto* one) { return one->CurrentState() == one->idleState.Get(); });
  };
  CHECK(leftAfter(0.48f) == 25);
  const auto halfway = leftAfter(0.55f);
  // The rests are random, so the middle look allows anything from 6 to 19 of the 25, while still
  // failing if all of them leave together.
  CHECK((halfway > 5 && halfway < 20));
  CHECK(leftAfter(0.7f) == 0);
}

TEST_CASE("a locked monster stays put with a target in reach") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 1.5f});
  monster.idleState->ToggleStateLocked(true);
  // Four seconds outlast the longest rest of 1.5 s, so it is the lock and not the rest that holds
  // the monster.
  CHECK(!arena.Within(4, [&] { return monster.CurrentState() != monster.idleState.Get(); }));
  SUBCASE("until it is let go") {
    monster.idleState->ToggleStateLocked(false);
    CHECK(arena.Within(0.1f, [&] { return monster.IsAttacking(); }));
  }
  SUBCASE("and rests as long as it is told") {
    // The hero dies before the lock is lifted, or the monster would attack instead of resting for
    // its two seconds.
    hero.Dead();
    monster.idleState->ToggleStateLocked(false, 2);
    CHECK(!arena.Within(1.9f, [&] { return monster.CurrentState() != monster.idleState.Get(); }));
    CHECK(arena.Within(0.5f, [&] { return monster.CurrentState() == monster.moveRandomState.Get(); }));
  }
}

namespace {
/// Knows one place, far off the ground.
struct Beyond : Component, ISpawner {
  int asked = 0;
  // Counts the requests, so the case can tell when the monster has given up one place and asks for
  // another.
  Vec3 GetRandomMovePosition() override { return ++asked, Vec3(0, 0, 30); }
  FIELDS(Beyond)
};
}  // namespace

TEST_CASE("a wanderer takes the places of its spawner, and gives up those that it can't reach") {
  MonsterArena arena;
  Beyond& beyond = *NewNode("Spawner")->Add<Beyond>();
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 18});
  monster.spawner = &beyond;
  // The second request means that the first place was given up. By then the monster has walked
  // from 18 to beyond 19, so it tried to get there before stopping.
  REQUIRE(arena.Within(8, [&] { return beyond.asked == 2; }));
  CHECK(monster.Position().z > 19);
  arena.Pass(0.5f);
  CHECK(FigureOf(monster).CurrentClip() == "Idle");
  // Half a second of idling has passed already, so another half makes about one second between
  // giving up and asking again.
  CHECK(TimeUntil(arena, [&] { return beyond.asked == 3; }) == About(0.5));
}

TEST_CASE("a monster behind a barrier waits until it is open, or until it can strike somebody") {
  MonsterArena arena;
  Node& barrier = *NewNode("Barrier");
  AddWith<BoxCollider>(barrier, "{}").SetSize({41, 1, 0.8f});
  barrier.Add<NavObstacle>();
  // Gives the obstacle some frames to close the way before the monster appears and looks for one.
  arena.Frame(20);
  TestUnit& hero = arena.Hero({0, 0, -4});
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 4});
  monster.ForceAddTarget(&hero);
  monster.ChangeState(monster.followTargetState.Get());
  arena.Pass(2);
  // It stands idle on its own side instead of running against the barrier.
  CHECK((monster.Position().z > 3 && FigureOf(monster).CurrentClip() == "Idle"));
  SUBCASE("the way is open") { Destroy(&barrier); }
  SUBCASE("the squad comes close") { hero.node->SetPosition({0, 0, -1}); }
  const TestUnit* struck = &hero;
  // This hero shares the monster's side, so the monster has to drop the target it was given and
  // strike the one it can reach.
  SUBCASE("another is on its side") { struck = &arena.Hero({2, 0, 8}); }
  CHECK(arena.Within(4, [&] { return struck->Hp() < 1000; }));
}

TEST_CASE("a monster that closes in by itself never wanders") {
  TestSquad squad;
  squad.Enter({1});
  BaseMonster& monster = PlaceMonster(squad, soldier, {0, 0, 19});
  monster.isAutoApSat = true;
  monster.ChangeState(monster.moveRandomState.Get());
  // Checked without letting any time pass: wandering has to turn into a chase, with its target
  // chosen, within the change of state itself.
  CHECK((monster.IsInFollowTargetState() && monster.TargetAttack() == &squad.Member(0)));
}

TEST_CASE("a squad can shake off a monster, unless that always chases") {
  for (bool alwaysChase : {false, true}) {
    TestSquad squad;
    squad.Enter({1});
    BaseMonster& monster = PlaceMonster(squad, soldier, {0, 0, 7});
    if (alwaysChase) monster.SetAlwaysChase();
    REQUIRE(squad.Within(2, [&] { return monster.IsInFollowTargetState(); }));
    // Carries the monster away from the squad in one step. After 0.3 s an ordinary one has given
    // up, and one set to always chase still follows.
    monster.node->SetPosition({0, 0, 19});
    squad.Pass(0.3f);
    CHECK(monster.IsInFollowTargetState() == alwaysChase);
  }
}

TEST_CASE("where towers are defended, monsters march on the nearest that stands") {
  MonsterArena arena;
  arena.battle->battleMode = BattleMode::Defender;
  arena.battle->isInDefender = true;
  auto* defence = NewNode("Map")->Add<DefenderGameState>();
  defence->SetEnabled(false);  // the arena has its ground
  auto* mode = NewNode("Mode")->Add<DefenderModeManager>();
  mode->SetEnabled(false);  // nobody plays a round
  mode->state = defence;
  // The nearer tower at 8 is second in the list, so taking simply the first one would send the
  // monster the wrong way.
  for (float x : {-15.0f, 8.0f}) {
    defence->listTowers.emplace_back(NewNode("Tower")->Add<BaseBuilding>());
    defence->listTowers.back()->node->SetPosition({x, 0, 0});
  }
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  REQUIRE(arena.Within(4, [&] { return monster.Position().x > 5; }));
  // Once this tower falls, the one at -15 is the only one left, and the monster has to turn
  // around.
  defence->listTowers[1]->Remove(true);
  REQUIRE(arena.Within(2, [&] { return monster.Position().x < 0; }));

  SUBCASE("they stand still when none is left") {
    defence->listTowers[0]->Remove(true);
    // Read right after the last tower is gone, so even a single further step would fail the check.
    const Vec3 place = monster.Position();
    arena.Pass(1);
    CHECK((monster.Position() == place && FigureOf(monster).CurrentClip() == "Idle"));
  }
  SUBCASE("they turn on a hero, and march on afterwards") {
    TestUnit& hero = arena.Hero({0, 0, 6});
    REQUIRE(arena.Within(3, [&] { return hero.Hp() < 1000; }));
    hero.Dead();
    CHECK(arena.Within(4, [&] { return monster.Position().x < -5; }));
  }
}

TEST_CASE("in a raid a distant monster walks a planned way, and stops while it is stunned") {
  MonsterArena arena;
  arena.battle->battleMode = BattleMode::Pvp;
  NewNode("Map")->Add<PvPMapManager>();
  TestUnit& hero = arena.Hero({0, 0, -15});
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 18});
  ScriptRandom(RandomKind::Engine, std::vector(500, 0.5));  // no way bends to a side
  monster.ForceAddTarget(&hero);
  monster.ChangeState(monster.followTargetState.Get());
  arena.Pass(1);
  // Four metres in a second, from 18 to 14, straight along the planned way.
  CHECK(monster.Position().z == Approx(14).epsilon(0.02));
  hero.node->SetPosition({2.5f, 0, -15});
  arena.Pass(1);
  // A shift of 2.5 metres isn't worth a new plan. Heading for the hero directly would have moved
  // the monster by about 4 * 2.5 / 29 = 0.34 to the side.
  CHECK(monster.Position().x == Approx(0));
  hero.node->SetPosition({8, 0, -15});
  arena.Pass(1);
  // A shift of 8 metres is, and the new way bends clearly towards the hero.
  CHECK(monster.Position().x > 0.5f);

  monster.Stun(1);
  // One frame lets the stun take hold before the place is noted.
  arena.Frame();
  const Vec3 place = monster.Position();
  arena.Pass(0.9f);
  CHECK(monster.Position() == place);
  CHECK(arena.Within(9, [&] { return hero.Hp() < 1000; }));
}

TEST_CASE("nobody runs on the spot once the squad has fallen") {
  for (BattleState state : {BattleState::WAIT_REVIVAL, BattleState::END}) {
    MonsterArena arena;
    arena.Hero();
    BaseMonster &runner = arena.Spawn(soldier, {0, 0, 9}), &striker = arena.Spawn(soldier, {1.5f, 0, 0});
    REQUIRE(arena.Within(2, [&] { return runner.Position().z < 8 && striker.IsAttacking(); }));
    arena.battle->battleState = state;
    arena.Frame(2);
    // The runner stops at once, but the striker may finish the blow it has begun. It has to be
    // idle only 1.5 s later.
    CHECK((FigureOf(runner).CurrentClip() == "Idle" && FigureOf(striker).CurrentClip() != "Idle"));
    arena.Pass(1.5f);
    CHECK(FigureOf(striker).CurrentClip() == "Idle");
  }
}

TEST_CASE("a minion that waits for its boss only watches the squad, and a dead one takes no orders") {
  TestSquad squad;
  squad.Enter({1});
  BaseMonster& minion = PlaceMonster(squad, soldier, {8, 0, 0});
  minion.ChangeState(minion.pendingCommandState.Get());
  // The minion turns as it enters the state, before any frame has run. After it is moved it has to
  // turn again while staying exactly in place.
  CHECK(IsNear(minion.node->Forward(), -right));
  minion.node->SetPosition({0, 0, -8});
  squad.Pass(0.3f);
  CHECK((IsNear(minion.node->Forward(), forward) && minion.Position() == Vec3(0, 0, -8)));
  minion.ChangeToDead(DeathType::Normal);
  // The order is ignored: a dead monster stays in its dead state instead of waiting for commands.
  minion.ChangeState(minion.pendingCommandState.Get());
  CHECK(minion.IsDead());
}
