/*
 * Moves one hero in and out of mines, desert traps and the path of boulders, and checks what he
 * loses and what remains of the trap. `TrapSite` holds him where a test puts him, so distances are
 * exact. The traps run on their own timers, and the tests look just before and just after each
 * moment that matters. Many objects are held as `Ref`, which turns empty when they are destroyed.
 */
#include "game/buildings/towers/boulder.h"
#include "game/buildings/towers/ziggurat.h"
#include "game/buildings/traps/desert_trap.h"
#include "game/buildings/traps/trap.h"
#include "game/monsters/desert/base_sandworm.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "tests/buildings/building_site.h"

using namespace Varnholt;

/// With one hero in the middle, who stays where he is put.
struct TrapSite : BuildingSite {
  TrapSite() {
    config.canBeDamaged = false;
    config.attackRange = 0.8f, config.damageRadius = 1.5f;
    Enter({1});
  }
  TestHero& Hero() { return Member(0); }
  float Lost() { return Hero().MaxHP() - Hero().GetCurrentHp(); }
  // The squad moves too, or he would walk back to it. His agent is off during the move, as it
  // keeps a position of its own and could pull the node back.
  void Put(Vec3 place) {
    squad->node->SetPosition(place);
    Hero().Agent()->SetEnabled(false);
    Hero().node->SetPosition(place);
    Hero().Agent()->SetEnabled(true);
  }
};

TEST_CASE("a mine bursts two seconds after the first step, and hurts whoever is near then unless the stage is won") {
  struct Case {
    // Relative to the mine; the hero is put there after he has set it off.
    Vec3 atBurst;
    float damage;
    bool isWon = false;
  };
  // He is hurt 1 m and 2.6 m away but not at 5 m, and not at 1 m either once the stage is won.
  for (const auto& [atBurst, damage, isWon] :
       {Case{{0, 0, 1}, 40}, {{0, 0, 2.6f}, 40}, {{0, 0, 5}, 0}, {{0, 0, 1}, 0, true}}) {
    CAPTURE(atBurst.z);
    CAPTURE(isWon);
    TrapSite site;
    const Ref<Trap> mine = &site.Place<Trap>("land_mine", {0, 0, 8});
    site.Pass(0.5f);
    // Hidden until somebody steps on it.
    CHECK_FALSE(mine->GetRenderer()->node->IsActive());
    site.Put({0, 0, 8});
    REQUIRE(site.Within(0.2f, [&] { return mine->IsCountingDown(); }));
    CHECK(mine->GetRenderer()->node->IsActive());
    site.Put(atBurst + Vec3(0, 0, 8));
    site.battle->isNewEndGame = isWon;
    // Together with the next wait this encloses the burst: nothing after 1.85 seconds, everything
    // after 2.05.
    site.Pass(1.85f);
    CHECK(site.Lost() == 0);
    site.Pass(0.2f);
    CHECK(site.Lost() == damage);
    CHECK(!mine);
    CHECK(site.Ruins() == 0);
  }
}

TEST_CASE("a mine that goes back to its pool while it beeps is armed anew in its next life") {
  TrapSite site;
  GetAsset<Node>("buildings/land_mine").Get<Trap>()->addressableKey = "buildings/land_mine";
  Trap& mine = site.FromPool<Trap>("land_mine", Vec3(0));
  REQUIRE(site.Within(0.2f, [&] { return mine.IsCountingDown(); }));
  // Halfway through the two seconds of the countdown.
  site.Pass(1);
  mine.DeSpawnEnemy();
  // Out of the way before the next life begins, so that nothing but a leftover countdown could set
  // it off.
  site.Put({0, 0, 8});
  CHECK(&site.FromPool<Trap>("land_mine", Vec3(0)) == &mine);
  // Longer than the second that was left of the old countdown.
  site.Pass(3);
  CHECK_FALSE(mine.IsCountingDown());
  CHECK(mine.node->IsActive());
  site.Put(Vec3(0));
  site.Pass(2.3f);
  CHECK(site.Lost() == 40);
  // It goes back to its pool after the burst and is not destroyed, unlike the mine that was placed
  // without one.
  CHECK_FALSE(mine.node->IsActive());
}

