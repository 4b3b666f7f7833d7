/*
 * Checks parts of a stage on small scenes built by hand: the choice of random places, the area a
 * land covers, the shared boss bar with the delayed end, and a pooled monster that outlives its
 * map. The last two run in a MonsterArena, where monsters are spawned and killed; the first two
 * need just a TestLoop.
 */
#include "game/pve/stages/pve_game_state.h"
#include "game/battle/hud/battle_ui_manager.h"

#include "engine/physics/collider.h"
#include "game/combat/character/health_component.h"
#include "game/pve/stages/dungeon_game_state.h"
#include "game/pve/stages/pieces/campaign_land.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("random places are tiles of the nearest island, as far apart as they can be") {
  TestLoop loop;
  Node* map = NewNode("Map");
  const PVEGameState& state = *map->Add<PVEGameState>();
  for (float x : {-40, 20}) {
    Node* island = NewNode("island", map);
    island->SetPosition({x, 0, 0});
    island->Add<BoxCollider>()->SetSize({8.9f, 1, 6});
  }
  const Vec3 here(0, 5, 0);
  Copy(GetAsset<Node>("map/floor"), map)->name = "Rim";
  CHECK(state.GetListRandomPositions(here, here, 5, 0).empty());
  const std::vector<Vec3> all = state.GetListRandomPositions(here, here, 20, 1);
  // The nearer island is the one at x 20. Its 8.9 by 6 units hold tiles 2 apart, four columns at x
  // 17 to 23 and three rows at z -2 to 2, so asking for 20 yields 12.
  CHECK(all.size() == 12);
  CHECK(std::ranges::count(all, Vec3(17, 0, -2)) == 1);
  const std::vector<Vec3> spread = state.GetListRandomPositions(here, here, 3, 2);
  REQUIRE(spread.size() == 3);
  // The modulo compares the pairs 0-1, 1-2 and 2-0. Tiles side by side are 2 apart and fail,
  // diagonal ones at about 2.83 pass.
  for (size_t i = 0; i < 3; ++i) CHECK(glm::distance(spread[i], spread[(i + 1) % 3]) > 2.5f);
}

TEST_CASE("a land holds what lies within it, however it is turned") {
  TestLoop loop;
  Node* node = NewNode("Land");
  node->Add<BoxCollider>()->SetSize({2, 1, 10});
  node->SetLocalScale(Vec3(2));
  const CampaignLand& land = *node->Add<CampaignLand>();
  for (float turn : {0, 30, 90, 180, 270}) {
    node->SetPlace({5, 0, 5}, TurnAbout(up, turn));
    // Half the box is 1 by 5, so this point lies on its corner and still counts, and its height
    // doesn't matter; 1.2 is past the edge.
    CHECK(land.Contains(node->ToWorld({1, 40, -5})));
    CHECK(!land.Contains(node->ToWorld({1.2f, 0, 0})));
  }
}

TEST_CASE_FIXTURE(MonsterArena, "two bosses share one bar, and the stage ends two seconds after the last of them") {
  PVEBossFightManager& fight = *NewNode("Bosses")->Add<PVEBossFightManager>();
  std::vector<Ref<BaseMonster>> bosses;
  for (float hp : {1000, 3000}) {
    monsterStats.hp = hp;
    bosses.push_back(&Spawn(soldier, {hp / 1000, 0, 0}));
    Frame();
    fight.AddBoss(*bosses.back());
  }
  CHECK(fight.GetBossHpPercentage() == 1);
  bosses[0]->CallEndGame();
  // 1000 of the 4000 hit points of both are gone, which leaves 3000 / 4000.
  CHECK(fight.GetBossHpPercentage() == 0.75f);
  Pass(3);
  CHECK(!BattleController::IsNewEndGame());
  CHECK(BattleUIManager::CanOffer());
  bosses[1]->CallEndGame();
  CHECK(!BattleUIManager::CanOffer());  // his experience would open one over his death
  CHECK(TimeUntil(*this, BattleController::IsNewEndGame) == About(2));
}

TEST_CASE_FIXTURE(MonsterArena, "a monster that stood on a map and has gone to its pool outlasts the map") {
  Await(spawner->Register({{{soldier, 0}}}));
  Node* map = NewNode("Map");
  const Ref<BaseMonster> placed = &PlaceMonster(*this, soldier, {0, 0, 0});
  placed->addressableKey = soldier;
  // As a child of the map the monster would be destroyed with it, unless going to the pool takes
  // it out; the Ref turns false for a destroyed object.
  placed->node->SetParent(map);
  placed->CallEndGame();
  REQUIRE(Within(5, [&] { return Parked(soldier) == 1; }));
  Destroy(map);
  Frame();
  CHECK(placed);
}
