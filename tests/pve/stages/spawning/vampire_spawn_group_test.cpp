/*
 * Checks that a group of bat swarms is cleared by its bats and not by its swarms. TwoSwarms sets
 * up one group with two points and a manager; BatsThatCome starts the spawning and returns how
 * many monsters the battle lists a second later, Kill ends them from the front of that list, and
 * the manager's IsCleared is the verdict.
 */
#include "game/pve/stages/spawning/vampire_spawn_group.h"

#include "engine/scenes/lookup.h"
#include "game/monsters/bats/vampire.h"
#include "game/monsters/bats/vampire_group.h"
#include "game/pve/level_design.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

struct TwoSwarms : MonsterArena {
  Ref<SpawnGroupManager> manager;
  Ref<VampireSpawnGroup> group;

  TwoSwarms() {
    Node* waves = NewNode("Waves");
    waves->SetActive(false);
    manager = waves->Add<SpawnGroupManager>();
    group = NewNode("Group", waves)->Add<VampireSpawnGroup>();
    // Bats for each swarm; with the two points below that makes 16.
    group->numBat = 8;
    group->prefabs = {GetAsset<Node>("monsters/bats/swarm").Get<VampireGroup>()};
    for (float x : {-6, 6}) group->spawnPoints.emplace_back(NewNode("Point", group->node))->SetPosition({x, 0, 6});
    waves->SetActive(true);
    Frame();
  }
  size_t BatsThatCome() {
    manager->StartSpawn();
    Pass(1);
    return battle->listMonsters.size();
  }
  void Kill(size_t count) {
    for (; count > 0; --count) battle->listMonsters.front()->CallEndGame();
  }
};

}  // namespace

TEST_CASE("a group of two swarms is cleared with its sixteenth bat, also with those that have left them") {
  TwoSwarms stage;
  REQUIRE(stage.BatsThatCome() == 16);
  CHECK(FindAll<VampireGroup>(false).size() == 2);
  stage.Kill(15);
  stage.Pass(1);
  // No swarm is found any more while one bat lives on, so the group can't rely on swarms to know
  // when it is cleared.
  CHECK(FindAll<VampireGroup>(false).empty());
  CHECK(!stage.manager->IsCleared());
  stage.Kill(1);
  CHECK(stage.manager->IsCleared());
}

TEST_CASE("the battle design changes where swarms come and how many bats they have") {
  TwoSwarms stage;
  SpawnGroupDto design = stage.group->ToSpawnDto();
  CHECK((design.numSpawn == 8 && design.spawnPoints.size() == 2 && design.spawnEntries.empty()));
  SUBCASE("fewer") {
    design.spawnPoints = {SerializedVector3(Vec3(0, 0, 9))};
    design.numSpawn = 6;
  }
  SUBCASE("more") { design.spawnPoints.emplace_back(Vec3(0, 0, 9)); }
  SUBCASE("nobody") { design.numSpawn = 0; }
  stage.group->FromSpawnDto(design, {});
  // 1 x 6 = 6 for fewer, 3 x 8 = 24 for more, 2 x 0 = 0 for nobody; with 0 the manager has to be
  // cleared without a kill.
  const size_t expected = design.spawnPoints.size() * size_t(design.numSpawn);
  REQUIRE(stage.BatsThatCome() == expected);
  CHECK(glm::distance(Vec3(stage.group->ToSpawnDto().spawnPoints.back()), Vec3(design.spawnPoints.back())) < 0.01f);
  stage.Kill(expected);
  CHECK(stage.manager->IsCleared());
}

TEST_CASE("bats that can't come count as gone") {
  TwoSwarms stage;
  ExpectError("monsters/nobody");
  // Changes the prefab that the group spawns from, so it has to happen before BatsThatCome.
  FromValue(TypeOf<VampireGroup>(), stage.group->prefabs[0].Get(), Value::Table{{"batReference", "monsters/nobody"}});
  stage.BatsThatCome();
  CHECK(stage.manager->IsCleared());
}
