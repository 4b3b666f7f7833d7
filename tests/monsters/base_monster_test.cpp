/*
 * Covers what monsters have in common: finding, chasing and striking a target, wandering without
 * one, being hit, frozen, stunned or killed, and what a death leaves behind. Most cases put one
 * hero and one monster into a MonsterArena, where heroes begin with 1000 health and a plain blow
 * takes 10, so the health tells how many blows have landed. Times are measured from the moment of
 * the call by TimeUntil, which makes the order of the waits part of each check. Clips are compared
 * by name, since they show which state won when two compete.
 */
#include "game/battle/loot/resource_orb_controller.h"
#include "game/combat/attacks/attack_data.h"
#include "game/combat/character/health_ui.h"
#include "game/monsters/melee_monster.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/monsters/states/monster_states.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE("a monster runs up, winds up, strikes, and follows who walks away") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 9});
  REQUIRE(arena.Within(1.5f, [&] { return monster.IsInFollowTargetState(); }));
  arena.Frame(2);
  CHECK(FigureOf(monster).CurrentClip() == "Run");
  REQUIRE(arena.Within(3, [&] { return monster.IsAttacking(); }));
  // The monster stops a little inside its range. The epsilon allows about 0.015 * 2.86 = 0.04 m to
  // either side.
  CHECK(monster.Position().z == Approx(1.86).epsilon(0.015));
  CHECK(TimeUntil(arena, [&] { return hero.Hp() == 990; }) == About(0.46));
  CHECK(TimeUntil(arena, [&] { return hero.Hp() == 980; }) == About(0.9 + 1 + 0.02));

  // The buff shortens the pause between blows but not the blow itself: 0.9 + 1 + 0.02 = 1.92 s
  // becomes 0.9 + 0.5 + 0.02 = 1.42 s.
  monster.BuffNormalAttackSpeed(0.5f);
  CHECK(TimeUntil(arena, [&] { return hero.Hp() == 970; }) == About(0.9 + 0.5 + 0.02));

  // At 2.05 m the hero is hardly farther away than before, and the monster must keep attacking
  // instead of starting a chase for a few centimetres.
  hero.node->SetPosition({0, 0, monster.Position().z - 2.05f});
  arena.Pass(2.5f);
  CHECK(monster.IsInAttackState());
  hero.node->SetPosition({0, 0, -5});
  REQUIRE(arena.Within(2.5f, [&] { return monster.IsInFollowTargetState(); }));

  SUBCASE("and gives up on who gets away") { hero.node->SetPosition({0, 0, -19}); }
  SUBCASE("until he falls") { hero.Dead(); }
  arena.Pass(0.5f);
  // Walking is the clip of wandering and running that of a chase, so this shows that the target
  // was given up.
  CHECK(FigureOf(monster).CurrentClip() == "Walk");
}

TEST_CASE("without a target a monster wanders near its place") {
  MonsterArena arena;
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 12});
  arena.Pass(0.45f);
  CHECK(monster.CurrentState() == monster.idleState.Get());
  float farthest = 0;
  // Measures before every frame, so the largest distance over the whole walk counts and not just
  // the one at its end.
  for (int i = 0; i < 1500; ++i, arena.Frame())
    farthest = std::max(farthest, glm::distance(monster.Position(), {0, 0, 12}));
  // It has to move noticeably, yet stay within 3 m of where it was spawned.
  CHECK((farthest > 1 && farthest <= 3));
  CHECK(FigureOf(monster).CurrentClip() == "Walk");

  arena.Hero({0, 0, 7});
  CHECK(arena.Within(
      0.1f, [&] { return !monster.IsAttacking() && monster.CurrentState() != monster.moveRandomState.Get(); }));
}

