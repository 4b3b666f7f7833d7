/*
 * Lets a spawner send monsters at a hero and counts them after each delay, after deaths, during a
 * wait for revival and after the end of the game.
 */
#include "game/map/neutral_spawner.h"

#include "game/core/events/event_dispatcher.h"
#include "game/map/pvp_map_manager.h"
#include "tests/buildings/building_site.h"

using namespace Varnholt;

TEST_CASE("neutral monsters come wave after wave from the near part of the rim, so many of each kind, until the end") {
  BuildingSite site;
  site.Enter({1});
  // The hero neither dies nor deals damage, so the count of monsters falls through ChangeToDead
  // alone.
  site.Member(0).isImmortal = true;
  site.Member(0).Stats().dmg = 0;
  NewNode("Map")->Add<PvPMapManager>();
  // Of the three entries only the crab comes: the first has no prefab and the harpy asks for
  // castle level 9. The crab's limit of 2 therefore decides, not the amount of 5.
  auto& spawner =
      AddWith<NeutralSpawner>(*NewNode("Neutrals"), R"({"spawnAmount": 5, "spawnDelay": 3, "dotThreshold": 0,
      "prefabs": [{"reference": "monsters/none"}, {"reference": "monsters/crab", "spawnLimit": 2},
                  {"reference": "monsters/harpy", "spawnLimit": 2, "castleLevel": 9}]})");
  for (const char* error : {"there is no Node \"monsters/none\"", "No monsters/none comes"}) ExpectError(error);
  spawner.Init(120);
  site.Frame(2);
  spawner.SetSpawnPositions({{0, 0, 15}, {0, 0, -15}, {15, 0, 12}});
  // Starting twice must not bring two waves.
  for (int i = 0; i < 2; ++i) spawner.StartSpawner();
  site.Frame(2);
  const std::vector<Ref<BaseMonster>>& come = site.battle->listMonsters;
  REQUIRE(come.size() == 2);
  for (const auto& one : come) CHECK((IsNear(one->Position(), {0, 0, -15}, 1) && one->HasTarget()));
  site.Pass(3.5f);
  CHECK(come.size() == 2);
  come[0]->ChangeToDead(DeathType::Normal);
  site.Pass(3);
  CHECK(come.size() == 2);

  // While this state lasts no one takes the place of the dead.
  site.battle->battleState = BattleState::WAIT_REVIVAL;
  come[0]->ChangeToDead(DeathType::Normal);
  site.Pass(4);
  CHECK(come.size() == 1);
  site.battle->battleState = BattleState::PLAYING;
  site.Pass(3.5f);
  CHECK(come.size() == 2);

  EventDispatcher::PostEvent(EventID::EndGame);
  come[0]->ChangeToDead(DeathType::Normal);
  site.Pass(4);
  CHECK((!Find<NeutralSpawner>() && come.size() == 1));
}
