/*
 * Follows a blow from CheckTakeDamage to its results: evasion, block, reduction, shield and armour
 * decide what reaches the health, and hits felt, deaths, kill counts and the run's statistics
 * follow from that. The tests build an Arena, whose units start with 1000 health, and set the
 * protection they need. The last one covers the way back, by healing.
 */
#include "game/combat/character/hero_health_component.h"
#include "game/home/first_battle/ftue_unlock_hero.h"
#include "game/pve/pve_data_manager.h"
#include "tests/combat/arena.h"

using namespace Varnholt;

TEST_CASE("a monster with a quarter of reduction loses 75 a blow, falls at the 14th, and is counted once") {
  Arena arena;
  const BattleStatsData& run = NewNode("Run")->Add<PVEDataManager>()->GetBattleStatsData();
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  monster.characterHeath->Buff(0.25f, ConstValue::INFITITY_TIME);
  arena.Pass(1);
  for (int i = 0; i < 13; ++i) hero.characterAttackLogic->CastNormalAttack();
  CHECK(monster.Hp() == 25);
  hero.characterAttackLogic->CastNormalAttack();
  monster.CheckTakeDamage(100, true, false, &hero);  // a second blow in the same frame
  CHECK(monster.deathsTold == std::vector{DeathType::Normal});
  CHECK(monster.hitsFelt == 14);
  CHECK(arena.battle->KillCount() == 1);
  CHECK(arena.battle->killCountWave == 1);
  CHECK(*run.HeroKillCount.Find(1) == 1);
  // The last blow counts in full, 75 against the 25 health left, so the sum is 1050, more than the
  // monster had.
  CHECK(*run.HeroDmgDealt.Find(1) == 14 * 75);

  hero.CheckTakeDamage(30.9f, false, false, &monster);
  CHECK(*run.HeroDmgTaken.Find(1) == 30);

  monster.Revival(0.5f);
  monster.CheckTakeDamage(5000, true, true, nullptr);
  CHECK(arena.battle->KillCount() == 2);
  monster.Revival(0.5f);
  // This blow is critical and also knocks back; the knock-back decides the type of death.
  monster.CheckTakeDamage(5000, true, true, &hero, true, true);
  CHECK(monster.deathsTold == std::vector{DeathType::Normal, DeathType::Critical, DeathType::KnockBack});
}

TEST_CASE("a blow has its effects also on somebody whose death destroys him") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  monster.AddDestroyListener(&monster, &TestUnit::Vanish);
  monster.CheckTakeDamage(5000, false, false, &hero);
  CHECK(hero.struck == &monster);
}

TEST_CASE("what is evaded, what is blocked, and what gets through") {
  struct Case {
    const char* name;
    // These are handed out in place of random numbers. A skill uses none for evasion, so its
    // single 0 goes to the block. A 0 would evade or block, so a row that hurts in spite of it has
    // not rolled.
    std::vector<double> rolls;  // evasion first
    // isTaken is what CheckTakeDamage returns: a blocked blow returns true and yet costs no
    // health, an evaded one returns false.
    bool isSkill, isOverTime, hasAttacker, isTaken, hurts;
  };
  // Half of either chance is ignored: 0.25 to evade, 0.2 to block.
  for (const Case& c : {Case{"evaded", {0.24}, false, false, true, false, false},
                        {"blocked", {0.26, 0.19}, false, false, true, true, false},
                        {"neither", {0.26, 0.21}, false, false, true, true, true},
                        {"a skill is only blocked", {0}, true, false, true, true, false},
                        {"over time is never blocked", {0}, true, true, true, true, true},
                        {"from nobody", {0, 0}, false, false, false, true, true}}) {
    CAPTURE(c.name);
    Arena arena;
    arena.stats.evasion = arena.stats.evasionIgnore = arena.stats.blockRateIgnore = 0.5f;
    arena.stats.blockRate = 0.4f;
    TestUnit &hero = arena.Hero(), &monster = arena.Monster();
    ScriptRandom(RandomKind::Engine, c.rolls);
    CHECK(monster.CheckTakeDamage(10, c.isSkill, false, c.hasAttacker ? &hero : nullptr, true, false, {c.isOverTime}) ==
          c.isTaken);
    CHECK(monster.Hp() == (c.hurts ? 990 : 1000));
  }
}

