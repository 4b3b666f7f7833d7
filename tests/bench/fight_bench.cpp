#include <unistd.h>

#include <ctime>

#include "engine/base/developer_run.h"
#include "engine/base/memory_use.h"
#include "engine/files/files.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/time/game_helper.h"
#include "game/data/saves/core_data.h"
#include "game/data/service_container.h"
#include "game/devtools/overlays/building_data_renderer.h"
#include "game/devtools/overlays/debug_menu.h"
#include "game/devtools/overlays/marketing_help.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/pve/campaign_data.h"
#include "tests/bench/bench.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"
#include "tests/fights/random_fights.h"
#include "tests/trials/trial_waves.h"

using namespace Varnholt;

constexpr int second = 60, minute = 60 * second;  // frames

/// Five Arthurs with all their skills against 300 monsters, every fifth a shaman, on the island with its screen.
/// Whoever dies is replaced at once; the heroes never fall, and are steered a little way every few seconds. Without a
/// window nothing is drawn: what is left is the simulation.
class BigFight {
public:
  /// A whole battle is a stage of the campaign in the battle scene: the scripted player steers and picks cards, and
  /// ultimates have their banners.
  explicit BigFight(bool isWholeBattle = false) : isWholeBattle(isWholeBattle) {
    Files::SetPersistent(Files::Temporary() + "/fight_bench" + std::to_string(getpid()));
    Window::Resize({1080, 1920});
    Time::SetFixedFrame(1.0f / second);
    SeedRandom(1);
    GetAsset<LayerTable>("layers");
    LoadScene("CampaignTest");
    RunUntil(BattleController::IsGamePlaying);
    TrialWaves::instance->SetRunning(false);
    CoreData::Instance()->globalData.isOffUltimateBanner = !isWholeBattle;
    if (isWholeBattle)
      EnterBattle();
    else
      BattleProgressUI::Current()->SetEnabled(false);  // no offer stops the game
    Task<> gathering = Gather();
    RunUntil([&] { return gathering.IsDone(); });
    Run((isWholeBattle ? 2 : 10) * second);
  }
  ~BigFight() {
    player.Rest();
    CloseAll();
    Files::Delete(Files::Persistent());
  }

  void Frame() {
    while (living < monsters) Spawn();
    for (const auto& hero : BattleController::ListHeroesAll())
      if (hero->characterHeath->GetCurrentHpPercentage() < 0.5f) hero->RecoverHP(1);
    isWholeBattle ? player.Act() : Steer();
    RunFrame();
    if (Time::Scale() > 0 && ++frames % (20 * second) == 0) MakeSureTheyFight();
  }
  void Run(int count) {
    for (; count > 0; --count) Frame();
  }

private:
  static constexpr int monsters = 300;
  static inline const std::string soldier = "monsters/bone_soldier", shaman = "monsters/shaman";

  static void RunUntil(const std::function<bool()>& holds) {
    for (int i = 0; !holds(); ++i, RunFrame())
      if (i > minute) throw std::runtime_error("the fight doesn't begin");
  }

