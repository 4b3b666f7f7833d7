/*
 * Places garrison houses on a test building site, lets simulated seconds pass and counts the units
 * they send. The first two tests follow waves from the hero's entry to the house's fall; the rest
 * call the spawning steps directly, to reach a late arrival, the pool sizes and the flight of a
 * trail. Times are checked as windows: a unit must come within one span and not before another.
 */
#include "game/buildings/garrisons/spawner.h"

#include "game/buildings/garrisons/spawner_vfx_trail.h"
#include "game/combat/movement/jump_controller.h"
#include "game/monsters/states/monster_states.h"
#include "tests/buildings/building_site.h"

using namespace Varnholt;

// Counts the units that are after a target; the others are still roaming.
static int Chasing(const std::vector<Ref<BaseMonster>>& units) {
  return int(std::ranges::count_if(units, [](const auto& unit) { return unit->IsInFollowTargetState(); }));
}

TEST_CASE("a house sends its waves once the fight is on, up to its limit, and makes up for losses") {
  BuildingSite site;
  Spawner& house = site.Place<Spawner>("footman_barracks", {14, 0, 14});
  site.Pass(3);
  CHECK(house.Monsters().empty());  // nobody is there
  site.Enter({1});
  // Waves of two against a limit of five: 2, then 4, then just one more. The 1.5 seconds without
  // change after each count show that the waves come apart.
  for (size_t count : {2, 4, 5}) {
    REQUIRE(site.Within(4, [&] { return house.Monsters().size() == count; }));
    for (const auto& unit : house.Monsters()) CHECK(IsOnGround(unit->Position()));
    site.Pass(1.5f);
    CHECK(house.Monsters().size() == count);
  }
  site.Pass(5);
  CHECK(site.battle->listMonsters.size() == 5);
  house.Monsters()[0]->ChangeToDead(DeathType::Normal);
  site.Pass(1.5f);
  // The loss is not made up at once: 1.5 seconds later there are still four, which leaves both
  // subcases the same gap to start from.
  CHECK(house.Monsters().size() == 4);
  SUBCASE("the fight goes on") {
    CHECK(site.Within(2, [&] { return house.Monsters().size() == 5; }));
  }
  SUBCASE("the stage is won") {
    site.battle->isNewEndGame = true;
    site.Pass(4);
    CHECK(house.Monsters().size() == 4);
  }
}

TEST_CASE("on a stage its units roam until it falls, in each of its lives; in a raid they come at once") {
  BuildingSite site;
  site.Enter({1});
  Spawner* house = nullptr;
  for (int life = 0; life < 2; ++life) {
    CAPTURE(life);
    Spawner& next = site.FromPool<Spawner>("footman_barracks", {15, 0, 15});
    CHECK((!house || house == &next));
    house = &next;
    house->numMonsterSpawnAtStart = 5;  // more than it has lights to carry them
    site.Pass(2.6f);
    // A copy, since the units are still to be looked at after the house has been removed.
    const std::vector<Ref<BaseMonster>> units = house->Monsters();
    REQUIRE(units.size() == 5);
    CHECK(Chasing(units) == 0);
    house->Remove(true);
    site.Pass(0.2f);
    CHECK(Chasing(units) == 5);
  }
  site.battle->battleMode = BattleMode::Pvp;
  house = &site.Place<Spawner>("footman_barracks", {-15, 0, 15});
  site.Pass(1.7f);
  CHECK(Chasing(house->Monsters()) == 2);
}

TEST_CASE("a unit that arrives after its house has fallen goes back to its pool") {
  BuildingSite site;
  Spawner& house = site.Place<Spawner>("footman_barracks", Vec3(0));
  house.SpawnEntity({4, 0, 0});
  // Removed in the same frame as the spawn is asked for, so the unit finds no house when it comes.
  house.Remove(true);
  site.Pass(1);
  CHECK(site.battle->listMonsters.empty());
  CHECK(site.pools->FindPool("monsters/bone_soldier")->Count() == 1);
}

TEST_CASE("pools are sized by the weights") {
  BuildingSite site;
  site.config.unitSpawnMaxNo = 20;
  // Weights 1 and 3 share 20 units as 20 * 1/4 = 5 and 20 * 3/4 = 15. With both weights zero there
  // is no sum to divide by, and both sizes must be 0.
  for (auto [a, b, forA, forB] : {std::array{1, 3, 5, 15}, {0, 0, 0, 0}}) {
    site.config.unitSpawns = {{"a", a}, {"b", b}};
    const auto sizes = site.Await(site.Place<Spawner>("boneyard", Vec3(0)).GetDictMonsterSizes());
    CHECK((sizes.Get("a") == forA && sizes.Get("b") == forB));
  }
}

TEST_CASE("a trail carries one unit at a time, and is free again a second after it has landed") {
  BuildingSite site;
  Spawner& house = site.Place<Spawner>("footman_barracks", Vec3(0));
  Node& light = *NewNode("Trail", house.node);
  light.SetActive(false);
  auto* jump = light.Add<JumpController>();
  auto* trail = light.Add<SpawnerVFXTrail>();
  Link(*trail, "jumpController", jump);
  house.trailsPool = {trail};
  int landed = 0;
  // With a single trail in the pool the second call finds none free, so its callback doesn't run
  // and `landed` stays at 1.
  for (int i = 0; i < 2; ++i) house.SpawnEntityByVFX({5, 0, 0}, [&] { ++landed; });
  REQUIRE(site.Within(2, [&] { return landed == 1; }));
  CHECK(IsNear(light.Position(), {5, 0, 0}));
  site.Pass(1.1f);
  CHECK((landed == 1 && !light.ActiveSelf() && light.LocalPosition() == Vec3(0)));

  house.SpawnEntityByVFX({5, 0, 0}, [&] { ++landed; });
  site.Pass(0.2f);
  // Switching the house off in mid-flight must reset the trail and drop its callback, or a unit
  // would land for a house in its next life.
  house.node->SetActive(false);  // as it goes to its pool
  house.node->SetActive(true);
  CHECK((!light.ActiveSelf() && light.LocalPosition() == Vec3(0)));
  site.Pass(2);
  CHECK(landed == 1);
}
