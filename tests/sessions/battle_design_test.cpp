/*
 * Tests of battle designs, which change the units of a map from outside. DesignedRun enters a
 * trial stage, exports its units as a design, and loads the map again with whatever a test has
 * made of that design. The first tests change single entries and look at the units that come of
 * them. The last two feed in designs damaged at random, by numbered seeds, and ask that the stage
 * can still be won or at least stands.
 */
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/health_component.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/pve/pve_manager.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/pve/stages/pve_game_state.h"
#include "game/pve/stages/spawning/boss_spawner.h"
#include "game/pve/stages/spawning/spawn_group.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/few_or_many.h"
#include "tests/engine/expected_errors.h"
#include "tests/sessions/trial_run.h"

using namespace Varnholt;

namespace {

struct DesignedRun : TrialRun {
  static CampaignCustomDataMonster& Units() { return *PVEGameState::Current()->CustomDataMonster(); }
  /// Of the map as it was authored.
  MapLevelDesignDto EnterAndExport(const std::string& stage, int times = 1) {
    // Names the stage once for each time it is to be played: "trial_explorer" and 2 give
    // "trial_explorer trial_explorer trial_camp".
    std::string stages;
    for (int i = 0; i < times; ++i) stages += stage + " ";
    Enter(stages + "trial_camp");
    // Switched on after Enter, so the export is taken before the switch matters, and loads from
    // here on can use a design.
    const_cast<bool&>(Qov::RemoteConfigSDK::Values().useRemoteBattleDesign) = true;
    return Units().ExportLevelDesign(stage, stage);
  }
  void LoadAgain(const MapLevelDesignDto& design) {
    KillMonsters();
    // Replaces the whole list, so no design of an earlier load is left beside this one.
    CacheGameConfigs::Get().campaignCustomDataMonsterDtos = {design};
    const Task<> load = PVEManager::Instance()->pveMapLoader->LoadCurrentMap();
    // The load is a task that goes on over several frames, so time has to pass before its result
    // can be looked at.
    TimeUntil([&] { return load.IsDone(); });
    REQUIRE(PVEManager::Instance()->IsDoneInit);
  }
};

}  // namespace

TEST_CASE_FIXTURE(DesignedRun, "the battle design removes, changes and adds units and spawn points") {
  MapLevelDesignDto design = EnterAndExport("trial_explorer");
  REQUIRE(design.sceneBuildings.size() == 3);
  design.sceneBuildings.pop_back();
  // The fraction is there on purpose: a building's health is a whole number, and 1234.9 has to
  // come out as 1234.
  design.sceneBuildings[0].isOverride = true, design.sceneBuildings[0].buildingConfig->hp = 1234.9f;
  SceneCharacterConfigDto added = design.sceneMonsters.at(0), adrift = added;
  added.idx = 7, added.isOverride = true, added.characterStasConfig->hp = 77.5f;
  // This one lies far off at x = 90 and is expected to be left out, so that two monsters stand at
  // the end and not three.
  adrift.idx = 8, adrift.position.x = 90;
  design.sceneMonsters.insert(design.sceneMonsters.end(), {added, adrift});
  // Fills up with copies of the first point. The tally of the group is 3 with the map as authored
  // and 5 with this design.
  design.spawnGroups.at(0).spawnPoints.resize(5, design.spawnGroups[0].spawnPoints[0]);
  // Overrides character 5 at level 1 and no other level, which the checks of levels 1 and 2 below
  // tell apart.
  design.spawnMonsters = {{.characterId = 5, .level = 1, .isOverride = true, .characterStasConfig = {{500, 20}}}};

  SUBCASE("as it says") {
    LoadAgain(design);
    CHECK(Battle::instance->buildings.size() == 2);
    CHECK(FindNode("FirstHouse")->Get<BaseBuilding>()->CurrentHealth() == 1234);
    REQUIRE(Units().sceneMonsters.size() == 2);
    CHECK(Units().sceneMonsters[1].sceneObj->characterHeath->maxHp == 77.5f);
    // Read before healthRate is set, so it is the plain value of the tables. The rate then triples
    // level 2, while level 1 keeps the 500 of the design and doesn't become 1500.
    const float ofTables = CampaignCustomDataMonster::GetCharacterStatsConfig(5, 2)->hp;
    Units().healthRate = 3;
    CHECK(CampaignCustomDataMonster::GetCharacterStatsConfig(5, 1)->hp == 500);
    CHECK(CampaignCustomDataMonster::GetCharacterStatsConfig(5, 2)->hp == 3 * ofTables);
    CHECK(Find<SpawnGroup>()->GetTally().all == 5);
  }
  SUBCASE("or not at all") {
    ExpectError("an idx is there twice");
    // Now two monsters share idx 7. The design is refused as a whole: even its sound part, the
    // removed building, has no effect, and 3 remain.
    design.sceneMonsters.back().idx = 7;
    LoadAgain(design);
    CHECK(Battle::instance->buildings.size() == 3);
    CHECK(Find<SpawnGroup>()->GetTally().all == 3);
  }
}

