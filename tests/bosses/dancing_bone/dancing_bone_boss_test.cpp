/*
 * Tests the prima ballerina's marked blows, her protection during the runs, her escort and the
 * great dance. The cases start a skill in a BossArena and follow it through the skill's own
 * fields, such as isBlockingDamage and listSpawn, or through the battle's list of monsters.
 * Several then kill her in the middle, to see that her escort falls and that her next life starts
 * unprotected.
 */
#include "game/bosses/dancing_bone/dancing_bone_boss.h"

#include "game/battle/battle_controller.h"
#include "game/bosses/dancing_bone/dancing_bone_summon.h"
#include "game/bosses/dancing_bone/dancing_dancing_dancing.h"
#include "game/monsters/skills/summon_helper.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;

constexpr const char* prima = "monsters/dancing_bone_boss";

TEST_CASE("the prima ballerina hits who stays on her signs, and misses who steps aside") {
  for (const char* id : {"PowerStrike", "Runs"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      BossArena arena(prima, 2.5f);
      // A single run, so that whoever stays can be hit only once. At rate 1 that is exactly 100,
      // and a second hit from the same skill would fail the test.
      arena.Use(id, R"({"rateDmg": 1, "numRun": 1})");
      arena.Pass(0.2f);  // to see it
      if (stepsAside) arena.Steer({1, 0});
      arena.Finish();
      CHECK(arena.Wounds() == doctest::Approx(stepsAside ? 0 : 100));
      CHECK(arena.boss->characterMovementController->IsControllerEnabled());
    }
}

TEST_CASE("no hit gets through to her from the first run to the last; in her next life she can be hurt") {
  BossArena arena(prima, 4);
  const auto& runs = dynamic_cast<DancingDancingDancing&>(arena.Use("Runs", R"({"numRun": 2})"));
  const HealthComponent& health = *arena.boss->characterHeath;
  // Deals a hit of 1 and tells whether any health was lost, so each call wounds her a little when
  // she isn't protected.
  auto isHurt = [&] {
    const float before = health.hp;
    arena.boss->TakeDamage(1, true, false, nullptr);
    return health.hp < before;
  };
  CHECK(isHurt());
  REQUIRE(arena.Within(3, [&] { return runs.isBlockingDamage; }));
  // Eight hits, 0.2 seconds apart, cover 1.4 seconds of the two runs, so a gap in the protection
  // between them would show.
  for (int i = 0; i < 8; ++i, arena.Pass(0.2f)) CHECK(!isHurt());
  arena.Finish();
  CHECK(isHurt());

  arena.Use("Runs");
  REQUIRE(arena.Within(3, [&] { return runs.isBlockingDamage; }));
  // Goes to her health directly, past TakeDamage, which is blocked at this moment. She dies with
  // the protection still on, and her next life must not inherit it.
  arena.boss->characterHeath->GetHit(1e6f, false, false, nullptr, false);  // burns
  REQUIRE(arena.Within(6, [&] { return !arena.boss->node->IsActive(); }));
  arena.Bring(prima, {0, 0, 4});
  CHECK(isHurt());
}

TEST_CASE("her escort is filled up to eight unless seven still stand, and falls with her") {
  BossArena arena(prima);
  auto& summon = dynamic_cast<DancingBoneSummon&>(arena.Use("Summon"));
  arena.Finish();
  REQUIRE(arena.Within(3, [&] { return summon.listSpawn.size() == 8; }));
  // Takes the cooldown out of the question, so that only the number still standing decides: with
  // seven she isn't ready, with six she is.
  summon.InstantReady();
  for (int standing = 7; standing >= 6; --standing) {
    summon.listSpawn.front()->ChangeToDead(DeathType::Normal);
    CHECK(summon.IsSkillReady() == (standing == 6));
  }
  summon.UseSkill();
  REQUIRE(arena.Within(4, [&] { return summon.listSpawn.size() == 8; }));
  arena.boss->ChangeToDead(DeathType::Normal);
  CHECK(arena.battle->listMonsters.empty());
}

TEST_CASE("who answers her call only after her death falls, too") {
  BossArena arena(prima);
  auto& summon = dynamic_cast<DancingBoneSummon&>(*arena.boss->GetSkillComponent("Summon"));
  // Starts a summoning without waiting for it. The list is still empty when she dies, so her death
  // can't find this minion there; whoever arrives later has to fall by itself.
  summon.SummonAsync(summon.summonMonsterIds.front());
  REQUIRE(summon.listSpawn.empty());
  arena.boss->ChangeToDead(DeathType::Normal);
  arena.Pass(1);
  CHECK(arena.battle->listMonsters.empty());
}

TEST_CASE("three waves of large dancers leap around the squad, and nothing hurts them in the air") {
  // With nobody to call, the dance must still come to its end instead of waiting for dancers who
  // don't exist.
  for (int each : {0, 3}) {
    CAPTURE(each);
    BossArena arena(prima, 7);
    arena.Use("Dance", each ? R"({"numSummon": 3})" : R"({"numSummon": 0})");
    bool wasImmortal = false;
    REQUIRE(arena.Within(25, [&] {
      // The dancers are immortal only while they are in the air, so this has to be watched during
      // the dance and can't be read afterwards.
      for (const Ref<BaseMonster>& monster : arena.battle->listMonsters)
        wasImmortal |= monster != arena.boss && monster->isImmortal;
      return !arena.boss->IsBusy();
    }));
    // The boss and three waves: 1 + 3 * 3 = 10 with three dancers each, and only the boss with
    // none.
    CHECK(int(arena.battle->listMonsters.size()) == 1 + 3 * each);
    CHECK(wasImmortal == (each > 0));
    arena.Pass(2);
    for (const Ref<BaseMonster>& monster : arena.battle->listMonsters) CHECK(!monster->isImmortal);
  }
}
