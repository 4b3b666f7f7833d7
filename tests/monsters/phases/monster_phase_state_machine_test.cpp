/*
 * Drives a boss through the phases of a JSON document by taking its health in measured bites.
 * Loading the document sets health, level and damage and enters the first phase; a hit that
 * crosses a threshold then moves the boss on, swaps its skills and multiplies its damage. Further
 * cases cover what delays or forbids a change, the rage that comes with it, rebirth from the pool,
 * and documents that are refused.
 */
#include "game/monsters/phases/monster_phase_state_machine.h"

#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/states/boss_states.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

// Listed out of order on purpose: the phases are taken from the highest threshold down, so with
// 1000 hp they change at 700 and at 300. Damage goes from 10 to 20, 24 and 36.
constexpr const char* threePhases = R"({"hp": 1000, "dmg": 10, "spd": 2, "level": 12, "phases": [
  {"hpThreshold": 0.3, "buffAtk": 1.5, "skills": []},
  {"hpThreshold": 1, "buffAtk": 2, "skills": [{"skillType": "NormalAttack", "params": {"cooldown": 99}}]},
  {"hpThreshold": 0.7, "buffAtk": 1.2, "moveSpeed": 5, "skills": [{"skillType": "Summon", "params": {"cooldown": 99}}]}
]})";

struct PhaseArena : MonsterArena {
  BaseMonster& boss = SpawnBoss("monsters/trial_boss", Vec3(0), threePhases);
  MonsterPhaseStateMachine& phases = *boss.Get<MonsterPhaseStateMachine>();
  CharacterStasConfig& bossStats = boss.characterStasController->generalConfig;

  PhaseArena() { Frame(); }
  int PhaseAfterHit(float damage) {
    boss.TakeDamage(damage, true, false, nullptr);
    return phases.CurrentPhaseIndex();
  }
};

}  // namespace

TEST_CASE("a boss goes one phase further with each hit, and its factors multiply") {
  PhaseArena arena;
  CHECK((arena.boss.characterHeath->hp == 1000 && arena.boss.level == 12 && arena.bossStats.dmg == 20));
  // 701 hp are left, just above the threshold of 700.
  CHECK(arena.PhaseAfterHit(299) == 0);
  // 200 hp are left, below both thresholds, and still it moves just one phase.
  CHECK(arena.PhaseAfterHit(501) == 1);
  REQUIRE(arena.boss.monsterSkillManager->skills.size() == 1);
  CHECK(arena.boss.monsterSkillManager->skills[0]->skillId == "Summon");
  // Any further hit makes up for the phase that was held back.
  CHECK(arena.PhaseAfterHit(1) == 2);
  CHECK(arena.bossStats.dmg == doctest::Approx(36));
  // The last phase names no speed, so the 5 of the one before stays.
  CHECK(arena.bossStats.spd == 5);
  CHECK(arena.boss.CurrentState() == arena.boss.rageState.Get());
}

TEST_CASE("a phase waits for the end of a skill, and never comes to the dead or the blocked") {
  PhaseArena arena;
  SUBCASE("in a skill") {
    arena.boss.GetSkillComponent("Shot")->UseSkill();
    arena.boss.Stun(0.1f);
    // 700 hp are left, which is enough for the next phase, but the shot is still under way and the
    // stun doesn't end it.
    CHECK(arena.PhaseAfterHit(300) == 0);
    CHECK(TimeUntil(arena, [&] { return arena.phases.CurrentPhaseIndex() == 1; }) == About(1.63));
  }
  SUBCASE("dead") { CHECK(arena.PhaseAfterHit(1000) == 0); }
  SUBCASE("blocked") {
    arena.phases.isBlockChangeState = true;
    CHECK(arena.PhaseAfterHit(500) == 0);
  }
}

TEST_CASE("rage throws back and stuns whoever stands within six metres") {
  PhaseArena arena;
  TestUnit &near = arena.Hero({3, 0, 0}), &far = arena.Hero({-8, 0, 0});
  arena.phases.TestChangeToPhase2();
  CHECK(TimeUntil(arena, [&] { return near.Position().x > 3; }) == About(0.32));
  REQUIRE(arena.Within(0.6, [&] { return near.IsStunned; }));
  // Thrown six metres, from 3 to 9.
  CHECK(near.Position().x == doctest::Approx(9).epsilon(0.05));
  CHECK((far.Position().x == -8 && !far.IsStunned));
  CHECK(TimeUntil(arena, [&] { return !near.IsStunned; }) == About(1.5));
}

TEST_CASE("a boss from the pool begins with its template's document, and without rage") {
  PhaseArena arena;
  arena.phases.TestChangeToPhase2();
  // The next life comes through Spawn, which loads no document, so the template's own one has to
  // apply again.
  arena.NextLife(arena.boss, Vec3(0));
  arena.Frame();
  CHECK((arena.phases.CurrentPhaseIndex() == 0 && arena.bossStats.dmg == 20));
  CHECK(!arena.boss.node->FindChild("Rage")->IsActive());
  // Under the document of the first life, 400 of 1000 hp would have led to phase 1.
  CHECK(arena.PhaseAfterHit(400) == 0);
}

TEST_CASE("a broken document changes nothing") {
  // Each one fails at another depth: the syntax, a missing list, a negative hp, an empty phase,
  // and skills with absent or unreadable parameters.
  for (const char* broken :
       {"{", R"({"hp": 5})", R"({"hp": -5, "phases": []})", R"({"hp": 5, "phases": [{}]})",
        R"({"hp": 5, "phases": [{"skills": [{"skillType": "Shot"}]}]})",
        R"({"hp": 5, "phases": [{"skills": [{"skillType": "Shot", "params": {"cooldown": "soon"}}]}]})",
        R"({"hp": 5, "phases": [{"skills": [{"skillType": "Summon", "params": {"unitsSpawnId": "5,x"}}]}]})"}) {
    CAPTURE(broken);
    PhaseArena arena;
    ExpectError("keeps the document it had");
    arena.boss.LoadOverrideConfig(*TextAsset::From(broken));
    CHECK((arena.boss.characterHeath->hp == 1000 && arena.bossStats.dmg == 20));
    // Exactly 700 hp are left, and reaching a threshold counts as crossing it.
    CHECK(arena.PhaseAfterHit(300) == 1);
  }
}

TEST_CASE("the parameters of a skill: defaults, and lists") {
  using namespace SkillConfigExtensions;
  // A null counts as absent, so the caller's default of 1.5 holds, and an absent number of minions
  // gives 5.
  const Value params = ParseJson(R"({"rateDmg": null, "unitsSpawnId": " 3, 7 ,,12", "listSkill": "A, B,"})");
  CHECK((Float(params, "rateDmg", 1.5f) == 1.5f && NumSummon(params) == 5));
  CHECK(UnitsSpawnIdInt(params) == std::vector{3, 7, 12});
  // Numbers are trimmed, but names keep their blanks. Empty entries are dropped from both lists.
  CHECK(ListSkillCanCombo(params) == std::vector<std::string>{"A", " B"});
}
