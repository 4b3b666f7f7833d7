#include <unistd.h>

#include "engine/assets/text_asset.h"
#include "engine/files/files.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/picture/camera_post_process.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/data/tables/level_configs.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/pve_manager.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/pve/stages/defender_game_state.h"
#include "tests/bench/bench.h"
#include "tests/drivers/scripted_player.h"
#include "tests/trials/trial_stages.h"

using namespace Varnholt;

constexpr int framesPerSecond = 60, longestWait = 120 * framesPerSecond, longestFight = 600 * framesPerSecond;
constexpr int authoredChapters = 6;
constexpr const char* richestStage = "pve/chapter_5/cinder_steps";  // most of what is drawn

/// Stages of the campaign, played one after the other without a sign-in. Without a window nothing is drawn.
class StageRun {
public:
  explicit StageRun(const std::vector<std::string>& keys) {
    Files::SetPersistent(Files::Temporary() + "/stage_bench" + std::to_string(getpid()));
    if (!Window::IsOpen()) Window::Resize({1080, 1920});
    Time::SetFixedFrame(1.0f / framesPerSecond);
    SeedRandom(1);
    GetAsset<LayerTable>("layers");
    player.isMortal = false;
    *TrialStages::wanted = keys;
    LoadScene("CampaignTest");
    RunUntil([] { return PVEManager::Exists() && BattleController::IsGamePlaying(); });
    // Blows of the last chapters would fell a beginner at once.
    for (const auto& hero : BattleController::ListHeroesAll()) hero->characterHeath->SetHP(1e6f, 1e6f);
  }
  ~StageRun() {
    player.Rest();
    CloseAll();
    Files::FinishBackground();
    Files::Delete(Files::Persistent());
  }

  void Frame() {
    player.Act();
    RunFrame();
  }
  void RunUntil(const std::function<bool()>& holds) {
    for (int i = 0; !holds(); ++i, Frame())
      if (i > longestWait) throw std::runtime_error("the stage doesn't come to that");
  }

private:
  ScriptedPlayer player;
};

static std::vector<std::string> AuthoredStages() {
  const auto chapters = ReadTable<std::vector<GameRPGLevelDto>>("campaigns");
  std::vector<std::string> keys;
  for (const GameRPGLevelDto& chapter : std::span(chapters).first(authoredChapters))
    for (const GamePVERoundDto& round : chapter.routes.at(0).rounds) keys.push_back(round.mapName);
  return keys;
}

/// From the cleared old map to the squad on the new one, of the slowest. The waits pass as fast as their frames can be
/// run.
BENCH(stage_start_ms) {
  const std::vector<std::string> keys = AuthoredStages();
  StageRun run(keys);
  double slowest = 0;
  for (int stage = 0; stage < std::ssize(keys); ++stage) {
    Qov::QovApp::Instance().profile->UpdateCurrentRpg(stage);
    const auto begin = std::chrono::steady_clock::now();
    const Task<> load = PVEManager::Instance()->pveMapLoader->LoadCurrentMap();
    run.RunUntil([&] { return load.IsDone() && PVEManager::Instance()->IsDoneInit; });
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
    slowest = std::max(slowest, took.count());
  }
  return slowest;
}

/// The last one in which the squad has to hold out: nowhere do more come at once.
static GamePVERoundDto FullestStage() {
  GamePVERoundDto fullest;
  for (const GameRPGLevelDto& chapter : ReadTable<std::vector<GameRPGLevelDto>>("campaigns"))
    for (const GamePVERoundDto& round : chapter.routes.at(0).rounds)
      if (round.mapType == CampaignMapType::Survival) fullest = round;
  return fullest;
}

/// Of its frames in which time runs, until its countdown ends, in ascending order.
static std::vector<double> FramesOfFullestStage() {
  const GamePVERoundDto stage = FullestStage();
  StageRun run({stage.mapName});
  std::vector<double> times;
  while (BattleController::instance->timePlay < float(stage.survivalTime)) {
    const auto begin = std::chrono::steady_clock::now();
    run.Frame();
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
    if (Time::Scale() > 0) times.push_back(took.count());
    if (times.size() > size_t(longestFight)) throw std::runtime_error("the stage doesn't end");
  }
  std::ranges::sort(times);
  return times;
}