TEST_CASE_FIXTURE(DesignedRun, "a boss comes at the level of the battle design") {
  MapLevelDesignDto design = EnterAndExport("trial_boss_stage");
  design.bossSpawners.at(0).level = 9;
  LoadAgain(design);
  CHECK(Find<BossSpawner>()->monsterBoss->level == 9);
}

TEST_CASE_FIXTURE(DesignedRun, "a stage can be won whatever has become of its battle design") {
  // Depending on the seed the damage may or may not lead to these errors, so they are allowed and
  // not expected.
  for (const char* told : {"is left out", "level: "}) AllowError(told);
  std::string stage;
  SUBCASE("explorer") { stage = "trial_explorer"; }
  SUBCASE("survival") { stage = "trial_survival"; }
  SUBCASE("dungeon") { stage = "trial_dungeon"; }
  const int seeds = FewOrMany(2, 40);
  // One entry of the stage serves for the export and one for each seed: 2 seeds make 3 entries.
  const MapLevelDesignDto sound = EnterAndExport(stage, 1 + seeds);
  game.Do("clear-stage");
  for (int seed = 1; seed <= seeds; ++seed) {
    INFO(stage, ", seed ", seed);
    // The seed alone tells Damager what to do, and INFO names it, so a failure can be repeated.
    MapLevelDesignDto design = Damager(seed).Readable(sound);
    // The damage may have hit the index too, and the design would then belong to another map.
    design.mapIdx = sound.mapIdx;
    CacheGameConfigs::Get().campaignCustomDataMonsterDtos = {design};
    game.Do("fight stage 90");
    // Strength is the designer's business: all that the squad comes near to falls at once.
    auto isWon = [] {
      const Vec3 squad = Battle::instance->GetHeroesCenterPoint();
      // Goes over a copy, because ending a monster may take it out of the list.
      for (const Ref<BaseMonster>& monster : std::vector(Battle::instance->listMonsters))
        if (monster && glm::distance(monster->Position(), squad) < 5) monster->CallEndGame();
      for (BaseBuilding* house : FindAll<BaseBuilding>())
        if (glm::distance(house->Position(), squad) < 4) house->Remove(true);
      return Battle::IsNewEndGame();
    };
    REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, isWon, 90));
  }
}

TEST_CASE_FIXTURE(DesignedRun, "a map stands, whatever its battle design says") {
  for (const char* told : {"is left out", "level: "}) AllowError(told);
  for (const char* stage : {"trial_explorer", "trial_survival", "trial_dungeon"}) {
    const MapLevelDesignDto sound = EnterAndExport(stage);
    for (int seed = 1; seed <= FewOrMany(5, 850); ++seed) {
      INFO(stage, ", seed ", seed);
      MapLevelDesignDto design = Damager(seed).Readable(sound);
      design.mapIdx = sound.mapIdx;
      LoadAgain(design);
      // Loading must not by itself count as a battle won or lost, even if the damage has left no
      // units.
      REQUIRE(!Battle::IsDecided());
    }
    game.Do("kill");
    ComeHome();
  }
}
