#include <doctest/doctest.h>

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/data/service_container.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_manager.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/explorer_game_state.h"
#include "game/pve/stages/pieces/campaign_gate.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "game/pve/stages/survival_game_state.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

TEST_CASE("every stage of the campaign finds a map, with monsters to clear or a countdown, and a way on") {
  Testbed game("--player regular --size 54x96");
  game.Do("frame-rate 20\nwait Heroes 60\npass 1\ntap Adventure\nawait fight 90");
  VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  PVEManager& pve = *PVEManager::Instance();
  const std::vector<PVELevel>& chapters = ServiceContainer::instance->campaignData->levelData;
  REQUIRE(!chapters.empty());

  for (const PVELevel& chapter : chapters)
    for (int stage = 0; const DataRound& round : chapter.levelData.listRound) {
      INFO("chapter ", chapter.level, ", stage ", stage);
      profile.currentRpgLevel = chapter.level, profile.currentRpgRound = stage++;
      const Task<> load = pve.pveMapLoader->LoadCurrentMap();
      REQUIRE(game.RunUntil([&] { return load.IsDone(); }, 5));
      REQUIRE(pve.IsDoneInit);

      const Node& map = *pve.CurState()->node;
      int monsters = 0;
      for (SpawnGroupManager* manager : map.GetAllInChildren<SpawnGroupManager>()) monsters += manager->GetTally().all;
      CHECK(monsters > 0);
      CHECK((map.Get<ExplorerGameState>() || map.Get<SurvivalGameState>()));
      CHECK((round.isLastRound || map.GetInChildren<CampaignGate>()));
    }
}