TEST_CASE("a desert trap drags whoever is in it, and lets go of all whom it loses") {
  TrapSite site;
  const Ref<DesertTrap> trap = &site.Place<DesertTrap>("desert_trap", {0, 0, 3.5f});
  REQUIRE(site.Within(0.2f, [&] { return site.Hero().IsPulling(); }));
  const float from = site.Hero().Position().z;
  site.Pass(0.5f);
  CHECK(site.Hero().Position().z > from + 0.5f);
  // The test is run from its start for each subcase, so every way of losing him begins with him
  // being dragged.
  SUBCASE("who gets out") { site.Put({0, 0, -8}); }
  SUBCASE("who dies") { site.Hero().Dead(); }
  SUBCASE("when it goes") { Destroy(trap->node); }
  SUBCASE("when the stage is won") { site.battle->isNewEndGame = true; }
  site.Pass(0.1f);
  CHECK_FALSE(site.Hero().IsPulling());
}

TEST_CASE("its worm rises once, and takes the trap along when it dies") {
  TrapSite site;
  const Ref<DesertTrap> trap =
      &site.Place<DesertTrap>("desert_trap", {0, 0, 1});  // under him before the worm has loaded
  REQUIRE(site.Within(3, [&] { return Find<BaseSandworm>() != nullptr; }));
  // Out and in again: the second entry must drag him, but not call up a second worm.
  site.Put({0, 0, -12});
  site.Pass(0.2f);
  site.Put({0, 0, 2});
  site.Pass(0.2f);
  REQUIRE(FindAll<BaseSandworm>().size() == 1);
  CHECK(site.Hero().IsPulling());
  Find<BaseSandworm>()->ChangeToDead(DeathType::Normal);
  site.Pass(0.1f);
  CHECK(!trap);
  CHECK_FALSE(site.Hero().IsPulling());
}

TEST_CASE("a ziggurat rolls boulders whether anybody is near or not, and none once it has fallen") {
  TrapSite site;
  site.config.attackSpeed = 4;
  // Off to the side, with the hero neither near nor in the boulders' way.
  Ziggurat& ziggurat = site.Place<Ziggurat>("ziggurat", {10, 0, -12});
  for (int boulder = 0; boulder < 2; ++boulder) {
    REQUIRE(site.Within(6, [] { return Find<Boulder>() != nullptr; }));
    const Ref<Boulder> rolling = Find<Boulder>();
    CHECK(site.Within(2, [&] { return !rolling; }));  // at the end of the ground
  }
  // The warning comes before the boulder, so the ziggurat falls between the two; neither may be
  // left.
  REQUIRE(site.Within(4, [] { return Find<AOEIndicator>() != nullptr; }));
  ziggurat.Remove(true);
  site.Pass(2);
  CHECK(!Find<AOEIndicator>());
  CHECK(!Find<Boulder>());
}

TEST_CASE("a boulder breaks on whoever stands in its way, and burns whoever is beside it") {
  // In its path he loses exactly 80 and the boulder breaks. At 1.5 m aside it rolls on, and the
  // loss may lie anywhere from 40 to 80.
  for (const auto& [aside, least, most, breaks] : {std::tuple(0.0f, 80.0f, 80.0f, true), {1.5f, 40.0f, 80.0f, false}}) {
    CAPTURE(aside);
    TrapSite site;
    site.config.attackSpeed = 1;
    site.Place<Ziggurat>("ziggurat", {0, 0, 12});
    site.Put({aside, 0, 2});
    REQUIRE(site.Within(4, [] { return Find<Boulder>() != nullptr; }));
    const Ref<Boulder> boulder = Find<Boulder>();
    // Ends when the boulder has broken or is well past him, as he stands at z = 2.
    REQUIRE(site.Within(3, [&] { return !boulder || boulder->node->Position().z < -0.5f; }));
    CHECK(!boulder == breaks);
    CHECK(site.Lost() >= least);
    CHECK(site.Lost() <= most);
  }
}

TEST_CASE("a boulder breaks on a wall, and whoever stands behind that is safe") {
  TrapSite site;
  site.config.attackSpeed = 1;
  site.Place<Ziggurat>("ziggurat", {0, 0, 12});
  // The wall stands at z = 2, between the ziggurat at 12 and the hero at -1.
  Copy(GetAsset<Node>("map/landmarks/palisade"), {0, 0, 2}, Quat(1, 0, 0, 0));
  site.Put({0, 0, -1});
  REQUIRE(site.Within(4, [] { return Find<Boulder>() != nullptr; }));
  const Ref<Boulder> boulder = Find<Boulder>();
  CHECK(site.Within(2, [&] { return !boulder; }));
  CHECK(site.Lost() == 0);
}
