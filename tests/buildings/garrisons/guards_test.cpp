/*
 * Tests the garrisons of castles and ranger towers: guards that stand on the building, the
 * castle's waves of soldiers, and what becomes of the guards when the building falls. Guards hang
 * below the building's node while on post, which is how GuardsOf finds them, whereas waves are
 * read from the castle's own list. Guards arrive after the building does, so time has to run
 * before they are counted.
 */
#include "engine/services/analytics.h"
#include "game/buildings/garrisons/castle.h"
#include "game/buildings/garrisons/ranger_tower.h"
#include "game/core/analytics/core_analytic.h"
#include "game/startup/cloud_manager.h"
#include "tests/buildings/building_site.h"

using namespace Varnholt;

namespace {

/// With a hero who does no harm.
struct GuardedSite : BuildingSite {
  GuardedSite() {
    managers->Add<CloudManager>()->initialized = true;
    managers->Add<CoreAnalytic>();
    Enter({1});
    // Enough health to outlast the guards' blows in these tests.
    Member(0).characterHeath->SetHP(100000, 100000);
    Member(0).Stats().dmg = 0;
  }
};

std::vector<BaseMonster*> GuardsOf(Node& building) { return building.GetAllInChildren<BaseMonster>(); }

}  // namespace

TEST_CASE("a castle has a guard on each slot that its level fills, out of reach, and they hurt whoever comes near") {
  GuardedSite site;
  site.config.unitExtendAttackPrefabs = {"monsters/crossbowman", "monsters/cross_bone", "monsters/shaman"};
  // No waves, so what the hero loses comes from the guards.
  site.config.unitSpawnMaxNo = 0;
  Castle& castle = site.Place<Castle>("castle", {0, 0, 8});
  site.Frame();
  const std::vector<BaseMonster*> guards = GuardsOf(*castle.node);
  REQUIRE(guards.size() == 3);
  for (BaseMonster* guard : guards) {
    CHECK((guard->IsInCastle() && guard->Position().y > 2 && guard->node->tag == Tag("Untagged")));
    // One guard acts at a time, so the loss of health proves that this very one can reach the
    // hero.
    for (BaseMonster* other : guards) other->isManualControl = other != guard;
    const float health = site.Member(0).characterHeath->hp;
    CAPTURE(guard->node->name);
    CHECK(site.Within(6, [&] { return site.Member(0).characterHeath->hp < health; }));
  }
  const Vec3 post = guards[0]->Position();
  site.Pass(2);
  CHECK(guards[0]->Position() == post);

  // The first blow is refused and still logs the event; the second is taken and must not log it
  // again.
  for (bool isProtected : {true, false}) {
    castle.isProtected = isProtected;
    castle.CheckTakeDamage(1, true, false, nullptr);
    CHECK(std::ranges::count(Analytics::Get().Events(), "first_touch_castle", &Analytics::Entry::event) == 1);
  }
  castle.Remove(false);
  site.Frame();
  CHECK(!Find<BaseMonster>());
}

TEST_CASE("a castle sends its waves at once, and no more than it may") {
  GuardedSite site;
  site.config.unitSpawnPrefabs = {"monsters/bone_soldier"};
  site.config.unitSpawnMaxNo = 6, site.config.unitSpawnNo = 4;
  Castle& castle = site.Place<Castle>("castle", {0, 0, 14});
  // Four come at once, and the next four are cut to two by the limit of 6. The first check, at 1.5
  // s, lies before the 2 s interval is up, the second at 4 s.
  for (size_t count : {4, 6}) {
    site.Pass(1.5f);
    CHECK(castle.Monsters().size() == count);
    for (const auto& unit : castle.Monsters()) CHECK(unit->HasTarget());
    site.Pass(1);
  }
  site.Pass(4);
  CHECK(castle.Monsters().size() == 6);
}

TEST_CASE("when a ranger tower falls its guards jump down and fight on; after the battle they go with it") {
  for (bool isOver : {false, true}) {
    CAPTURE(isOver);
    GuardedSite site;
    site.config.unitExtendAttackPrefabs = {"monsters/cross_bone", "monsters/cross_bone"};
    RangerTower& tower = site.Place<RangerTower>("ranger_tower", {0, 0, 9});
    site.Pass(1);
    const std::vector<BaseMonster*> found = GuardsOf(*tower.node);
    // The Refs are made before the fall, since they turn empty when a guard is destroyed, while
    // plain pointers would dangle.
    const std::vector<Ref<BaseMonster>> guards(found.begin(), found.end());
    REQUIRE(guards.size() == 2);
    site.battle->isNewEndGame = isOver;
    tower.Remove(false);
    site.Pass(0.8f);
    for (const Ref<BaseMonster>& guard : guards) {
      REQUIRE(bool(guard) == !isOver);
      if (isOver) continue;
      CHECK((!guard->IsInCastle() && guard->node->tag == Tag("Enemy") && IsOnGround(guard->Position())));
      CHECK(IsNear(guard->Position(), {0, 0, 9}, 4));
    }
    for (const Ref<BaseMonster>& guard : guards)
      if (!isOver) CHECK(site.Within(8, [&] { return guard->IsAttacking(); }));
  }
}

TEST_CASE("a ranger tower that falls before its guards are there leaves nobody, and its next life has them again") {
  GuardedSite site;
  site.config.unitExtendAttackPrefabs = {"monsters/cross_bone", "monsters/cross_bone"};
  // Removed in the same frame, before the guards have come, so their late arrival must not leave
  // anyone behind.
  site.FromPool<RangerTower>("ranger_tower", {0, 0, 9}).Remove(true);
  site.Pass(1);
  CHECK(!Find<BaseMonster>());
  RangerTower& next = site.FromPool<RangerTower>("ranger_tower", {0, 0, 9});
  site.Pass(1);
  CHECK(GuardsOf(*next.node).size() == 2);
}