TEST_CASE("a monster thinks only while it is free and the battle goes on") {
  using Hold = std::function<void(MonsterArena&, BaseMonster&)>;
  // Stun, root and ice run out by themselves; the last two holds stay until the test lifts them.
  const std::pair<const char*, Hold> holds[] = {
      {"stunned", [](auto&, auto& monster) { monster.Stun(1); }},
      {"rooted", [](auto&, auto& monster) { monster.Sprout(0.6f); }},
      {"frozen", [](auto&, auto& monster) { monster.freezeComponent->Freeze(1); }},
      {"led by a boss", [](auto&, auto& monster) { monster.isControlByBoss = true; }},
      {"battle over", [](auto& arena, auto&) { arena.battle->battleState = BattleState::END; }},
  };
  for (auto& [name, hold] : holds) {
    CAPTURE(name);
    MonsterArena arena;
    arena.Hero();
    BaseMonster& monster = arena.Spawn(soldier, {0, 0, 9});
    REQUIRE(arena.Within(2, [&] { return monster.Position().z < 8; }));
    hold(arena, monster);
    Vec3 place = monster.Position();
    // Just short of the 1 s of stun and ice. The root, given 0.6 s, must keep the monster in place
    // for as long.
    arena.Pass(0.95f);
    CHECK(monster.Position() == place);
    // Lifting both is harmless for the holds that ended by themselves, and the monster must then
    // soon move again.
    monster.isControlByBoss = false;
    arena.battle->battleState = BattleState::PLAYING;
    CHECK(arena.Within(0.3f, [&] { return monster.Position() != place; }));
    CHECK(FigureOf(monster).CurrentClip() == "Run");
  }
}

TEST_CASE("a shaman shoots from afar with pooled shots, and strikes who stands close") {
  MonsterArena arena;
  // Has to be set before the spawn for the shaman to come with this range.
  arena.monsterStats.range = 4;
  TestUnit& hero = arena.Hero();
  BaseMonster& monster = arena.Spawn(shaman, {0, 0, 6});
  // Counts parked shots as well, while Find below sees those in flight. One instance after three
  // hits therefore means that the same shot was used again.
  static const auto shots = [] { return FindAll<PrefabInstance>(true).size(); };
  SUBCASE("from afar") {
    REQUIRE(arena.Within(10, [&] { return hero.Hp() == 970; }));
    CHECK(monster.Position().z == Approx(6));
    CHECK(shots() == 1);

    REQUIRE(arena.Within(3, [&] { return Find<PrefabInstance>() != nullptr; }));
    // The hero steps aside while the shot is under way, so it must end without harm and leave his
    // health at 970.
    hero.node->SetPosition({1.5f, 0, 0});
    REQUIRE(arena.Within(1.6f, [&] { return !Find<PrefabInstance>(); }));
    CHECK(hero.Hp() == 970);
  }
  SUBCASE("close") {
    // Now 0.9 m from the shaman, who must strike by hand: one blow of 10 and no shot ever made.
    hero.node->SetPosition({0, 0, 5.1f});
    REQUIRE(arena.Within(3, [&] { return hero.Hp() == 990; }));
    CHECK(shots() == 0);
  }
}

TEST_CASE("a hit shows, turns the monster, and pushes it back") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero({-12, 0, 0});
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  arena.Frame();
  CHECK(!monster.characterHeath->healthUI->IsActive());
  // The plain hit alone should move the monster. Each of the other subcases blocks the push in its
  // own way, and the rest of the reaction must stay the same.
  bool pushes = true, isPushed = false;
  SUBCASE("plainly") { isPushed = true; }
  SUBCASE("not by a hit that doesn't push") { pushes = false; }
  SUBCASE("not a large one") { monster.objectDimensionInfo.isLargeObject = true; }
  SUBCASE("not during a skill") { monster.knockbackComponent->isBlockKnockback = true; }

  monster.Get<IGetHittable>()->GetHit(100, true, true, &hero, pushes);
  CHECK(monster.characterHeath->hp == 400);
  CHECK(monster.characterHeath->healthUI->IsActive());
  CHECK(glm::distance(monster.node->Forward(), -right) < 1e-4f);
  // Looks once during the stop and once after it, at 0.08 s and 0.18 s after the hit.
  arena.Pass(0.08f);
  CHECK((monster.IsStoppedByHit() && FigureOf(monster).hit == 1 && FigureOf(monster).CurrentClip() == "Hit"));
  arena.Pass(0.1f);
  CHECK((!monster.IsStoppedByHit() && FigureOf(monster).hit == 0 && FigureOf(monster).CurrentClip() == "Idle"));
  // The hero stands at negative x, so the push goes towards positive x.
  CHECK(monster.Position().x == Approx(isPushed ? 0.45 : 0).epsilon(0.04));
}

