/*
 * Measures whole fights frame by frame: squads among 300 monsters, single bosses, and how much
 * longer a skill's first cast takes than its second. HeroesOnRange loads the scene and gathers the
 * heroes, and its Frame heals them before it runs the game. SquadInCrowd builds on it and replaces
 * fallen monsters before each frame. Controllers and settings are global, so a fight has to end
 * before the next one is set up in the same process.
 */
#include <unistd.h>

#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/data/saves/core_data.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/crabs/crab.h"
#include "game/roguelike/cards/card_db.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"
#include "tests/trials/dummies.h"
#include "tests/trials/hero_cheats.h"

using namespace Varnholt;

using Kinds = std::vector<std::string>;

// The condition is tested before each frame, so one that already holds costs no frame. At 60
// frames a second of game time it gives up after about a minute.
static void RunUntil(const std::function<bool()>& holds) {
  for (int i = 0; !holds(); ++i, RunFrame())
    if (i > 3600) throw std::runtime_error("the fight doesn't begin");
}

/// The shooting range with these heroes, who never fall. Without a window nothing is drawn.
class HeroesOnRange {
public:
  HeroesOnRange(const std::vector<int>& ids, int level) {
    // The process number keeps the saves of two runs apart. The destructor deletes this folder.
    Files::SetPersistent(Files::Temporary() + "/heroes_bench" + std::to_string(getpid()));
    Window::Resize({1080, 1920});
    // With a fixed step, 3600 frames are a minute of game time however slow the machine is.
    Time::SetFixedFrame(1 / 60.0f);
    SeedRandom(1);
    GetAsset<LayerTable>("layers");
    LoadScene("hero_range");
    RunUntil(BattleController::IsGamePlaying);
    CoreData::Instance()->globalData.isOffUltimateBanner = true;
    BattleProgressUI::Current()->SetEnabled(false);  // no offer stops the game
    const Task<> gathering = TrialSquad::Bring(ids, level);
    RunUntil([&] { return gathering.IsDone(); });
  }
  // The scene is closed before its folder is deleted, so whatever closing might still write there
  // goes too.
  ~HeroesOnRange() {
    CloseAll();
    Files::Delete(Files::Persistent());
  }

  // Healing comes before the frame, so damage can't add up over several: only a single frame that
  // takes all of a hero's health could fell him.
  void Frame() {
    for (const auto& hero : BattleController::ListHeroesAll()) hero->characterHeath->hp = hero->characterHeath->maxHp;
    RunFrame();
  }
};

/// They have every card that is theirs, and 300 monsters around them.
class SquadInCrowd {
public:
  // Cards come first, then room for the monsters, then a warm-up that fills the field before
  // anybody measures.
  explicit SquadInCrowd(const std::vector<int>& ids, const Kinds& kinds = {"bone_soldier"})
      : heroes(ids, 10), kinds(kinds) {
    // A card is taken once, as soon as one hero of the squad can use it, however many others could
    // too.
    for (const Ref<BaseCard>& card : GetAsset<CardDB>("cards").HeroCards())
      if (std::ranges::any_of(BattleController::ListHeroesAll(), [&](auto& hero) { return card->CanApply(*hero); }))
        TakeCard(*card);
    MonsterPoolConfig pools;
    // The extra one makes up for rounding down. One kind gets 301 places, and 15 kinds get 300 /
    // 15 + 1 = 21 each.
    for (const std::string& kind : kinds) pools.dictMonsterSizes[KeyOf(kind)] = monsters / int(kinds.size()) + 1;
    const Task<> pooling = EnemySpawner::instance->Register(pools);
    RunUntil([&] { return pooling.IsDone(); });
    // Ten seconds of game time. These frames count in Frame too, so its first check comes 600
    // frames after the constructor ends.
    for (int i = 0; i < 600; ++i) Frame();
  }

