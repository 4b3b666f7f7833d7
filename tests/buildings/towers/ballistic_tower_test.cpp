/*
 * Runs the mortar, the shaman and the flower through the same course: the tower marks a spot, lobs
 * a shell and the shell bursts there. The tests cut into that course at different points, by
 * moving the hero, removing the tower or ending the stage, and check who is hurt and which marks
 * and shells are left. `Siege` supplies the numbers and the hero. The last test deals with the
 * ground that the flower leaves behind.
 */
#include "game/buildings/towers/ballistic_tower.h"

#include "game/buildings/towers/ballistic_shell.h"
#include "game/buildings/towers/turret_flower_tower.h"
#include "game/monsters/skills/vfx_indicators.h"
#include "tests/buildings/building_site.h"

using namespace Varnholt;

// Kinds that share one behaviour; a failing check names the kind through the captured slug.
static const std::string towers[] = {"heavy_mortar", "sand_shaman", "turret_flower"};

/// With a hero who stands 8 m before the tower.
struct Siege : BuildingSite {
  Siege() {
    config.health = 1000000;
    config.attackRange = 6, config.damageRadius = 1;
    config.towerProjectileSpeed = 16, config.towerRotateSpeed = 120, config.delayAttackTimeout = 0.6f;
    Enter({1});
    // Enough for him to live through each bombardment, so that his death doesn't end a test early.
    Hero().Stats().hp = 100000;
  }
  TestHero& Hero() { return Member(0); }
  // The three kinds book their damage under this one key.
  float Lost() { return battle->listTowerDmg.Get(BallisticTower::heavyMotal); }
  BallisticTower& Tower(const std::string& slug) { return Place<BallisticTower>(slug, {0, 0, 8}); }
};

TEST_CASE("what a tower lobs hits whoever stays on its mark, and nobody else") {
  for (const std::string& slug : towers)
    for (bool walksOff : {false, true}) {
      CAPTURE(slug);
      CAPTURE(walksOff);
      Siege siege;
      BallisticTower& tower = siege.Tower(slug);
      tower.canBeTargeted = false;
      REQUIRE(siege.Within(3, [&] { return tower.IsShooting(); }));
      const auto* mark = Find<MortalAOEIndicator>();
      REQUIRE(mark);
      CHECK(IsNear(mark->node->Position(), siege.Hero().Position()));
      // He walks from the moment the mark is set until the shell is in the air, which takes him
      // out of the damage radius of 1.
      if (walksOff) siege.Steer({1, 0});
      REQUIRE(siege.Within(1, [] { return Find<BallisticShell>() != nullptr; }));
      if (walksOff) siege.Release();
      Vec3 landing{0};
      REQUIRE(siege.Within(4, [&] {
        // The shell is gone once the shot is over, so its last seen place is kept while waiting.
        if (const auto* shell = Find<BallisticShell>()) landing = shell->node->Position();
        return !tower.IsShooting();
      }));
      CHECK(IsNear(landing, {0, 0, 0}, 0.6f));
      // Covers both cases at once: no damage if he walked off, some if he stayed.
      CHECK((siege.Lost() == 0) == walksOff);
      CHECK(!Find<MortalAOEIndicator>());
      CHECK(siege.Within(2, [&] { return tower.IsShooting(); }));
    }
}

TEST_CASE("a tower that falls takes its mark along, and its shell still bursts; the next life begins idle") {
  for (const std::string& slug : towers)
    for (bool isInFlight : {false, true}) {
      CAPTURE(slug);
      CAPTURE(isInFlight);
      Siege siege;
      BallisticTower* tower = nullptr;
      for (int life = 0; life < 2; ++life) {
        BallisticTower& next = siege.FromPool<BallisticTower>(slug, {0, 0, 8});
        CHECK((!tower || tower == &next));
        tower = &next;
        tower->canBeTargeted = false;
        CHECK(!tower->IsShooting());
        REQUIRE(siege.Within(3, [&] { return tower->IsShooting(); }));
        if (isInFlight) REQUIRE(siege.Within(1, [] { return Find<BallisticShell>() != nullptr; }));
        // The tally runs on through both lives, so only what is added after the fall counts.
        const float lost = siege.Lost();
        tower->Remove(true);
        // Before the shot the mark goes with the tower. With a shell in the air it stays until the
        // burst, to warn of it.
        CHECK((Find<MortalAOEIndicator>() != nullptr) == isInFlight);
        siege.Pass(4);
        CHECK((siege.Lost() > lost) == isInFlight);
        CHECK(!Find<MortalAOEIndicator>());
        CHECK(!Find<BallisticShell>());
      }
    }
}

TEST_CASE("what is in the air when the stage is won leaves nothing, and hurts nobody") {
  for (const std::string& slug : towers) {
    CAPTURE(slug);
    Siege siege;
    siege.Tower(slug).canBeTargeted = false;
    REQUIRE(siege.Within(4, [] { return Find<BallisticShell>() != nullptr; }));
    siege.battle->isNewEndGame = true;
    siege.Pass(3);
    CHECK(siege.Lost() == 0);
    // A factor of 1 means full speed, so no slowing ground was left either.
    CHECK(siege.Hero().characterStasController->GetSlowVal() == 1);
    CHECK(!Find<MortalAOEIndicator>());
  }
}

TEST_CASE("the flower's ground hurts every half second and slows, while somebody stands on it and the fight is on") {
  enum { Stays, WalksOff, Wins };
  for (int how : {Stays, WalksOff, Wins}) {
    CAPTURE(how);
    Siege siege;
    siege.Tower("turret_flower").canBeTargeted = false;
    REQUIRE(siege.Within(6, [] { return Find<TurretFlowerAreaAttackDmg>() != nullptr; }));
    siege.Pass(0.1f);
    TestHero& hero = siege.Hero();
    const float health = hero.characterHeath->hp;
    // The ground slows to 0.7 of full speed.
    CHECK(hero.characterStasController->GetSlowVal() == doctest::Approx(0.7f));
    if (how == WalksOff) siege.Steer({1, 0});
    siege.battle->isNewEndGame = how == Wins;
    siege.Pass(1);
    CHECK(hero.characterStasController->GetSlowVal() == doctest::Approx(how == Stays ? 0.7f : 1));
    siege.Pass(2);
    CHECK(!Find<TurretFlowerAreaAttackDmg>());
    CHECK(hero.characterStasController->GetSlowVal() == 1);
    // The loss divided by the damage of one hit gives the number of hits since `health` was read,
    // 0.1 seconds after the ground appeared.
    const float hits = (health - hero.characterHeath->hp) / siege.config.attackDamage;
    // Whoever stays takes five, half a second apart; after walking off or a win, no more than the
    // first two can have landed.
    CHECK((how == Stays ? hits == 5 : hits <= 2));
  }
}
