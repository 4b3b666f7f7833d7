/*
 * Tests the lich boss's spells, skulls, phases and rebirth. Spells are started by hand and judged
 * by the wounds after a set time, while phases are changed directly through the state machine,
 * which can itself start a skill and alter his stats. The same boss object serves life after life,
 * so the last case mixes phases, skills and moments of death to find anything that isn't set back.
 */
#include "game/bosses/lich/lich_boss_controller.h"

#include "game/bosses/lich/lich_attack_box.h"
#include "game/combat/attacks/poison_puddle.h"
#include "game/monsters/phases/monster_phase_state_machine.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/skills/vfx_indicators.h"
#include "game/monsters/states/monster_states.h"
#include "tests/bosses/boss_arena.h"
#include "tests/drivers/few_or_many.h"

using namespace Varnholt;

namespace {

constexpr const char* lichKey = "monsters/lich_boss";

struct LichArena : BossArena {
  explicit LichArena(float distance = 5) : BossArena(lichKey, distance) {}
  LichBossController& Lich() { return static_cast<LichBossController&>(*boss); }
  /// Once they have left.
  std::vector<LichAttackBox*> Skulls() {
    // Stops the case if no skull appears in time, so callers never get an empty list.
    REQUIRE(Within(4, [] { return Find<LichAttackBox>(); }));
    return FindAll<LichAttackBox>();
  }
};

}  // namespace

TEST_CASE("the lich boss's spells hit who stays on their signs, and miss who walks off") {
  for (const char* id : {"PoisonRing", "Wave", "Beams"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      LichArena arena(3);
      arena.Use(id, R"({"rateDmg": 2})");
      CHECK(Find<BaseVFXIndicator>());
      // Wave is left mostly sideways, the other two mostly along the second axis.
      if (stepsAside) arena.Steer(std::string(id) == "Wave" ? Vec2(1, 0.6f) : Vec2(0.5f, 1));
      arena.Pass(1.9f);
      // The line is drawn at 200, not at zero: smaller wounds still count as a miss.
      CHECK((arena.Wounds() >= 200) == !stepsAside);
    }
}

TEST_CASE("a fan's skulls come back one by one; after a blink there is only one") {
  LichArena arena(8);
  arena.Use("NormalAttack", R"({"numTarget": 4})");
  const std::vector<LichAttackBox*> fan = arena.Skulls();
  REQUIRE(fan.size() == 4);
  // Angles are measured from the first skull, so the list must run from one edge of the fan to the
  // other: 0, 30, 60 and 90 degrees.
  for (size_t i = 0; i < 4; ++i)  // a quarter of the circle between the outermost
    CHECK(DegreesBetween(fan[i]->node->Forward(), fan[0]->node->Forward()) == doctest::Approx(30 * double(i)));
  // A skull may be destroyed during the wait. The Ref then tests false, and the condition below
  // doesn't touch its node.
  const Ref<LichAttackBox> first = fan[0];
  // The negated position points from the skull to the origin, so a small angle means that it has
  // turned back there.
  CHECK(arena.Within(4, [&] { return first && DegreesBetween(first->node->Forward(), -first->node->Position()) < 8; }));
  arena.Pass(8);
  // The fan must be gone before the blink, or its skulls would be counted with the new one.
  CHECK(!Find<LichAttackBox>());

  arena.Use("Blink");
  CHECK(arena.Skulls().size() == 1);
}

TEST_CASE("burning skulls set heroes on fire") {
  LichArena arena(3);
  // Both flags are set by hand; the cast must use up doubleSize, so that only one throw is
  // affected.
  arena.Lich().doubleSize = arena.Lich().isBurnAttack = true;
  arena.Use("NormalAttack", R"({"isBurn": true})");
  CHECK(!arena.Lich().doubleSize);
  REQUIRE(arena.Within(3, [&] { return arena.Wounds() >= 100; }));
  arena.Pass(4);
  CHECK(arena.Wounds() >= 300);
}

TEST_CASE("the lich boss calls minions at once, blinks at his first change, and hurries in his rage") {
  LichArena arena(10);
  arena.Lich().isManualControl = false;
  arena.Lich().ForceFollowHeroes();
  CHECK(arena.Within(3, [&] { return arena.boss->skillInUse && arena.boss->skillInUse->skillId == "Summon"; }));
  CHECK(arena.Within(5, [&] { return arena.battle->listMonsters.size() > 1; }));
  auto& phases = *arena.boss->Get<MonsterPhaseStateMachine>();
  // A reference, so the checks below read the live values, while speed and shot are copies from
  // before the first change of phase.
  const CharacterStasConfig& stats = arena.boss->characterStasController->generalConfig;
  const float speed = stats.spd, shot = stats.attackProjectileSpeed;
  phases.ChangeToPhase(1);
  // No frame runs in between: the change of phase itself must start Blink and double the
  // projectile speed.
  CHECK((arena.boss->skillInUse->skillId == "Blink" && stats.attackProjectileSpeed == 2 * shot));
  phases.ChangeToPhase(2);
  CHECK(stats.spd == doctest::Approx(1.5 * speed));
}

TEST_CASE("struck from phase to phase before he could think, the lich boss walks and reels like any other") {
  LichArena arena;
  auto& phases = *arena.boss->Get<MonsterPhaseStateMachine>();
  phases.ChangeToPhase(1);
  // The first phase starts a skill of its own, which has to end before the next change.
  arena.Finish();
  CHECK(arena.boss->ReelsWhenStunned());
  phases.ChangeToPhase(2);
  // A rage that multiplied a base speed still at zero would leave him rooted to the spot.
  CHECK(arena.boss->characterStasController->generalConfig.spd > 0);
}

TEST_CASE("whenever the lich boss is killed, nothing of him stays, and his next life is like the first") {
  LichArena arena;
  RandomSource moments;
  arena.Member(0).isImmortal = true;
  // Skill and phase follow the counter by 7 and by 3. Life 10 is Festival in phase 1, life 9 Blink
  // in phase 0; ten lives reach each skill, and 21 in a row would reach each pair.
  for (int life = FewOrMany(10, 100); life > 0; --life) {
    const char* skills[] = {"NormalAttack", "Summon", "Blink", "Festival", "PoisonRing", "Wave", "Beams"};
    const std::string id = skills[life % 7];
    const float moment = moments.Float(0.1f, 2.5f);
    CAPTURE(id);
    CAPTURE(moment);
    arena.boss->Get<MonsterPhaseStateMachine>()->ChangeToPhase(life % 3);
    arena.Use(id.c_str());
    arena.Pass(moment);
    arena.boss->ChangeToDead(DeathType::Normal);
    CHECK(!Find<BaseVFXIndicator>());
    REQUIRE(arena.Within(5, [&] { return !arena.boss->node->IsActive(); }));
    // Kept only to compare addresses: the next life must be the same object, and so needs
    // everything set back.
    const BaseMonster* last = arena.boss.Get();
    arena.Bring(lichKey, {0, 0, 5});
    CHECK((arena.boss == last && !arena.boss->IsBusy() && arena.Lich().originMoveSpeed == 0));
    for (const auto& skill : arena.boss->allSkills) CHECK(skill->IsActive());
    CHECK(arena.boss->characterMovementController->IsControllerEnabled());
  }
  arena.boss->isManualControl = arena.Member(0).isImmortal = false;
  arena.boss->ForceFollowHeroes();
  CHECK(arena.Within(15, [&] { return arena.Wounds() > 0; }));
}
