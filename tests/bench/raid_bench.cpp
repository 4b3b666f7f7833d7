/*
 * Times raids that a scripted player fights: how long a base takes to load, and how long a frame
 * takes in a full one. TimedRaids sets up storage, clock, seed and scene, and its Frame lets the
 * player act before the loop runs once. Waits are counted in frames, so a raid that gets stuck
 * ends in an exception. Both frame benches follow the same course: enter a base, wait until play
 * begins, strengthen both sides, warm up, measure.
 */
#include <unistd.h>

#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/health_component.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/heroes/base_hero_controller.h"
#include "game/map/pvp_map_manager.h"
#include "game/pvp/match_making_manager.h"
#include "tests/bench/bench.h"
#include "tests/drivers/scripted_player.h"
#include "tests/trials/trial_island.h"

using namespace Varnholt;

constexpr int raidFrames = 60, longestEntry = 60 * raidFrames;  // a second, and what it may take

/// Raids on the bases that come with the game, without a sign-in. Without a window nothing is drawn.
class TimedRaids {
public:
  TimedRaids() {
    Files::SetPersistent(Files::Temporary() + "/raid_bench" + std::to_string(getpid()));
    if (!Window::IsOpen()) Window::Resize({1080, 1920});
    Time::SetFixedFrame(1.0f / raidFrames);
    SeedRandom(1);
    GetAsset<LayerTable>("layers");
    player.isMortal = false;
    LoadScene("raid");
    RunUntil(BattleController::IsGamePlaying);
  }
  // Background writes end before the folder goes, or a late one could still write into it.
  ~TimedRaids() {
    player.Rest();
    CloseAll();
    Files::FinishBackground();
    Files::Delete(Files::Persistent());
  }

  /// From the closed curtain to the island.
  double Enter(const MatchMakingResponse& match) {
    // Empties once the old map is gone. Without that test below, a second raid would find the old
    // manager, still initialized, and stop waiting at once.
    const Ref<PvPMapManager> before = PvPMapManager::Instance();
    MatchMakingManager* matches = MatchMakingManager::Instance();
    matches->SetMatchData(match);
    // Set only in the callback, so that the closing of the curtain isn't counted.
    std::chrono::steady_clock::time_point closed;
    MatchMakingManager::StartGame({matches, [&, matches] {
                                     closed = std::chrono::steady_clock::now();
                                     SceneLoaderHelper::LoadBattleScene(BattleMode::Pvp, 0,
                                                                        {matches, [matches] { matches->LoadGame(); }});
                                   }});
    RunUntil([&] { return !before && PvPMapManager::Exists() && PvPMapManager::Instance()->Initialized(); });
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - closed).count();
  }

  void Frame() {
    player.Act();
    RunFrame();
  }
  void RunUntil(const std::function<bool()>& holds) {
    // Asks before the first frame, so what already holds costs none. Gives up after 3,601 frames,
    // about a minute of game time.
    for (int i = 0; !holds(); ++i, Frame())
      if (i > longestEntry) throw std::runtime_error("the raid doesn't come to that");
  }

private:
  ScriptedPlayer player;
};

/// The waits pass as fast as their frames can be run.
BENCH(raid_load_ms) {
  TimedRaids run;
  double slowest = 0;
  for (const MatchMakingResponse& match : TrialOpponent::Matches()) slowest = std::max(slowest, run.Enter(match));
  return slowest;
}

/// No building and no hero falls, and each building reaches the whole island.
static void FireAll() {
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll()) hero->characterHeath->SetHP(1e9f, 1e9f);
  for (BaseBuilding* building : FindAll<BaseBuilding>()) {
    BuildingConfig config = building->GetBuildingConfig();
    config.health = 100'000'000;
    config.attackRange = 100;
    building->ApplyBuildingStats(config);
  }
}

/// In the fullest base, with the squad in its middle.
static std::vector<double> FramesOfFullestBase() {
  auto buildings = [](const MatchMakingResponse& match) { return match.playerFormation->buildings.size(); };
  const std::vector<MatchMakingResponse> all = TrialOpponent::Matches();
  TimedRaids run;
  run.Enter(*std::ranges::max_element(all, {}, buildings));
  run.RunUntil(BattleController::IsGamePlaying);
  BattleProgressUI::Current()->SetEnabled(false);  // no offer stops the game
  FireAll();
  // 1,200 frames go unmeasured, then 2,400 are measured: 60 seconds of game time in all.
  for (int i = 0; i < 20 * raidFrames; ++i) run.Frame();
  const std::vector<double> times = Bench::SortedMs(40 * raidFrames, [&] { run.Frame(); });
  const BattleController& battle = *BattleController::instance;
  // Frames without a fight would be cheap and flatter the result, so 55 of the 60 seconds must
  // have counted as play.
  if (battle.timePlay < 55 || battle.listTowerDmg.IsEmpty()) throw std::runtime_error("nobody fights");
  return times;
}

BENCH(raid_frame_ms) {
  const std::vector<double> frames = FramesOfFullestBase();
  return frames[frames.size() / 2];
}

BENCH(raid_frame_worst_ms) {
  const std::vector<double> frames = FramesOfFullestBase();
  // Multiplies first, as 99 / 100 alone is 0 in integers. Of 2,400 frames this takes index 2,376,
  // with 23 slower ones after it.
  return frames[frames.size() * 99 / 100];
}
