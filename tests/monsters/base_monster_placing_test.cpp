/*
 * Checks where monsters stand and how they get there: up in a castle, through a leap copied from a
 * boss, and by a dash across a barrier. Each of these takes the monster out of its usual movement
 * for a while, so the cases interrupt it with pushes, ice, death or a second leap and then look at
 * its place, its colliders and whether it can think again. One case also checks under which name
 * the damage of its blows is booked.
 */
#include "game/combat/movement/jump_controller.h"
#include "game/monsters/in_castle_component.h"
#include "game/monsters/melee_monster.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "game/monsters/skills/monster_charge_skill.h"
#include "game/monsters/states/monster_states.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

constexpr Vec3 battlements{0, 3, 0};

TEST_CASE("a monster in a castle stays there and shoots farther, until it comes down") {
  MonsterArena arena;
  GetAsset<Node>(shaman).Get<InCastleComponent>()->bonusRangeWhenStandOnCastle = 3;
  BaseMonster& monster = arena.Spawn(shaman, {0, 0, 5});
  // The castle bonus counts from the spawn on, before the monster is put on the battlements.
  CHECK(monster.GetAttackRange() == 2 + 3);
  monster.SetInCastle(battlements, 6);
  TestUnit& hero = arena.Hero({0, 0, 12});
  SUBCASE("alone") {}
  SUBCASE("sent after one whom it can't reach") {
    monster.ForceAddTarget(&hero);
    monster.ChangeState(monster.followTargetState.Get());
  }
  SUBCASE("after ice and a push") {
    monster.freezeComponent->Freeze(0.2f);
    monster.knockbackComponent->ApplyKnockBack(forward, 2, 0.5f);
  }
  // The wait is meant to run out: for 4 seconds the monster may neither leave its place nor show
  // another clip, with the hero 12 m off and out of reach.
  CHECK(
      !arena.Within(4, [&] { return monster.Position() != battlements || FigureOf(monster).CurrentClip() != "Idle"; }));
  CHECK((!monster.col->IsEnabled() && !monster.characterMovementController->IsControllerEnabled()));
  hero.node->SetPosition({0, 0, 7});
  CHECK(arena.Within(3, [&] { return monster.IsAttacking(); }));

  hero.Dead();
  monster.DetactCastle();
  CHECK((monster.GetAttackRange() == 2 && monster.col->IsEnabled()));
  // Being more than 0.3 m from the foot of the wall shows that it walks again and didn't merely
  // drop.
  CHECK(arena.Within(6, [&] { return monster.Position().y < 0.1f && glm::length(Flat(monster.Position())) > 0.3f; }));
}

TEST_CASE("a monster that fell in a castle stays dead, and is out of it in its next life") {
  MonsterArena arena;
  GetAsset<Node>(soldier).Add<InCastleComponent>();
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 5});
  monster.SetInCastle(battlements, 1);
  monster.ChangeToDead(DeathType::Normal);
  // Neither leaving the castle nor entering it again may bring the dead monster back.
  monster.DetactCastle();
  monster.SetInCastle(battlements, 1);
  CHECK(monster.IsDead());

  arena.NextLife(monster, {0, 0, 9});
  CHECK((!monster.IsInCastle() && monster.GetBonusATKRange() == 3));
  TestUnit& hero = arena.Hero();
  CHECK(arena.Within(4, [&] { return hero.Hp() < 1000; }));
  CHECK(monster.Position().z < 5);
}

TEST_CASE("blows are reported for the castle, the throne, or the monster itself") {
  MonsterArena arena;
  GetAsset<Node>(soldier).Add<InCastleComponent>();
  TestUnit& hero = arena.Hero();
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 1.5f});
  const auto strikes = [&] { monster.characterAttackLogic->CauseNormalAttack(*hero.node, 1); };
  // Four blows of 10 follow: two go to the monster's own name, the third to the castle, and the
  // fourth to the throne, which takes precedence although the monster is still in the castle.
  strikes(), strikes();
  monster.SetInCastle(battlements, 1), strikes();
  monster.isInitByThrone = true, strikes();
  CHECK(arena.battle->listUnitDmg.Get(monster.node->name) == 20);
  CHECK(arena.battle->listTowerDmg.Get("castle") == 10);
  CHECK(arena.battle->listUnitDmg.Get("KingThrone") == 10);
}

