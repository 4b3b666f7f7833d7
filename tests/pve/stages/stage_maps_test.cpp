/*
 * Copies each of two maps at five points of the campaign and checks that the squad's start is
 * joined to the gate and to each spawn point. Each visit gets a new loop and campaign, and the
 * profile is set before the map is copied, so that the map can follow the stage. The counts and
 * levels gathered on the way show that the last stage is harder than the first.
 */
#include "engine/navigation/navigation.h"
#include "engine/scenes/layer_table.h"
#include "game/pve/stages/pieces/campaign_gate.h"
#include "game/pve/stages/pve_game_state.h"
#include "game/pve/stages/spawning/spawn_group.h"
#include "tests/data/tables/test_campaign.h"

using namespace Varnholt;

static bool LeadsTo(Vec3 start, Vec3 point) {
  const std::optional<Vec3> ground = NearestGround(point, 2.5f);
  if (!ground) return false;
  const Found<Vec3> path = FindPath(start, *ground);
  // The end of the path must lie within 0.3 of the goal, so that a way which stops short fails.
  return !path.empty() && glm::distance(path.back(), *ground) < 0.3f;
}

TEST_CASE("on every map the squad can walk to the gate and to wherever a monster comes, early and late in the game") {
  for (const char* map : {"Rpg_Level_1", "Survival_level_1"}) {
    std::vector<std::pair<int, int>> strengths;  // monsters and their level
    for (auto [chapter, stage] : {std::pair(1, 0), {2, 1}, {2, 2}, {3, 3}, {3, 4}}) {
      TestLoop loop;
      GetAsset<LayerTable>("layers");
      TestCampaign campaign({5, 5, 5});
      campaign.Profile().currentRpgLevel = chapter, campaign.Profile().currentRpgRound = stage;
      const PVEGameState& state = *Copy(GetAsset<Node>(map))->Get<PVEGameState>();
      loop.Frame(2);

      const Vec3 start = state.spawnPoint->Position();
      REQUIRE(IsOnGround(start));
      CHECK(LeadsTo(start, CampaignGate::instance->node->Position()));
      int monsters = 0;
      for (SpawnGroup* group : state.node->GetAllInChildren<SpawnGroup>()) {
        std::vector<Ref<Node>> points = group->spawnPoints;
        for (const GuaranteedSpawnEntry& entry : group->guaranteedSpawnEntries) points.push_back(entry.point);
        monsters += int(points.size());
        for (const Ref<Node>& point : points)
          CHECK_MESSAGE(LeadsTo(start, point->Position()), std::string(map), ", group ", group->spawnGroupId);
      }
      strengths.emplace_back(monsters, state.SpawnGroups().front()->level);
    }
    // Integer arithmetic: 7 monsters at first give 21 / 2 = 10, so the last stage would need 11 or
    // more.
    CHECK(strengths.back().first > strengths.front().first * 3 / 2);
    CHECK(strengths.back().second == strengths.front().second + 5);
  }
}
