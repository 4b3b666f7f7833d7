/*
 * Checks the level that a boss rush trigger gives to the squad, and reads the tower's data to see
 * that its bosses and those they call keep pace with the floors. The second test works on the boss
 * documents as text assets, without spawning anybody.
 */
#include "game/pve/tower/tower_mode_manager.h"

#include <doctest/doctest.h>

#include "engine/assets/text_asset.h"
#include "engine/data/json.h"
#include "engine/physics/collider.h"
#include "game/monsters/phases/boss_document.h"
#include "game/pve/game_mode_data.h"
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

/// Of the first skill that has it; 0 without one.
static double ParameterOf(const BossDocument& boss, std::string_view name) {
  for (const Value& phase : boss.phases)
    for (const Value& skill : phase["skills"].Items())
      if (const Value* parameter = skill["params"].Find(name)) return parameter->Number();
  // 0 doubles as the sign for no such parameter, and the loop over the floors skips a boss on it.
  return 0;
}

TEST_CASE("whoever is called by a boss of the tower is as strong as their floor") {
  TestLoop loop;
  const std::string drawn = GetAsset<TextAsset>("bosses/shaman_boss").text;
  // Hit points of an illusion as a share of its caller's: if it were 200 of 1000 here, a floor
  // whose boss has 5000 would need about 1000.
  const double share = ParameterOf(BossDocument::Read(drawn), "illusionHP") / ParseJson(drawn)["hp"].Number();
  int last = 0, shamans = 0;
  for (const TowerLevel& floor : GetAsset<TowerData>("tower").towerLevelData)
    for (const TowerDataRound& round : floor.levelData.listRound) {
      INFO(floor.level);
      const std::string text = GetAsset<TextAsset>(round.bossConfig.Key()).text;
      const BossDocument boss = BossDocument::Read(text);
      // Levels may stay equal from one round to the next but must not fall.
      CHECK(boss.level >= std::max(last, 17));  // the level of the chapter that opens the tower
      last = boss.level;
      const double illusion = ParameterOf(boss, "illusionHP");
      if (illusion == 0) continue;
      ++shamans;
      CHECK(illusion / ParseJson(text)["hp"].Number() == doctest::Approx(share).epsilon(0.01));
    }
  CHECK(shamans > 0);
}