TEST_CASE("a hit hides neither a blow under way nor a stun") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 1.5f});
  REQUIRE(arena.Within(2, [&] { return monster.IsAttacking(); }));
  SUBCASE("a blow") {}
  SUBCASE("a stun") { monster.Stun(2); }
  // Read after the stun, so it is the clip of whichever subcase runs, and the hit must not replace
  // it.
  const std::string clip = FigureOf(monster).CurrentClip();
  monster.CheckTakeDamage(1, true, false, &hero);
  arena.Pass(0.3f);
  CHECK(FigureOf(monster).CurrentClip() == clip);
}

TEST_CASE("a blow or a shot doesn't come from one who was frozen or stunned while it wound up") {
  // The shaman shoots at 1.8 m but strikes by hand at 0.9 m, so both of his attacks are
  // interrupted.
  for (auto [key, distance] : {std::pair{soldier, 1.5f}, {shaman, 1.8f}, {shaman, 0.9f}})
    for (bool isIce : {true, false}) {
      CAPTURE(distance);
      CAPTURE(isIce);
      MonsterArena arena;
      TestUnit& hero = arena.Hero();
      BaseMonster& monster = arena.Spawn(key, {0, 0, distance});
      REQUIRE(arena.Within(2, [&] { return monster.IsAttacking(); }));
      isIce ? monster.freezeComponent->Freeze(2) : monster.Stun(2);
      const std::string clip = FigureOf(monster).CurrentClip();
      // Ends 0.1 s before the hold does, long after the blow would have landed.
      arena.Pass(1.9f);
      CHECK(hero.Hp() == 1000);
      CHECK(FigureOf(monster).CurrentClip() == clip);
      CHECK(arena.Within(2, [&] { return hero.Hp() == 990; }));
    }
}

TEST_CASE("ice holds for the time of the first freeze, also against pushes") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 5});
  MonsterFreezeComponent& ice = *monster.freezeComponent;
  arena.Frame();
  monster.isImmortal = true;
  // An immortal monster takes no ice, so the later freeze is the first one that counts.
  ice.Freeze(3);
  CHECK(!ice.IsFrozen());
  monster.isImmortal = false;

  ice.Freeze(3);
  Vec3 place = monster.Position();
  // Turned away from the hero, because a hit would otherwise turn the monster towards him.
  monster.node->SetForward(right);
  for (int i = 0; i < 2; ++i, arena.Pass(0.5f)) monster.CheckTakeDamage(1, true, false, &hero);
  // A second freeze must not prolong the first. One second has gone by in the loop, so 3 - 1 = 2 s
  // are left, not 5.
  ice.Freeze(5);
  CHECK(monster.Position() == place);
  CHECK(DegreesBetween(monster.node->Forward(), right) < 1);
  CHECK((FigureOf(monster).IsPaused() && monster.node->FindChild("Ice")->IsActive()));
  SUBCASE("thaws") {
    CHECK(TimeUntil(arena, [&] { return !ice.IsFrozen(); }) == About(2));
  }
  SUBCASE("dies") {
    monster.CheckTakeDamage(500, true, false, &hero);
    CHECK(FigureOf(monster).CurrentClip() == "Die");
    // The dead take no ice either, or the death clip would stop.
    ice.Freeze(1);
  }
  CHECK((!FigureOf(monster).IsPaused() && !monster.node->FindChild("Ice")->IsActive()));
}