TEST_CASE("protections hold for their time") {
  Arena arena;
  TestUnit& hero = arena.Hero();
  HealthComponent& health = *hero.characterHeath;
  // With no attacker, neither evasion nor block gets in between. Each subcase ends in a state
  // where nothing protects the hero, which the full loss of 4 at the end of the test confirms.
  const auto loss = [&] {
    const float before = health.hp;
    hero.CheckTakeDamage(4, true, false, nullptr);
    return before - health.hp;
  };
  SUBCASE("a new reduction replaces the old one and its end") {
    health.Buff(0.25f, 1), health.Buff(0.5f, 3);
    arena.Pass(2.9f);
    // The first reduction's end at 1 s has not cut the second short, and the two don't add up:
    // half of 4 is 2.
    CHECK(loss() == 2);
    arena.Pass(0.2f);
  }
  SUBCASE("an endless shield ends with an earlier one, and takes the reduction along") {
    // The first shield's end at 1 s still comes after the endless one is set, and clears the
    // endless reduction as well.
    health.Buff(0.5f, ConstValue::INFITITY_TIME), health.BuffShield(1), health.BuffShield(ConstValue::INFITITY_TIME);
    CHECK(loss() == 0);
    arena.Pass(1.1f);
  }
  SUBCASE("immortal") {
    hero.isImmortal = true;
    CHECK(loss() == 0);
    hero.isImmortal = false;
  }
  SUBCASE("kept from falling") {
    health.isImortalManualSetting = true;
    hero.CheckTakeDamage(5000, true, false, nullptr);
    CHECK(!hero.IsDead());
    health.hp = 10;
    CHECK(loss() == 0);
    // At 10 health nothing more is lost, but just above it a hit of 4 counts in full and leads to
    // 6.5.
    health.hp = 10.5f;
  }
  CHECK(loss() == 4);
}

TEST_CASE("in the first battle a deadly hit ends the tutorial instead") {
  Arena arena;
  const Ref<FtueUnlockHero> script = NewNode("Script")->Add<FtueUnlockHero>();
  TestUnit& hero = arena.Hero();
  hero.characterHeath->SetTut();
  hero.CheckTakeDamage(5000, true, false, nullptr);
  CHECK(hero.Hp() == 100);
  CHECK(script->hasShowed);
  hero.characterHeath->SetPassTut();
  hero.CheckTakeDamage(5000, true, false, nullptr);
  CHECK(hero.IsDead());
}

TEST_CASE("a hero's shield takes raw damage first, and holds half of the health at most") {
  Arena arena;
  TestUnit& hero = arena.Hero<HeroHealthComponent>();
  auto& health = *hero.node->GetInChildren<HeroHealthComponent>();
  int breaks = 0;
  health.onRunOut.Add([&] { ++breaks; });
  arena.Frame();
  for (int i = 0; i < 3; ++i) health.GetShield(0.3f);
  health.Buff(0.5f, ConstValue::INFITITY_TIME);
  // Three shields of 300 are held to 500, and the reduction doesn't touch what they take: 450
  // leaves 50. Of the next 80 the shield takes 50, and half of the remaining 30 reaches the
  // health: 985.
  hero.CheckTakeDamage(450, true, false, nullptr);
  CHECK(health.CurrentShield() == 50);
  CHECK(hero.hitsFelt == 0);
  hero.CheckTakeDamage(80, true, false, nullptr);
  CHECK(hero.Hp() == 985);
  CHECK(hero.hitsFelt == 1);
  CHECK(breaks == 1);
}

namespace {
// A hero's health with one more layer. FrontLayer picks the armour while it is up, and after that
// whatever the base class has. The using line makes SetLayer callable from the test.
class ArmouredHealth : public HeroHealthComponent {
public:
  HitLayer armour;
  using HeroHealthComponent::SetLayer;
  HitLayer& FrontLayer() override { return armour.IsUp() ? armour : HeroHealthComponent::FrontLayer(); }
  FIELDS(ArmouredHealth)
};
}  // namespace

TEST_CASE("a kit's own layer takes hits before the shield, and passes on what it can't hold") {
  Arena arena;
  TestUnit& hero = arena.Hero<ArmouredHealth>();
  auto& health = *hero.node->GetInChildren<ArmouredHealth>();
  health.GetShield(0.05f);
  health.SetLayer(health.armour, 500);
  // Setting the layer again replaces the 500. Of the 30 that follow, the armour takes 20 and the
  // shield 10 of its 50.
  health.SetLayer(health.armour, 20);
  hero.CheckTakeDamage(30, true, false, nullptr);
  CHECK((!health.armour.IsUp() && health.CurrentShield() == 40 && hero.Hp() == 1000));
  health.SetLayer(health.armour, 20);
  hero.CheckTakeDamage(100, true, false, nullptr);
  CHECK(hero.Hp() == 960);
}

TEST_CASE("healing stops at the maximum, and is told from one whole point on") {
  Arena arena;
  HealthComponent& health = *arena.Hero().characterHeath;
  int told = 0;
  health.onHealing.Add([&] { ++told; });
  health.hp = 500;
  health.Healing(0.5f);
  CHECK(health.hp == 500.5f);
  CHECK(told == 0);
  // This would lead to 1400.5 and stops at 1000. The recovery after it finds nothing to fill and
  // tells nobody.
  health.HealingByPercentage(0.9f);
  health.RecoverHP(0.1f);
  CHECK(health.hp == 1000);
  CHECK(told == 1);
}
