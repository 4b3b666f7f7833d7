/*
 * Tries workbench components in a bare loop: a spawner of fighters and shooters, the keys that
 * drive a hero, and the export of level design. Nodes are set up while inactive where a component
 * must not wake before its values and links are in place, or must not wake at all.
 */
#include "engine/base/developer_run.h"
#include "engine/format/number.h"
#include "engine/input/keys.h"
#include "game/combat/movement/jump_controller.h"
#include "game/devtools/workbench/character_tester.h"
#include "game/devtools/workbench/collect_pve_info_manager.h"
#include "game/devtools/workbench/spawn_enemy_test.h"
#include "game/heroes/base_hero_controller.h"
#include "game/startup/loading_config.h"
#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

static int CountOf(std::string_view name) {
  return int(std::ranges::count_if(AllRoots(), [&](const Node* root) { return root->name == name; }));
}

TEST_CASE("a fighter and a shooter come every three seconds until the crowd is full") {
  // The crowd is full at 17, and a pair adds two. From 0 it stands at 16 after eight pairs, so a
  // ninth still comes and makes 18. From 15 one pair gives 17, and at 17 none comes.
  for (auto [before, pairs] : {std::pair{0, 9}, {15, 1}, {17, 0}}) {
    CAPTURE(before);
    TestLoop loop;
    Node* sender = NewNode("Sender");
    sender->SetActive(false);
    auto& test = AddWith<SpawnEnemyTest>(*NewNode("Test", sender), Format(R"({{"count": {0}}})", {before}));
    Link(test, "melee", NewNode("Fighter"));
    Link(test, "ranged", NewNode("Shooter"));
    sender->SetActive(true);
    loop.Pass(1);
    CHECK(CountOf("Fighter(Clone)") == std::min(pairs, 1));
    loop.Pass(30);
    CHECK(CountOf("Fighter(Clone)") == pairs);
    CHECK(CountOf("Shooter(Clone)") == pairs);
  }
}

/// Never wakes.
struct HeroUnderTest : BaseHeroController {
  int strikes = 0;
  // Counts the calls and does nothing else, so no real attack has to work on a hero that is
  // asleep.
  void NormalAttack() override { ++strikes; }
  FIELDS(HeroUnderTest)
};

TEST_CASE("a hero under test leaps with Y and strikes with T, unless U holds it back") {
  TestLoop loop;
  Node* asleep = NewNode("Hero");
  asleep->SetActive(false);
  auto& hero = *asleep->Add<HeroUnderTest>();
  auto& tester = *NewNode("Tester")->Add<CharacterTester>();
  tester.baseHeroController = &hero;
  tester.jumpController = asleep->Add<JumpController>();
  SetDeveloperRun(true);
  const auto press = [&](std::initializer_list<Key> keys) {
    for (Key key : keys) Keyboard::Press(key);
    loop.Frame();
    Keyboard::ReleaseAll();
    // A frame with all keys up makes the next press a new one.
    loop.Frame();
  };
  press({Key::U, Key::T});
  CHECK(hero.strikes == 0);
  press({Key::T});
  CHECK(hero.strikes == 1);
  CHECK_FALSE(tester.jumpController->IsUnderWay());
  // U holds back the strike but not the leap.
  press({Key::Y, Key::U, Key::T});
  CHECK(hero.strikes == 1);
  CHECK(tester.jumpController->IsUnderWay());
  SetDeveloperRun(false);
}

TEST_CASE("the level design of the game has no maps of its own") {
  TestLoop loop;
  auto& collector = *NewNode("Collector")->Add<CollectPveInfoManager>();
  CHECK(collector.ExportLevelDesignStatic(*NewAsset<LoadingConfigSet>()) == "{\n  \"campaigns\": []\n}");
}