  static void EnterBattle() {
    const DataRound endless{.mapType = CampaignMapType::Survival, .mapName = "Survival_level_1", .matchTime = 3000};
    ServiceContainer::instance->campaignData->levelData = {{.level = 0, .levelData = {{endless}}},
                                                           {.level = 1, .levelData = {{endless}}}};
    Qov::QovApp::Instance().profile->UpdateCurrentRpg(1, 0);  // the first chapter begins with a story
    SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr);
    RunUntil([] { return !TrialWaves::instance && BattleController::IsGamePlaying(); });
  }

  /// Each hero wears another whole set of gear: those that have the most to do.
  static void Dress(const std::vector<Ref<BaseHeroController>>& heroes) {
    constexpr std::array sets = {"flame_cloak", "thorn_bush", "flying_sword", "ice_break", "chain_lightning"};
    for (size_t i = 0; i < sets.size(); ++i)
      GearSubEffectManager::Instance()->AddEffect(sets.at(i), heroes.at(i).Get());
  }

  Task<> Gather() const {
    BattleHeroFactory& factory = CharacterGroupController::instance->GetBattleHeroFactory();
    for (int id : {2, 3, 1, 2}) co_await factory.AddHeroToTeamInCheat(id);
    factory.SetAgentState(true);
    for (const auto& hero : factory.ListHeroes()) {
      hero->UnlockSkill1(), hero->UnlockSkill2(), hero->UnlockSkill3(), hero->UnlockUltimate();
      hero->characterHeath->SetHP(1e5f, 1e5f);
    }
    if (isWholeBattle) Dress(factory.ListHeroes());
    co_await EnemySpawner::instance->Register({{{soldier, monsters}, {shaman, monsters / 4}}});
  }

  /// Its pool is there, so nothing waits.
  Task<> Spawn() {
    ++living;
    Node* copy = co_await EnemySpawner::instance->SpawnEnemy(++spawned % 5 ? soldier : shaman, true);
    Vec3 center = BattleController::instance->GetHeroesCenterPoint();
    Vec3 place = center + TurnAbout(up, engineRandom.Float(0, 360)) * forward * 13.0f;
    auto* monster = copy->Get<BaseMonster>();
    monster->InitOnSpawn(NearestGround(place, 30).value_or(center), LookRotation(center - place));
    monster->Init(
        false, 1, nullptr, [this](BaseMonster&) { --living; }, &BattleController::ListHeroesAll(), true, nullptr);
  }

  /// For one second in five, towards a place near the middle of the island.
  void Steer() {
    const Vec2 thumb{540, 400};
    const int moment = frames % (5 * second);
    if (moment == 0) Fingers::Press(0, thumb);
    if (moment == second) Fingers::Lift(0);
    if (moment != 1) return;
    Vec3 center = BattleController::instance->GetHeroesCenterPoint();
    Fingers::Move(0, thumb + glm::normalize(engineRandom.InDisc() * 10.0f - Vec2(center.x, center.z)) * 200.0f);
  }

  void MakeSureTheyFight() {
    int before = std::exchange(kills, BattleController::instance->KillCount());
    if (kills < before + 20 || CharacterGroupController::instance->GetNumHeroAlive() != 5)
      throw std::runtime_error("the fight has stopped");
  }

  const bool isWholeBattle;
  ScriptedPlayer player;
  int frames = 0, living = 0, spawned = 0, kills = 0;
};

BENCH(fight_300_ms) {
  BigFight fight;
  return Bench::MedianMs(minute, [&] { fight.Frame(); });
}
BENCH(fight_300_worst_ms) {
  BigFight fight;
  return Bench::WorstMs(minute, [&] { fight.Frame(); });
}

/// Of a frame, once everything has been used before.
BENCH(fight_300_allocations) {
  BigFight fight;
  fight.Run(minute);
  long before = Bench::Allocations();
  fight.Run(minute);
  return double(Bench::Allocations() - before) / minute;
}

/// Of the memory in use, in the ten minutes that follow the first two.
BENCH(fight_300_growth_kb) {
  auto inUse = [] { return double(GetMemoryUse().used) / 1024; };
  BigFight fight;
  fight.Run(2 * minute);
  double before = inUse();
  fight.Run(10 * minute);
  return inUse() - before;
}

/// Every frame of its first minute of game time, in ascending order; with those in which the time stands, or without.
static std::vector<double> FramesOfBattleMs(bool withStops) {
  BigFight battle(true);
  std::vector<double> times;
  int offers = 0, banners = 0;
  for (const double end = Time::Game() + 60; Time::Game() < end;) {
    const auto begin = std::chrono::steady_clock::now();
    battle.Frame();
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
    if (withStops || Time::Scale() == 1) times.push_back(took.count());
    offers += BattleUIManager::IsShowingLevelUpPanel();
    banners += HeroUtilSkillActionPanel::IsShowingHeroUtilsPanel();
    if (times.size() > 10 * minute) throw std::runtime_error("the battle stands");
  }
  if (offers == 0 || banners == 0) throw std::runtime_error("the battle had no offer, or no banner");
  std::ranges::sort(times);
  return times;
}

BENCH(battle_300_ms) {
  const std::vector<double> times = FramesOfBattleMs(false);
  return times[times.size() / 2];
}
/// As many frames count as the worst as there are in a hundredth of that minute: the stops don't thin them out.
BENCH(battle_300_worst_ms) {
  const std::vector<double> times = FramesOfBattleMs(true);
  return times[times.size() - minute / 100];
}

