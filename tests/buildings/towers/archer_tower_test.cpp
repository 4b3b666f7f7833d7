/*
 * Puts archer towers and heroes at chosen distances and follows a shot through aiming, shooting,
 * flight and hit or miss. The tower's state tells the tests when to step in: a hero moves while it
 * aims, or the tower falls after the trigger but before the arrow exists. Damage is read from the
 * battle's own tally as well as from the hero.
 */
#include "game/buildings/towers/archer_tower.h"

#include "game/buildings/towers/tower_arrow_attack_box.h"
#include "tests/buildings/building_site.h"

using namespace Varnholt;

TEST_CASE("an archer tower hits whoever stands still anywhere in its range, however it is turned") {
  // The hero stands near the middle, so the distances are 2.2 m, about 5.1 m and about 7.8 m, each
  // with another turn.
  for (auto [place, turn] : {std::pair(Vec3(0, 0, 2.2f), 0.0f), {{-5, 0, 1}, 180}, {{5.5f, 0, -5.5f}, 70}}) {
    CAPTURE(turn);
    BuildingSite site;
    site.Enter({1});
    site.config.health = 1000000;
    ArcherTower& tower = site.Place<ArcherTower>("archer_tower", place, turn);
    tower.canBeTargeted = false;
    const float health = site.Member(0).characterHeath->hp;
    REQUIRE(site.Within(3, [&] { return tower.State() == ArcherTowerState::Shoot; }));
    // The state changes before the arrow leaves; the last test relies on this gap.
    site.Pass(0.14f);
    CHECK(!Find<TowerArrowAttackBox>());
    REQUIRE(site.Within(1, [&] { return site.battle->listTowerDmg.Get("ArcherTower") == 40; }));
    CHECK(site.Member(0).characterHeath->hp < health);
    CHECK(!Find<TowerArrowAttackBox>());
    CHECK(site.battle->listTower.Get("ArcherTower") == 1);
  }
}

TEST_CASE("who steps aside while it aims is missed, and the arrow sticks in the ground for a while") {
  BuildingSite site;
  site.Enter({1});
  ArcherTower& tower = site.Place<ArcherTower>("archer_tower", {0, 0, 6});
  tower.canBeTargeted = false;
  // The aim is already fixed here, so the arrow goes where he stood.
  REQUIRE(site.Within(3, [&] { return tower.State() == ArcherTowerState::Aim; }));
  site.Steer({1, 0});
  REQUIRE(site.Within(1, [] { return Find<TowerArrowAttackBox>() != nullptr; }));
  const Ref<TowerArrowAttackBox> arrow = Find<TowerArrowAttackBox>();
  tower.Remove(true);
  REQUIRE(site.Within(1, [&] { return arrow->IsStuck(); }));
  // It flies on past his old place: 4 m behind it, and 10 m from the tower.
  CHECK(IsNear(arrow->node->Position(), {0, 0, -4}, 1));
  // Still there after 1.9 seconds and gone after 2.1, so it stays for about two.
  site.Pass(1.9f);
  CHECK(arrow);
  site.Pass(0.2f);
  CHECK(!arrow);
  CHECK(site.battle->listTowerDmg.IsEmpty());
}

TEST_CASE("a tower keeps its target until that is two metres beyond its range, or another walks in") {
  BuildingSite site;
  ArcherTower& tower = site.Place<ArcherTower>("archer_tower", Vec3(0));
  TestUnit &first = site.Hero({0, 0, 7}), &second = site.Hero({0, 0, -15});
  site.Pass(0.1f);
  CHECK(tower.Nearest() == &first);
  first.node->SetPosition({0, 0, 10});
  // The edge itself counts: 10 m is a range of 8 plus the 2 m of grace, and 10.1 m is beyond it.
  CHECK(tower.HasTargetInRange());
  first.node->SetPosition({0, 0, 10.1f});
  CHECK_FALSE(tower.HasTargetInRange());
  first.node->SetPosition({0, 0, 7});
  site.Pass(0.1f);
  second.node->SetPosition({0, 0, -4});
  site.Pass(0.1f);
  CHECK(tower.Nearest() == &second);
}

TEST_CASE("a tower that falls between the trigger and the shot looses nothing, also not from its pool") {
  BuildingSite site;
  site.Hero({0, 0, 5});
  ArcherTower& tower = site.FromPool<ArcherTower>("archer_tower", Vec3(0));
  REQUIRE(site.Within(3, [&] { return tower.State() == ArcherTowerState::Shoot; }));
  tower.Remove(true);
  CHECK_FALSE(site.Within(1, [] { return Find<TowerArrowAttackBox>() != nullptr; }));
}
