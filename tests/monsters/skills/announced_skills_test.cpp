/*
 * Exercises the skills of one boss by calling them directly and timing how long it stays busy. The
 * boss is under manual control, so nothing starts by itself and every shot, mark or minion belongs
 * to the skill in use. The cases interrupt skills by death, stun or switching off, and use them a
 * second time, to show that nothing of one use leaks into the next.
 */
#include "engine/scenes/lookup.h"
#include "game/combat/movement/jump_controller.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/combat/projectiles/bezier_attack_box.h"
#include "game/monsters/skills/base_summon_skill.h"
#include "game/monsters/skills/monster_charge_skill.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/skills/vfx_indicators.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

/// The boss has an empty chain, and does only what it is told.
struct SkillArena : MonsterArena {
  BaseMonster& boss = Spawn("monsters/trial_boss", Vec3(0));

  SkillArena() { boss.isManualControl = true, Frame(); }
  BaseSimpleMonsterSkill& Use(const char* id) {
    BaseSimpleMonsterSkill& skill = *boss.GetSkillComponent(id);
    skill.UseSkill();
    return skill;
  }
  double TimeUntilFree() {
    return TimeUntil(*this, [this] { return !boss.IsBusy(); });
  }
  // The condition never holds, so this waits the full time.
  void Pass(float seconds) {
    Within(seconds, [] { return false; });
  }
};

}  // namespace

TEST_CASE("an aimed shot is announced, and leaves after both waits") {
  SkillArena arena;
  arena.Use("Shot");
  // The reference reads as empty once the mark has been destroyed, which the later checks rely on.
  Ref<AOEIndicator> mark = FindAll<AOEIndicator>().at(0);
  CHECK(mark->node->GetInChildren<MeshRenderer>()->WorldBounds().Size().z == doctest::Approx(8));
  SUBCASE("left alone") {
    CHECK(TimeUntil(arena, [] { return !FindAll<ArrowAttackBox>().empty(); }) == About(1.62));
    CHECK(arena.TimeUntilFree() < 0.1);
    CHECK(arena.boss.characterMovementController->IsControllerEnabled());
  }
  SUBCASE("killed meanwhile") {
    arena.boss.ChangeToDead(DeathType::Normal);
    CHECK(!mark);
    CHECK(!arena.Within(2, [] { return !FindAll<ArrowAttackBox>().empty(); }));
  }
  SUBCASE("switched off meanwhile") {
    // The boss's chain is empty, and switching off acts on the skills in the chain, so the shot
    // has to join it first.
    arena.boss.monsterSkillManager->AddSkill(arena.boss.GetSkillComponent("Shot"));
    arena.boss.monsterSkillManager->ToggleAllSkill(false);
    // Breaking off has to undo everything the start did: the mark, the busy state and the
    // controller that was held.
    CHECK((!mark && !arena.boss.IsBusy() && arena.boss.characterMovementController->IsControllerEnabled()));
  }
}

TEST_CASE("a stun cuts an ordinary attack short, but holds no later skill up, and ends none") {
  SkillArena arena;
  arena.boss.monsterNormalAttackSkill->UseSkill();
  arena.boss.Stun(0.1f);
  arena.Pass(0.3f);
  // The first stun has run out by now, so any delay from here on would be left over from the
  // attack that was cut short.
  arena.Use("Shot");
  arena.Pass(1);
  arena.boss.Stun(0.1f);
  arena.Pass(0.2f);
  CHECK((arena.boss.IsAttacking() && arena.boss.GetSkillComponent("Shot")->IsInUse()));
  // 1.2 seconds of the shot have passed, and 0.45 more make about 1.65, as long as an undisturbed
  // one takes.
  CHECK(arena.TimeUntilFree() == About(0.45));
}

TEST_CASE("volleys are counted anew in each use and each life") {
  SkillArena arena;
  arena.Use("Volleys");
  // The boss is killed after the first volley, so a counter that survived would make the next use
  // too short.
  REQUIRE(arena.Within(1, [] { return FindAll<BezierAttackBox>().size() == 1; }));
  arena.NextLife(arena.boss, Vec3(0));
  // Removes what the first life has fired, so that the final count is that of the second use
  // alone.
  for (auto* shot : FindAll<BezierAttackBox>()) Destroy(shot->node);
  arena.Use("Volleys");
  arena.TimeUntilFree();
  CHECK(FindAll<BezierAttackBox>().size() == 3);
}

