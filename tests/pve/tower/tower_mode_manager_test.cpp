#include "game/pve/tower/tower_mode_manager.h"

#include <doctest/doctest.h>

#include "engine/physics/collider.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a map gives the squad its level once, whoever comes") {
  TestLoop loop;
  const RoguelikeSystem& system = *NewNode("loot")->Add<RoguelikeSystem>();
  BossRushLevelTrigger& trigger = *NewNode("trigger")->Add<BossRushLevelTrigger>();
  Collider& hero = *NewNode("hero")->Add<BoxCollider>();
  trigger.OnContactEnter(hero);  // of nobody's side
  CHECK(system.Level() == 0);
  hero.node->tag = "Player";
  for (int i = 0; i < 2; ++i) trigger.OnContactEnter(hero);
  CHECK(system.Level() == 1);
}
