/*
 * Presses the developer key and checks the monsters that BatSpawner puts around a squad of one.
 * The enemy spawner prefab is copied into the scene before the key is struck, and the developer
 * run is on only while the key is handled.
 */
#include "game/devtools/bat_spawner.h"
#include "engine/base/developer_run.h"

#include "engine/input/keys.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/monsters/base_monster.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;

TEST_CASE("the key N drops a ring of monsters that go for the squad") {
  TestSquad squad;
  squad.Enter({1});
  Copy(GetAsset<Node>("monsters/enemy_spawner"));
  auto& tool = AddWith<BatSpawner>(*NewNode("Bats"), R"({"batPrefab": "monsters/shaman", "batSpeed": 7})");
  SetDeveloperRun(true);
  Keyboard::Press(Key::N);
  Keyboard::Release(Key::N);
  // Monsters may take some frames to appear, so this waits for the first one, but for 20 frames at
  // most.
  for (int i = 0; i < 20 && !Find<BaseMonster>(); ++i) squad.Frame();
  SetDeveloperRun(false);

  const std::vector<BaseMonster*> bats = FindAll<BaseMonster>();
  CHECK(bats.size() == 10);
  for (BaseMonster* bat : bats) {
    // Measured on the ground plane from monster to hero, and used for both the distance and the
    // facing.
    Vec3 way = Flat(squad.Member(0).Position() - bat->Position());
    CHECK((glm::length(way) > 1.8f && glm::length(way) < 4.2f));
    CHECK(DegreesBetween(bat->node->Forward(), way) < 10);
    CHECK(bat->characterStasController->GetMovementSpeed() == 7);
    CHECK(bat->TargetAttack() == &squad.Member(0));
  }
  tool.Reset();
  CHECK(!Find<BaseMonster>(true));
}
