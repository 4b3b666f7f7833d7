/*
 * Checks the shaman boss's arrows, marked spells and illusions, and that nothing of a killed life
 * reaches the next. Skill data is passed as JSON, so each case sets counts, charge time and damage
 * for itself. The illusions are monsters in their own right: they carry their own health and
 * skills, but they end with their time or with their maker.
 */
#include "game/bosses/shaman/shaman_boss.h"

#include "game/bosses/shaman/shaman_boss_sand_illusion.h"
#include "game/combat/projectiles/bezier_attack_box.h"
#include "game/combat/projectiles/spread_arrow_attack_box.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;
using doctest::Approx;

constexpr const char* key = "monsters/shaman_boss";
constexpr float unnoticed = 9;  // metres from where the heroes stay

// Builds the list anew on each call and leaves out the dead, so an index may mean another illusion
// once one has fallen.
static std::vector<BaseMonster*> Illusions() {
  std::vector<BaseMonster*> living;
  for (auto* mark : FindAll<ShamanBossIllussion>(false))
    if (auto* illusion = mark->Get<BaseMonster>(); !illusion->IsDead()) living.push_back(illusion);
  return living;
}

TEST_CASE("the shaman boss shoots as many arrows as his phase says, in a fan around his target") {
  for (int count : {0, 1, 5}) {
    CAPTURE(count);
    BossArena arena(key, unnoticed);
    // He faces the origin first, since the arrows' angles are measured from his forward.
    arena.boss->LookAt(Vec3(0), true);
    arena.Use("NormalAttack", ("{\"numTarget\": " + std::to_string(count) + "}").c_str());
    REQUIRE(arena.Within(1, [] { return Find<SpreadArrowAttackBox>(); }));
    float widest = 0;
    for (auto* arrow : FindAll<SpreadArrowAttackBox>(false))
      widest = std::max(widest, DegreesBetween(arrow->node->Forward(), arena.boss->node->Forward()));
    // A count of 0 still shoots one arrow.
    CHECK(int(FindAll<SpreadArrowAttackBox>(false).size()) == std::max(count, 1));
    // The outermost of five arrows lie 48 degrees to the side, which is 24 between neighbours if
    // they are evenly spread. The scale leaves some tolerance around 0 for the single arrow.
    CHECK(widest == Approx(count == 5 ? 48 : 0).scale(1));
  }
}

TEST_CASE("hand and tornadoes hit who stays on their mark, and miss who leaves it") {
  for (const char* id : {"HandOfDesert", "SandTornado"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      BossArena arena(key, unnoticed);
      arena.Use(id, R"({"rateDmg": 2, "numAttack": 1, "chargeTime": 1.2})");
      CHECK(Find<AOEIndicator>());
      if (stepsAside) arena.Steer({1, 0});
      arena.Pass(0.9f);
      // He stands still again after 0.9 seconds, so it is the place he has reached that must be
      // clear of the mark.
      arena.Steer(Vec2(0));
      arena.Finish();
      arena.Pass(1);
      // An exact 200 for a rateDmg of 2, so each spell lands once and not several times.
      CHECK(arena.Wounds() == (stepsAside ? 0 : 200));
      CHECK((!Find<AOEIndicator>() && !Find<BezierAttackBox>()));
    }
}

TEST_CASE("three illusions surround the squad with him, strike in turn, and fall apart in time") {
  BossArena arena(key, unnoticed);
  arena.Use("SandIllusion", R"({"numIllusion": 4, "illusionDuration": 3, "illusionHP": 150, "chargeTime": 1})");
  // Of the four places asked for, the shaman takes one himself, so three illusions appear. He also
  // moves in, from 9 to about 5 from the origin.
  REQUIRE(arena.Within(3, [] { return Illusions().size() == 3; }));
  CHECK(glm::length(arena.boss->Position()) == Approx(5).epsilon(0.05));
  arena.Pass(0.3f);
  CHECK((Illusions()[0]->characterHeath->maxHp == 150 &&
         Illusions()[0]->characterStasController->generalConfig.dmg == 100));
  SUBCASE("also when one has fallen before") {
    Illusions()[0]->ChangeToDead(DeathType::Normal);
    // The list has shrunk to two, so index 1 is the last of those still alive; its turn must come
    // although one before it has fallen.
    CHECK(arena.Within(5, [] { return Illusions()[1]->GetSkillComponent("HandOfDesert")->IsInUse(); }));
    arena.Pass(1);
    CHECK(Illusions().size() == 2);
    CHECK(arena.Within(5, [] { return Illusions().empty(); }));
  }
  SUBCASE("or at once when he falls") {
    arena.boss->ChangeToDead(DeathType::Normal);
    CHECK(Illusions().empty());
  }
}

TEST_CASE("whenever a shaman boss is killed, nothing of it stays, and its next life uses its skills like the first") {
  for (auto [boss, ids] : {std::pair(key, std::vector{"HandOfDesert", "SandTornado", "SandIllusion"}),
                           {"monsters/shaman_mega", {"AimedShot", "Summon"}}}) {
    // One arena serves all lives of a boss: 3 skills by 3 moments make nine for the first, and 2
    // by 3 make six for the second.
    BossArena arena(boss, unnoticed);
    for (const char* id : ids)
      for (float moment : {0.3f, 1.6f, 2.6f}) {
        CAPTURE(std::string(id));
        CAPTURE(moment);
        arena.Use(id, R"({"chargeTime": 1, "numAttack": 2})");
        arena.Pass(moment);
        BaseMonster& last = *arena.boss;
        last.ChangeToDead(DeathType::Normal);
        CHECK((!Find<AOEIndicator>() && Illusions().empty()));
        REQUIRE(arena.Within(5, [&] { return !last.node->IsActive(); }));
        // The hero's health is filled up for each life, so that he lasts through all of them.
        arena.Member(0).characterHeath->ResetHp(1000);
        arena.Bring(boss, {0, 0, unnoticed});
        REQUIRE(arena.boss == &last);
        arena.Pass(0.1f);
      }
    // After all those deaths the first skill must still run to its end and wound the hero.
    arena.Use(ids.front(), R"({"rateDmg": 1, "chargeTime": 1})");
    arena.Finish();
    CHECK(arena.Wounds() > 0);
  }
}
