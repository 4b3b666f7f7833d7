/*
 * Checks the rhino's hits, its reeling, its repeated leap and its healing. Skills are started by
 * hand and run to their end, after which the cases look at wounds, at the animator's state or at
 * whether the skill is ready again. The order of waits matters: reeling begins after a skill has
 * finished, and healing only after a quiet spell that each blow starts anew.
 */
#include "game/bosses/rhino/rhino_boss.h"

#include "engine/animation/animator.h"
#include "game/bosses/rhino/rhino_boss_earth_quake_slow_ring_effect.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;

constexpr const char* rhino = "monsters/rhino_boss";

TEST_CASE("the largest rhino hits who stays on its signs, and misses who steps aside") {
  for (const char* id : {"NormalAttack", "ChargeAttack", "HoofStomp", "EarthQuake"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      BossArena arena(rhino, 4);
      arena.Use(id);
      arena.Pass(0.2f);  // to see it
      if (stepsAside) arena.Steer({1, 0});
      arena.Finish();
      CHECK((arena.Wounds() == 0) == stepsAside);
      // Long enough for the reeling to pass; after it the rhino must be able to move again.
      arena.Pass(3);
      CHECK(!arena.boss->IsStunned);
      CHECK(arena.boss->characterMovementController->IsControllerEnabled());
    }
}

TEST_CASE("it reels after each charge") {
  for (const char* id : {"NormalAttack", "ChargeAttack"}) {
    CAPTURE(std::string(id));
    BossArena arena(rhino, 8);
    arena.boss->isImmortal = true;  // a hit would bring the pose back
    arena.Use(id);
    arena.Finish();
    arena.Pass(0.5f);
    CHECK(arena.boss->node->GetInChildren<Animator>()->StateName() == "Stun");
  }
}

TEST_CASE("it leaps three times whatever its cooldown says, and the ground breaks in rings that end with it") {
  BossArena arena(rhino, 4);
  // With a cooldown of 20, being ready right after a leap can't come from time running out.
  BaseSimpleMonsterSkill& quake = arena.Use("EarthQuake", R"({"cooldown": 20})");
  // Use made the first leap and this loop adds two, which makes three. Only after the third does
  // the cooldown hold.
  for (int leap = 1; leap < 3; ++leap) {
    arena.Finish();
    REQUIRE(quake.IsSkillReady());
    quake.UseSkill();
  }
  arena.Finish();
  CHECK(!quake.IsSkillReady());
  CHECK(Find<RhinoBossEarthQuakeSlowRingEffect>());
  arena.boss->ChangeToDead(DeathType::Normal);
  // Read after the death, so the rings may not add a single wound from here on.
  const float wounds = arena.Wounds();
  arena.Pass(2.5f);
  CHECK(!Find<RhinoBossEarthQuakeSlowRingEffect>());
  CHECK(arena.Wounds() == wounds);
}

TEST_CASE("it heals once nobody has struck it for a while, until the next hit") {
  BossArena arena(rhino, 8);
  const HealthComponent& health = *arena.boss->characterHeath;
  int healings = 0;
  // Counts the healings themselves, since health alone wouldn't show how many there were.
  arena.boss->characterHeath->onHealing.Add(arena.boss.Get(), [&] { ++healings; });
  auto strike = [&](float share) { arena.boss->TakeDamage(health.maxHp * share, true, false, nullptr); };
  strike(0.1f);
  arena.Pass(3.8f);
  CHECK(healings == 0);
  // That makes 5.2 seconds since the blow. Two healings lift the health from 0.9 to 0.93, so
  // together they give three hundredths of the maximum.
  arena.Pass(1.4f);
  CHECK(healings == 2);
  CHECK(health.GetCurrentHpPercentage() == doctest::Approx(0.93));
  strike(0.1f);
  // The same 3.8 seconds as before without a healing: the second blow has started the wait again.
  arena.Pass(3.8f);
  CHECK(healings == 2);
  strike(1);
  CHECK(arena.boss->IsDead());
  // Longer than the 5.2 seconds that brought two healings, so a dead rhino that still healed would
  // be caught.
  arena.Pass(6);
  CHECK(healings == 2);
}
