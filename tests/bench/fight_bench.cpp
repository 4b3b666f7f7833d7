#include <malloc.h>
#include <unistd.h>

#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/data/saves/core_data.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "tests/bench/bench.h"
#include "tests/fights/random_fights.h"
#include "tests/trials/trial_waves.h"

using namespace Varnholt;

constexpr int second = 60, minute = 60 * second;  // frames

/// Five Arthurs with all their skills against 300 monsters, every fifth a shaman, on the island with its screen.
/// Whoever dies is replaced at once; the heroes never fall, and are steered a little way every few seconds. Without a
/// window nothing is drawn: what is left is the simulation.
class BigFight {
public:
  BigFight() {
    Files::SetPersistent(Files::Temporary() + "/fight_bench" + std::to_string(getpid()));
    Window::Resize({1080, 1920});
    Time::SetFixedFrame(1.0f / second);
    SeedRandom(1);
    GetAsset<LayerTable>("layers");
    LoadScene("CampaignTest");
    RunUntil(BattleController::IsGamePlaying);
    TrialWaves::instance->SetRunning(false);
    CoreData::Instance()->globalData.isOffUltimateBanner = true;  // it would stop the game
    BattleProgressUI::Current()->SetEnabled(false);               // and so would each level, for its cards
    Task<> gathering = Gather();
    RunUntil([&] { return gathering.IsDone(); });
    Run(10 * second);
  }
  ~BigFight() {
    CloseAll();
    Files::Delete(Files::Persistent());
  }

  void Frame() {
    while (living < monsters) Spawn();
    for (const auto& hero : BattleController::ListHeroesAll())
      if (hero->characterHeath->GetCurrentHpPercentage() < 0.5f) hero->RecoverHP(1);
    Steer();
    RunFrame();
    if (++frames % (20 * second) == 0) MakeSureTheyFight();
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

  static Task<> Gather() {
    BattleHeroFactory& factory = CharacterGroupController::instance->GetBattleHeroFactory();
    for (int id : {2, 3, 1, 2}) co_await factory.AddHeroToTeamInCheat(id);
    factory.SetAgentState(true);
    for (const auto& hero : factory.ListHeroes()) {
      hero->UnlockSkill1(), hero->UnlockSkill2(), hero->UnlockSkill3(), hero->UnlockUltimate();
      hero->characterHeath->SetHP(1e5f, 1e5f);
    }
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
  auto inUse = [] { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / 1024; };
  BigFight fight;
  fight.Run(2 * minute);
  double before = inUse();
  fight.Run(10 * minute);
  return inUse() - before;
}

/// No measure of speed: `./bench fight_digest` and, after ./test, `build/test/benches fight_digest` print the same.
BENCH(fight_digest) { return DigestOfFights(); }
