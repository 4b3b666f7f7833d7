/*
 * Checks how a unit's damage, speed, evasion and loaded stats come about. The cases build a unit
 * in an Arena, change its stats controller directly and read the result through getters. What goes
 * into arena.stats is set before the unit is made.
 */
#include "engine/assets/text_asset.h"
#include "game/data/heroes/hero_collection_db.h"
#include "tests/combat/arena.h"

using namespace Varnholt;

TEST_CASE("the damage of a hit comes from rate, normal-attack bonus, critical hit and buff") {
  struct Case {
    float rate, ironFist, crit, critStack, buff;
    bool isSkill;
    float damage;
  };
  // With 100 basic damage the bonus adds to the rate: 100 * (3 + 0.5) is 350, not 450. Skills go
  // without it, one below 1 takes nothing away, and a critical hit doubles, or more with its
  // stack: 100 * 2.3 is 230.
  for (Case c : {Case{1, 1.5f, 0, 0, 0.2f, false, 180},
                 {1, 1.5f, 0, 0, 0.2f, true, 120},
                 {3, 1.5f, 0, 0, 0, false, 350},
                 {1, 0.5f, 0, 0, 0, false, 100},
                 {1, 1.5f, 1, 0, 0.2f, false, 360},
                 {1, 1, 1, 0.3f, 0, true, 230}}) {
    Arena arena;
    auto& stats = *arena.Hero().Get<HeroStasController>();
    stats.SetIronFistRate(c.ironFist);
    stats.IncreaseCritRate(c.crit);
    stats.IncreaseCritDmg(c.critStack, 0.6f);
    stats.buffAtkDmgRate = c.buff;
    bool isCrit;
    CHECK(stats.GetFinalDamage(c.rate, c.isSkill, isCrit) == doctest::Approx(c.damage));
    CHECK(isCrit == (c.crit == 1));
  }
}

TEST_CASE("buffs stop at their caps, and those by base don't feed on each other") {
  Arena arena;
  auto& stats = *arena.Hero().Get<HeroStasController>();
  // Each damage buff adds half of the base of 100: 100 + 4 * 50 is 300, where compounding would
  // give 506.
  for (int i = 0; i < 4; ++i)
    stats.IncreaseMoveSpd(0.3f), stats.IncreaseCritDmg(0.2f, 0.6f), stats.BuffAtkDmgByBaseDmg(0.5f);
  CHECK(stats.GetMovementSpeed() == 6);
  CHECK(stats.generalConfig.dmg == 300);
  stats.IncreaseCritDmg(0.2f, 0.5f);  // a lower cap takes nothing away
  CHECK(stats.GetCriticalMultiplier() == doctest::Approx(2.6f));
  CHECK(stats.HasReachMaxCritDmgStack());
}

TEST_CASE("evasion from several sources multiplies; a neutral card makes the next roll sure, even at its cap") {
  Arena arena;
  TestUnit& hero = arena.Hero();
  auto& stats = *hero.Get<HeroStasController>();
  for (int i = 0; i < 3; ++i) {
    stats.IncreaseEvasion(0.4f, true, 0.5f);
    // Reading the rate uses up the sure roll, so the read after the loop shows the capped 0.5.
    CHECK(stats.GetEvasionRate() == 1);
  }
  CHECK(stats.GetEvasionRate() == 0.5f);
  stats.IncreaseEvasion(0.5f, false, 0);
  stats.IncreaseEvasion(0.5f);
  hero.SetBuffEvasion(0.25f), hero.SetBuffEvasion(0.25f);
  // 1/16 is a half taken four times: the card, two increases, and two buffs that first add up to
  // 0.5.
  CHECK(hero.GetEvasionRate() == 1 - 1 / 16.0f);
}

TEST_CASE("a monster's stats come from the block it is given, else from its row, else from its template") {
  Arena arena;
  NewNode("Tables")->Add<HeroCollectionDB>()->Apply({{4, {{.hp = 10}, {.hp = 20}}}}, {}, {}, {}, {});
  auto& boss = arena.Assemble<TestUnit, BossStasController>(UnitType::MONSTER, Vec3(0));
  auto& stats = *boss.Get<BossStasController>();
  stats.generalConfig.hp = 7, stats.bossRaidConfig.hp = 99, stats.customScaleRate = 2;
  boss.node->SetActive(true);
  const auto loaded = [&](int level, const CharacterStasConfig* given) {
    boss.LoadCharacterStats(level, GameLimitBreak::LB0, given);
    return boss.characterHeath->maxHp;
  };
  CHECK(loaded(2, &arena.stats) == 1000);
  CHECK(boss.node->LocalScale().x == 2);
  CHECK(loaded(2, nullptr) == 20);
  // The row has two levels, so level 3 falls back to the template's 7.
  CHECK(loaded(3, nullptr) == 7);
  stats.isForceCustomConfig = true;
  CHECK(loaded(2, &arena.stats) == 99);
}

TEST_CASE("an override restates four stats and may give three more; a bad one changes nothing") {
  Arena arena;
  arena.stats.evasionIgnore = 0.5f;
  TestUnit& monster = arena.Monster();
  CharacterStasController& stats = *monster.characterStasController;
  ExpectError("keeps its stats");
  // Three of these hold a good hp before the fault; storing it on the way would leave 5.
  for (const char* bad : {"[1]", "{\"hp\": 5", R"({"hp": 5, "dmg": "much"})", R"({"hp": 5, "scale": {}})"}) {
    stats.OverrideStats(*TextAsset::From(bad));
    CHECK(stats.generalConfig.hp == 1000);
  }
  CHECK(CountErrors("keeps its stats") == 4);
  stats.OverrideStats(*TextAsset::From(R"({"dmg": 50, "spd": null, "blockRateIgnore": 0.25, "scale": 3})"));
  // A missing hp and a null spd become 0, while a missing evasionIgnore keeps its 0.5.
  CHECK(stats.generalConfig.hp == 0);
  CHECK(stats.GetMovementSpeed() == 0);
  CHECK(stats.GetBasicDamage() == 50);
  CHECK(monster.GetBlockIgnore() == 0.25f);
  CHECK(monster.GetEvasionIgnore() == 0.5f);
  CHECK(monster.node->LocalScale().x == 3);
}