  // Spawn has to raise the number of the living before it first waits. If it did so afterwards,
  // this loop would go on ordering monsters without end.
  void Frame() {
    while (living < monsters) Spawn();
    heroes.Frame();
    if (++frames % 1200 == 0) MakeSureTheyFight();
  }

private:
  // A fight that stands still would look cheap, so it must bring at least 20 kills in 1200 frames,
  // which are 20 seconds of game time. The exchange stores the new count and hands back the one
  // from the check before.
  void MakeSureTheyFight() {
    const int before = std::exchange(kills, BattleController::instance->KillCount());
    if (kills < before + 20) throw std::runtime_error("the fight has stopped");
  }

  static constexpr int monsters = 300;
  static std::string KeyOf(const std::string& kind) { return "monsters/" + kind; }

  // Brings one monster to a random point on a circle of 13 around the heroes. Its callback lowers
  // the number of the living, and the next Frame then orders a replacement.
  Task<> Spawn() {
    ++living;
    // The kinds take turns: of 15 kinds, spawns 0, 15 and 30 are the same one. The reference
    // outlasts the wait below because the list belongs to this object and is constant.
    const std::string& kind = kinds[size_t(spawned++) % kinds.size()];
    Node* copy = co_await EnemySpawner::instance->SpawnEnemy(KeyOf(kind), true);
    // Asked for after the wait, since the heroes may have moved meanwhile.
    const Vec3 center = BattleController::instance->GetHeroesCenterPoint();
    const Vec3 place = center + TurnAbout(up, engineRandom.Float(0, 360)) * forward * 13.0f;
    auto* monster = copy->Get<BaseMonster>();
    // Where no ground is found near the point on the circle, the monster starts at the heroes'
    // center instead.
    monster->InitOnSpawn(NearestGround(place, 30).value_or(center), LookRotation(center - place));
    monster->Init(
        false, 1, nullptr, [this](BaseMonster&) { --living; }, &BattleController::ListHeroesAll(), true, nullptr);
    if (auto* crab = dynamic_cast<Crab*>(monster)) crab->SetIsSleep(false);
  }

  // Declared first, so that the scene is there before the rest is set up, and is closed last.
  HeroesOnRange heroes;
  const Kinds kinds;
  int living = 0, frames = 0, kills = 0, spawned = 0;
};

/// By far the most bodies in the air of all squads.
static const std::vector<int> costliestSquad{3, 12, 13};

BENCH(heroes_300_ms) {
  SquadInCrowd fight(costliestSquad);
  return Bench::MedianMs(3600, [&] { fight.Frame(); });
}
BENCH(heroes_300_worst_ms) {
  SquadInCrowd fight(costliestSquad);
  return Bench::WorstMs(3600, [&] { fight.Frame(); });
}

static const Kinds menagerie{"chopping_bone", "cross_bone", "footman",  "crossbowman",     "kaboone",
                             "harpy",         "lich",       "crab",     "crab_captain",    "rhino",
                             "sand_blader",   "sandworm",   "stranger", "kaboone_thrower", "octopus_mimic"};

/// With all their shots, bombs and marks.
BENCH(menagerie_300_ms) {
  SquadInCrowd fight({1, 2, 3, 10, 11}, menagerie);
  return Bench::MedianMs(3600, [&] { fight.Frame(); });
}
BENCH(menagerie_300_worst_ms) {
  SquadInCrowd fight({1, 2, 3, 10, 11}, menagerie);
  return Bench::WorstMs(3600, [&] { fight.Frame(); });
}

static const Kinds bosses{"chopping_bone_boss", "sand_blader_boss", "sand_blader_mega", "rhino_boss",
                          "shaman_boss",        "shaman_mega",      "lich_boss",        "griffin",
                          "sandworm_boss",      "kabone",           "assassin_boss",    "harpy_boss",
                          "cross_bone_boss",    "dancing_bone_boss"};