TEST_CASE("a minion leaps as its boss does, and strikes where it lands") {
  MonsterArena arena;
  auto& minion = static_cast<MeleeMonster&>(arena.Spawn(soldier, {0, 0, 8}));
  minion.Jump(Vec3(0), true);
  CHECK(minion.CanThink());  // it can't leap yet

  auto& ofBoss = AddWith<JumpController>(*NewNode("Boss"), R"({"maxJumpHeight": 4, "fallingMultiplier": 1})");
  minion.SetDataJump(ofBoss, nullptr);
  int blows = 0;
  minion.Jump({5, 0, 8}, true, [&] { ++blows; });
  // Set in mid-air, so that the landing has to clear it.
  minion.isImmortal = true;
  // This is about the top of the leap. Approx scales its epsilon by one plus the value, so a
  // height within about 0.02 * 5 = 0.1 of 4 passes.
  arena.Pass(0.52f);
  CHECK(minion.Position().y == Approx(4).epsilon(0.02));
  CHECK(!minion.CanThink());

  SUBCASE("and is itself again") {
    // The push lasts 0.1 s and ends in the air, where its end must not switch the movement
    // controller back on.
    minion.knockbackComponent->ApplyKnockBackManual(forward, 1, 0.1f);
    arena.Pass(0.3f);
    CHECK(!minion.characterMovementController->IsControllerEnabled());
    REQUIRE(arena.Within(1, [&] { return minion.CanThink(); }));
    CHECK((blows == 1 && !minion.isImmortal));
  }
  SUBCASE("but not amid a second leap that follows at once") {
    // The second leap starts while the first still waits out its 0.2 s on the ground, so the end
    // of the first must not free the minion amid the second.
    minion.Get<JumpController>()->timeDelayAfterJumpAtk = 0.2f;
    REQUIRE(arena.Within(1, [&] { return blows == 1; }));
    minion.Jump({5, 0, 8}, true);
    REQUIRE(arena.Within(2, [&] { return minion.CanThink(); }));
    CHECK(!minion.IsPlaced());
  }
  SUBCASE("unless it dies in the air") {
    minion.ChangeToDead(DeathType::Normal);
    const std::string death = FigureOf(minion).CurrentClip();
    arena.Pass(0.7f);
    CHECK((blows == 0 && FigureOf(minion).CurrentClip() == death));
  }
  // Holds for each subcase: even a minion that dies in the air comes down at its goal.
  CHECK(glm::distance(minion.Position(), {5, 0, 8}) < 0.1f);
}

TEST_CASE("a dash past a barrier ends there only if the squad is there, too") {
  for (float heroAt : {6.0f, -3.0f}) {
    CAPTURE(heroAt);
    MonsterArena arena;
    Node& barrier = *NewNode("Barrier");
    AddWith<BoxCollider>(barrier, "{}").SetSize({41, 1, 0.8f});
    barrier.SetPosition({0, 0, 2.5f});
    barrier.Add<NavObstacle>();
    arena.Frame(20);
    TestUnit& hero = arena.Hero({0, 0, 4});
    BaseMonster& monster = arena.Spawn("monsters/footman", {0, 0, 7.5f});
    auto& charge = *monster.node->GetInChildren<MonsterChargeSkill>(true);
    REQUIRE(arena.Within(4, [&] { return charge.isActing; }));
    // The hero steps aside after the charge has begun, at z = 6 on the monster's side of the
    // barrier or at z = -3 beyond it.
    hero.node->SetPosition({6, 0, heroAt});
    // The barrier reaches from z = 2.1 to 2.9, so below 1.5 the monster is past it.
    REQUIRE(arena.Within(4, [&] { return monster.Position().z < 1.5f; }));
    REQUIRE(arena.Within(2, [&] { return !charge.isDashing; }));
    CHECK((monster.Position().z > 2.5f) == (heroAt > 2.5f));
  }
}
