/*
 * Asks the navigation whether a squad can get to the gates, boss spawners and spawn points of the
 * campaign maps. The first test drives a running game from stage to stage through the player's
 * profile, compares each loaded state with its data round, gathers the places, opens the lands and
 * then puts each place to LeadsTo. The second copies two map assets into a bare test loop and asks
 * the same without the loader.
 */
#include <doctest/doctest.h>

#include <set>

#include "engine/navigation/navigation.h"
#include "engine/scenes/layer_table.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/data/service_container.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_manager.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/pve/stages/pieces/campaign_gate.h"
#include "game/pve/stages/pieces/campaign_land.h"
#include "game/pve/stages/pve_game_state.h"
#include "game/pve/stages/spawning/boss_spawner.h"
#include "game/pve/stages/spawning/spawn_group.h"
#include "tests/data/tables/test_campaign.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

bool LeadsTo(Vec3 start, Vec3 point) {
  const std::optional<Vec3> ground = NearestGround(point, 2.5f);
  if (!ground) return false;
  const Found<Vec3> path = FindPath(start, *ground);
  return !path.empty() && glm::distance(path.back(), *ground) < 0.3f;
}

/// As when everything on the map has been cleared.
void OpenAllLands(Testbed& game, const Node& map) {
  for (CampaignLand* land : map.GetAllInChildren<CampaignLand>()) land->StopAllGroupSpawnOnEndGame();
  game.RunFor(1.2);
}

/// Of the gate, and of all who stand or come there.
std::vector<Ref<Node>> PlacesToReach(const Node& map) {
  std::vector<Ref<Node>> places;
  for (CampaignGate* gate : map.GetAllInChildren<CampaignGate>()) places.push_back(gate->node);
  for (BossSpawner* boss : map.GetAllInChildren<BossSpawner>()) places.push_back(boss->node);
  for (SpawnGroup* group : map.GetAllInChildren<SpawnGroup>()) {
    places.insert(places.end(), group->spawnPoints.begin(), group->spawnPoints.end());
    for (const GuaranteedSpawnEntry& entry : group->guaranteedSpawnEntries) places.push_back(entry.point);
  }
  return places;
}

}  // namespace

TEST_CASE("every stage of the campaign has a map of its kind, in its theme, on which the squad can get everywhere") {
  Testbed game("--player regular --size 54x96");
  // Plays up to a fight, since the profile, the PVE manager and the campaign data are dereferenced
  // right after it.
  game.Do("frame-rate 20\nwait Heroes 60\npass 1\ntap Adventure\nawait fight 90");
  VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  PVEManager& pve = *PVEManager::Instance();
  const std::vector<PVELevel>& chapters = ServiceContainer::instance->campaignData->levelData;
  REQUIRE(!chapters.empty());

  // Kept across chapters: insert reports false for a mapIdx seen before, so two stages sharing one
  // fail the check.
  std::set<int> numbers;
  for (const PVELevel& chapter : chapters)
    for (int stage = 0; const DataRound& round : chapter.levelData.listRound) {
      INFO(round.mapName, ", chapter ", chapter.level, ", stage ", stage);
      // LoadCurrentMap takes no stage as an argument, so the profile selects it; rounds count from
      // 0 within their chapter.
      profile.currentRpgLevel = chapter.level, profile.currentRpgRound = stage++;
      const Task<> load = pve.pveMapLoader->LoadCurrentMap();
      REQUIRE(game.RunUntil([&] { return load.IsDone(); }, 5));
      REQUIRE(pve.IsDoneInit);
      for (const auto& hero : BattleController::ListHeroesAll()) hero->isImmortal = true;  // the clock runs on

      PVEGameState& state = *pve.CurState();
      CHECK(state.GetType().name == EnumToText(TypeOf<CampaignMapType>(), int64_t(round.mapType)) + "GameState");
      CHECK(state.ThemeId() == chapter.themeId);
      CHECK(numbers.insert(state.CustomDataMonster()->mapIdx).second);
      // Monsters outgrow the chapter number: in chapter 3 a group needs a level above 6.
      for (const Ref<BaseSpawnGroup>& group : state.SpawnGroups()) CHECK(group->level > 2 * chapter.level);
      // Camp stages are done here; places and a gate are asked of the other kinds alone.
      if (round.mapType == CampaignMapType::Camp) continue;

      const std::vector<Ref<Node>> places = PlacesToReach(*state.node);
      CHECK(!places.empty());
      // A round marked as the last may lack a gate. The second pair of parentheses is needed
      // because doctest can't take apart an expression with ||.
      CHECK((round.isLastRound || state.node->GetInChildren<CampaignGate>()));
      OpenAllLands(game, *state.node);
      for (const Ref<Node>& place : places)
        CHECK_MESSAGE(LeadsTo(state.spawnPoint->Position(), place->Position()), place->name);
    }
}

TEST_CASE("on the maps that stand in for missing ones the squad can walk to the gate and to wherever a monster comes") {
  for (const char* map : {"Rpg_Level_1", "Survival_level_1"}) {
    TestLoop loop;
    GetAsset<LayerTable>("layers");
    TestCampaign campaign({5, 5, 5});
    const PVEGameState& state = *Copy(GetAsset<Node>(map))->Get<PVEGameState>();
    loop.Frame(2);

    const Vec3 start = state.spawnPoint->Position();
    REQUIRE(IsOnGround(start));
    CHECK(LeadsTo(start, CampaignGate::instance->node->Position()));
    for (SpawnGroup* group : state.node->GetAllInChildren<SpawnGroup>()) {
      std::vector<Ref<Node>> points = group->spawnPoints;
      for (const GuaranteedSpawnEntry& entry : group->guaranteedSpawnEntries) points.push_back(entry.point);
      for (const Ref<Node>& point : points)
        CHECK_MESSAGE(LeadsTo(start, point->Position()), std::string(map), ", group ", group->spawnGroupId);
    }
  }
}