TEST_CASE("each kind of death has its clip and its time, and is told once") {
  // Seconds is the time from the fatal hit until the body is back in the pool, and slide is how
  // far it is thrown on the way.
  struct Case {
    bool isCrit, knocksBack;
    const char* clip;
    float seconds, slide;
  };
  for (auto [isCrit, knocksBack, clip, seconds, slide] : {Case{false, false, "Die", 0.9f + 0.4f + 0.5f, 0},
                                                          {true, false, "Burst", 0.2f, 0},
                                                          {true, true, "Tumble", 0.9f + 0.4f + 0.5f, 1.7f}}) {
    CAPTURE(clip);
    MonsterArena arena;
    TestUnit& hero = arena.Hero();
    int removals = 0;
    BaseMonster& monster = arena.Spawn(soldier, {0, 0, 1.5f}, [&](BaseMonster&) { ++removals; });
    REQUIRE(arena.Within(2, [&] { return monster.IsAttacking(); }));
    // The second hit and the two calls after it reach a monster that is already dead, and must
    // neither change its clip nor report the death again.
    for (int i = 0; i < 2; ++i) monster.CheckTakeDamage(500, true, isCrit, &hero, true, knocksBack);
    monster.CallEndGame();
    monster.ForceFollowCharacter();
    CHECK(FigureOf(monster).CurrentClip() == clip);
    CHECK(TimeUntil(arena, [&] { return arena.Parked(soldier) == 1; }) == About(seconds));
    // Thrown by 1.7 m, the body ends at 1.5 + 1.7 = 3.2; the other deaths leave it at 1.5.
    CHECK(monster.Position().z == Approx(1.5f + slide).epsilon(0.02));
    CHECK(bool(FindNode("shatter(Clone)")) == (isCrit && !knocksBack));
    // It died while winding up, and that blow must not land any more.
    CHECK(hero.Hp() == 1000);
    CHECK(removals == 1);
    CHECK(arena.battle->KillCount() == 1);
  }
}

TEST_CASE("a monster drops its experience, except in towers and farms") {
  for (auto [mode, dropped] : {std::pair{BattleMode::Campaign, 2},
                               {BattleMode::Pvp, 2},
                               {BattleMode::Tower, 0},
                               {BattleMode::FarmResources, 0}}) {
    MonsterArena arena;
    arena.battle->battleMode = mode;
    Copy(GetAsset<Node>("battle/battle_services"));
    BaseMonster& monster = arena.Spawn(soldier, {0, 0, 5});
    // Dying twice must drop the experience once, 2 and not 4.
    for (int i = 0; i < 2; ++i) monster.Dead();
    float experience = 0;
    // Adds up the values, so the result doesn't depend on how many orbs share them.
    for (ResourceOrbController* orb : FindAll<ResourceOrbController>()) experience += orb->val;
    CHECK(experience == dropped);
  }
}

TEST_CASE("a monster that is sent after the squad goes for the nearest who lives, however far") {
  TestSquad squad;
  squad.Enter({1, 2, 3});
  auto* monster = Copy(GetAsset<Node>(soldier))->Get<BaseMonster>();
  // The nearest to the monster, but dead, so it must be passed over.
  squad.Member(0).node->SetPosition({0, 0, 3});
  squad.Member(0).Dead();
  squad.Member(1).node->SetPosition({0, 0, -3});
  monster->InitOnSpawn({0, 0, 19}, LookRotation(forward));
  monster->Init(false, 1, nullptr, nullptr, &BattleController::ListHeroesAll(), true, nullptr);
  CHECK(monster->IsInFollowTargetState());
  CHECK(monster->TargetAttack() == &squad.Member(2));

  squad.Member(2).Dead();
  squad.Frame(3);
  // The last one alive is 22 m away from the spawn point and is still chosen.
  CHECK(monster->TargetAttack() == &squad.Member(1));
}

TEST_CASE("effects last by a monster's rank") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero({0, 0, -15});
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  monster.monsterType = MonsterType::Elite;
  Ref<AttackData> attack = NewAsset<AttackData>();
  attack->effect = SkillEffect::Freeze;
  attack->duration = 2;
  attack->ApplyEffect(*monster.node, hero, nullptr, nullptr);
  // For an elite the 2 s of ice shrink to 1 s.
  CHECK(TimeUntil(arena, [&] { return !monster.freezeComponent->IsFrozen(); }) == About(1));
}