/// Milliseconds of each frame of a fight through all phases, from the boss's first step on.
static std::vector<double> FramesAgainst(const std::string& kind) {
  // Returns the times in ascending order, which the callers rely on when they pick one by its
  // rank.
  HeroesOnRange heroes({1, 2, 10}, 26);
  const Task<> coming = Dummies::InstanceSafe()->SendFoes("monsters/" + kind, 1, 1);
  RunUntil([&] { return coming.IsDone(); });
  // The newest monster is at the end of the list, so this has to come right after the boss has
  // arrived.
  const Ref<BaseMonster> boss = BattleController::instance->listMonsters.back();
  std::vector<double> times;
  // Three stretches of 1500 timed frames give 4500 times. Each stretch also begins with 151 frames
  // that SortedMs runs untimed.
  for (const float health : {1.0f, 0.6f, 0.25f}) {
    boss->characterHeath->hp = boss->characterHeath->maxHp * health;
    for (const double time : Bench::SortedMs(1500, [&] {
           // Keeps the boss alive and near the share of health under test. With 1000 health and a
           // share of 0.6 he starts at 600, and is lifted to 540 before any frame that would begin
           // with less.
           boss->characterHeath->hp = std::max(boss->characterHeath->hp, boss->characterHeath->maxHp * health * 0.9f);
           heroes.Frame();
         }))
      times.push_back(time);
  }
  // Each stretch comes sorted, but the three joined together are not.
  std::ranges::sort(times);
  return times;
}

/// Of the busiest boss.
BENCH(boss_frame_ms) {
  double busiest = 0;
  for (const std::string& kind : bosses) {
    const std::vector<double> times = FramesAgainst(kind);
    busiest = std::max(busiest, times[times.size() / 2]);
    if (std::getenv("TELL"))
      std::printf("%s: %.2f, %.2f\n", kind.c_str(), times[times.size() / 2], times[times.size() * 99 / 100]);
  }
  return busiest;
}
/// Of all bosses together.
BENCH(boss_frame_worst_ms) {
  std::vector<double> all;
  for (const std::string& kind : bosses)
    for (const double time : FramesAgainst(kind)) all.push_back(time);
  std::ranges::sort(all);
  // The time that 99 of 100 frames don't exceed: 14 bosses give 63000 times, and this is the one
  // at index 62370. A single hiccup therefore doesn't decide the result.
  return all[all.size() * 99 / 100];
}

constexpr int framesToBegin = 30;  // whatever is drawn for the first time in a run takes longer

/// In milliseconds, of the two seconds from its use.
static double LongestFrameOf(Testbed& game, int skill) {
  // The cast itself happens before the clock is read, so only the frames that follow it count.
  UseAtOnce(*BattleController::ListHeroesAll().at(0), skill);
  double longest = 0;
  for (int frame = 0; frame < 120; ++frame) {
    Window::SetWatched(true);
    // Time of this thread on the processor, so waiting doesn't lengthen a frame.
    const double begin = Bench::BusyMs();
    RunFrame();
    longest = std::max(longest, Bench::BusyMs() - begin);
  }
  game.RunFor(8);  // until nothing of it is left
  return longest;
}

/// By how much the longest frame of a skill's first cast is longer than that of its second one: the slowest of all
/// skills of all heroes.
BENCH(first_cast_extra_ms) {
  // Starting from 0, the result is never negative, even if every second cast is the slower one.
  double slowest = 0;
  for (const std::string& name : TrialSquad::Names()) {
    Testbed game("--scene hero_range --size 54x96");
    game.Do("heroes " + name + "\ndummies Ring\npass 2");
    Window::SetWatched(true);
    for (int i = 0; i < framesToBegin; ++i) RunFrame();
    for (int skill = 0; skill <= 4; ++skill) {
      // The first value is complete before the second is begun, so the order of the two casts is
      // certain.
      const double first = LongestFrameOf(game, skill), second = LongestFrameOf(game, skill);
      slowest = std::max(slowest, first - second);
      if (std::getenv("TELL")) std::printf("%s %d: %.2f %.2f\n", name.c_str(), skill, first, second), fflush(stdout);
    }
  }
  return slowest;
}
