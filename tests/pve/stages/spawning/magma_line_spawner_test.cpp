/*
 * Checks that a line at x 10 with axis Z gives the slime it spawns a start and an end 2.5 units to
 * either side of the node along z, once the battle lists that one monster.
 */
#include "game/pve/stages/spawning/magma_line_spawner.h"

#include "engine/scenes/lookup.h"
#include "game/monsters/slimes/magma_slime.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("a magma line gives its slime the two ends around it") {
  MonsterArena arena;
  Node& line = *NewNode("Line");
  line.SetPosition({10, 0, 0});
  AddWith<MagmaLineSpawner>(line, R"({"spawnReference": "monsters/magma_slime", "axis": "Z"})");
  REQUIRE(arena.Within(1, [&] { return arena.battle->listMonsters.size() == 1; }));
  const MagmaSlime& slime = *Find<MagmaSlime>();
  CHECK(glm::distance(slime.startPos, Vec3(10, 0, -2.5f)) < 0.1f);
  CHECK(glm::distance(slime.endPos, Vec3(10, 0, 2.5f)) < 0.1f);
}