static bool areLabelsShown = false;
static const AtPhase showLabels(Phase::Late, [] {
  if (areLabelsShown) BuildingDataRenderer::Instance()->Render();
});

/// Ten towers in sight of the camera, each with its label.
static void Fortify() {
  static const BuildingConfig config{.health = 300, .level = 2, .attackDamage = 12.5f};
  const Vec3 center = BattleController::instance->GetHeroesCenterPoint();
  for (int i = 0; i < 10; ++i) {
    auto& tower = *NewNode("Tower")->Add<BaseBuilding>();
    tower.node->SetPosition(center + TurnAbout(up, float(i) * 36) * forward * 3.0f);
    tower.Init(i, 1, 2, &config);
  }
}

/// Of the processor's time, all on this thread: so whatever else runs on the machine counts little.
static double DrawnFrameMs() {
  const std::clock_t begin = std::clock();
  RunFrame();
  Window::PixelAt({0, 0});  // comes when all of it is drawn
  return double(std::clock() - begin) * 1000 / CLOCKS_PER_SEC;
}

static double MedianOf(std::vector<double> values) {
  std::ranges::sort(values);
  return values[values.size() / 2];
}

/// At this moment, which stands still: so frames with all that developers read differ from the others in nothing else.
static double OverlaysNowMs() {
  constexpr int turns = 8, framesOfTurn = 3;
  std::array<std::vector<double>, 2> times;
  for (int turn = 0; turn < 2 * turns; ++turn) {
    const bool isShown = turn % 2;
    MarketingHelp::instance->hideUI = !isShown;
    DrawnFrameMs();  // what has changed is laid out anew
    for (int i = 0; i < framesOfTurn; ++i) times[isShown].push_back(DrawnFrameMs());
  }
  for (const char* text : {"HP:...", "Speed:...", "Fast Time", "RAM Usage:..."})
    if (!IsTextOnScreen(text)) throw std::runtime_error("it doesn't show: " + std::string(text));
  return MedianOf(times[1]) - MedianOf(times[0]);
}

/// What all that developers read adds to a frame of that battle.
static double OverlaysMs(Int2 screen) {
  constexpr int moments = 11;
  setenv("LP_NUM_THREADS", "0", true);
  if (!Window::Open({"", screen, true})) throw std::runtime_error("nothing can be drawn");
  Window::SetWatched(false);
  SetQuality(Quality::Low());
  SetDeveloperRun(true);
  std::vector<double> added;
  {
    BigFight battle(true);
    Window::Resize(screen);
    Fortify();
    Find<DebugMenu>()->Expand();
    areLabelsShown = true;
    for (int tries = 0; added.size() < moments; ++tries) {
      if (tries > 10 * moments) throw std::runtime_error("the battle stands");
      battle.Run(2 * second);
      if (Time::Scale() != 1) continue;  // an offer lies over it
      GameHelper::PauseGlobal(*BattleController::instance);
      Window::SetWatched(true);
      added.push_back(OverlaysNowMs());
      Window::SetWatched(false);
      GameHelper::ResumeGlobal(*BattleController::instance);
    }
  }
  areLabelsShown = false;
  SetDeveloperRun(false);
  return MedianOf(added);
}

/// The picture is so small that filling it costs nothing, as where a graphics processor does it.
BENCH(dev_overlays_ms) { return OverlaysMs({54, 96}); }
/// By the software renderer, with every pixel.
BENCH(dev_overlays_540_ms) { return OverlaysMs({540, 960}); }

/// From the switch to the first frame of play, the first time after a start. The waits of the loading screen and of
/// "fight" pass as fast as their frames can be run; the picture is so small that filling it costs nothing.
BENCH(battle_load_ms) {
  Testbed game("--player beginner --size 54x96");
  game.Do("wait Heroes 60\npass 2");
  Qov::QovApp::Instance().profile->UpdateCurrentRpg(1, 0);
  const auto begin = std::chrono::steady_clock::now();
  SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr);
  if (!game.RunUntil(BattleController::IsGamePlaying, 30)) throw std::runtime_error("the battle doesn't begin");
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

/// No measure of speed: `./bench fight_digest` and, after ./test, `build/test/tests/benches fight_digest` agree.
BENCH(fight_digest) { return DigestOfFights(); }