BENCH(stage_frame_ms) {
  const std::vector<double> times = FramesOfFullestStage();
  return times[times.size() / 2];
}
BENCH(stage_frame_worst_ms) {
  const std::vector<double> times = FramesOfFullestStage();
  return times[times.size() * 99 / 100];
}

/// The most that the graphics processor is asked for at full quality.
BENCH(triangles_stage) {
  Window::Open({"", {54, 96}, true});  // as many as in any size
  SetQuality(Quality());
  const GamePVERoundDto stage = FullestStage();
  StageRun run({stage.mapName});
  return Bench::MostTriangles(stage.survivalTime * framesPerSecond, [&] { run.Frame(); });
}

/// The whole frame by the software renderer.
BENCH(stage_draw_540_ms) {
  Bench::OpenWindow();
  SetQuality(Quality::Low());
  StageRun run({richestStage});
  return Bench::MedianMs(120, [&] { run.Frame(); });
}

/// The same as players without a graphics processor see it: what one core takes to think and draw.
BENCH(stage_one_core_540_ms) {
  Window::Open({"", {540, 960}, true});
  Quality quality = Quality::Low();
  quality.shadowSize = 0;  // the game paints them there
  SetQuality(quality);
  LimitResolution(resolutionInSoftware);
  StageRun run({richestStage});
  std::vector<double> times;
  for (int i = 0; i < 120; ++i) {
    const double begin = Bench::BusyMs();
    run.Frame();
    times.push_back(Bench::BusyMs() - begin);
  }
  std::ranges::sort(times);
  return times[times.size() / 2];
}

/// What it costs to find and outline who is hidden: the same frame with and without that.
BENCH(stage_outlines_540_ms) {
  Bench::OpenWindow();
  SetQuality(Quality());
  StageRun run({richestStage});
  for (int i = 0; i < framesPerSecond; ++i) run.Frame();
  Time::SetScale(0);
  const auto draw = [](bool on) {
    Find<CameraPostProcess>()->SetEffectEnabled(on);
    return Bench::MedianMs(20, [] { RunFrame(); });
  };
  const double without = draw(false), with = draw(true);
  return (with + draw(true) - without - draw(false)) / 2;
}

static Task<> SendMarcher(std::string key, Vec3 place) {
  auto* monster = (co_await EnemySpawner::instance->SpawnEnemy(key, true))->Get<BaseMonster>();
  monster->InitOnSpawn(NearestGround(place, 30).value_or(place), LookRotation(-place));
  CharacterStasConfig stats = *CampaignCustomDataMonster::StatsToSpawnWith(monster->id, 10);
  stats.hp = 1e9f;  // so that they stay 300
  monster->Init(false, 10, nullptr, nullptr, nullptr, true, &stats);
  monster->ChangeState(monster->forwardDefenderState.Get());
}

/// 300 monsters that march on the crystal from all sides, and crowd around it.
BENCH(defence_300_ms) {
  constexpr int marchers = 300;
  const std::string kinds[] = {"dancing_bone", "bone_soldier", "footman", "cross_bone"};
  StageRun run({"pve/chapter_4/glowing_seam"});
  Find<DefenderGameState>()->StopAllRoutines();  // no other wave comes
  for (int i = 0; i < marchers; ++i)
    SendMarcher("monsters/" + kinds[i % std::size(kinds)], TurnAbout(up, float(i)) * forward * float(12 + i % 8));
  run.RunUntil([&] { return BattleController::instance->listMonsters.size() == marchers; });
  return Bench::MedianMs(1800, [&] {
    for (const Ref<BaseBuilding>& objective : Find<DefenderGameState>()->listTowers) objective->Revoke();
    run.Frame();
  });
}