TEST_CASE("a charge ends at its first hit, or on the ground when its time is up") {
  SkillArena arena;
  TestUnit& hero = arena.Hero({0, 0, -6});
  arena.boss.ForceAddTarget(&hero);
  SUBCASE("too near") {
    // Ready at 6 m, but not at 3 m, where there is no room for a run.
    CHECK(arena.boss.GetSkillComponent("Charge")->IsSkillReady());
    hero.node->SetPosition({0, 0, -3});
    CHECK(!arena.boss.GetSkillComponent("Charge")->IsSkillReady());
  }
  SUBCASE("hit") {
    arena.Use("Charge");
    // Less than the 1.63 seconds of a charge that meets nobody.
    CHECK(arena.TimeUntilFree() < 1.2);
    CHECK(hero.Hp() == 940);
  }
  SUBCASE("past the shore") {
    arena.boss.node->SetPosition({0, 0, -15});
    hero.node->SetPosition({0, 0, -19});
    arena.Use("Charge");
    // The charge is already aimed, so the hero steps out of its way and just the time limit can
    // end it.
    hero.node->SetPosition({10, 0, 0});
    CHECK(arena.TimeUntilFree() == About(1.63));
    // It would have run on past the hero's place, but it is held at the edge of the ground.
    CHECK(arena.boss.Position().z == doctest::Approx(-19.5).epsilon(0.03));
  }
}

TEST_CASE("a leap beyond the shore ends on the ground") {
  SkillArena arena;
  arena.boss.node->Add<JumpController>();
  arena.boss.Jump({0, 0, 30}, false);
  arena.Pass(1.5);
  CHECK(arena.boss.Position().z == doctest::Approx(19.5).epsilon(0.03));
}

TEST_CASE("a summon tops its minions up to eight, and ends also without any") {
  SkillArena arena;
  auto& summon = dynamic_cast<BaseSummonSkill&>(*arena.boss.GetSkillComponent("Summon"));
  const auto minionsAfter = [&](const char* params) {
    summon.Configure(ParseJson(params));
    summon.UseSkill();
    arena.TimeUntilFree();
    arena.Pass(0.5);
    // The boss is in the list as well, so one is taken off.
    return arena.battle->listMonsters.size() - 1;
  };
  CHECK(minionsAfter("{}") == 0);
  ExpectError("No minion has the id 999");
  CHECK(minionsAfter(R"({"unitsSpawnId": "999"})") == 0);
  CHECK(minionsAfter(R"({"unitsSpawnId": "49"})") == 8);
  // Five of the eight are left. The next use therefore adds three, although it summons another
  // kind.
  for (int i = 0; i < 3; ++i) summon.listSpawn[0]->ChangeToDead(DeathType::Normal);
  CHECK(minionsAfter(R"({"unitsSpawnId": "5"})") == 8);
  summon.KillAllSummonedMonsters();
  // Once the battle is ending, a summon brings nobody but must still finish, or the boss would
  // stay busy.
  arena.battle->isNewEndGame = true;
  CHECK(minionsAfter(R"({"unitsSpawnId": "5"})") == 0);
}

TEST_CASE("a warning of particles stretches their lives alike in each use, and hides itself") {
  SkillArena arena;
  Node& warning = *NewNode("Warning");
  warning.SetActive(false);
  for (int i = 0; i < 2; ++i) Copy(GetAsset<Node>("monsters/effects/conjure"), &warning);
  warning.Add<VFX_Lich_Slash_Indicator>()->timeIndicator = 1.5f;
  for (int use = 0; use < 2; ++use) {
    warning.SetActive(true);
    // 0.45 seconds stretched by 1.65 make 0.74. In the second use it must be the same again, and
    // not the stretched time stretched once more.
    CHECK(warning.Child(1)->Get<Particles>()->Lifetime().most == doctest::Approx(0.45 * 1.65));
    CHECK(TimeUntil(arena, [&] { return !warning.IsActive(); }) == About(2.5));
  }
}
