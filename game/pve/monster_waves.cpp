/*
 * Runs a battle as a series of monster waves. Begin prepares the ground, the pools and the heroes,
 * then SetRunning starts Run, which plays one wave at a time through Fight and rewards the squad
 * in between. Monsters arrive asynchronously, so each is counted as unsent, coming, living or
 * beaten in turn, and a wave is over only when nobody is coming or living. SetRunning(false) may
 * cut in anywhere; `sweeps` tells late arrivals that their wave is gone.
 */
#include "game/pve/monster_waves.h"

#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

// Seconds.
constexpr float firstWaveDelay = 0.6f, warning = 0.9f, afterLastBlow = 0.7f;
constexpr float packDepth = 2;  // metres from its first row to its last
constexpr int sidesTried = 12;
constexpr float anywhere = 100;  // metres

static CharacterGroupController& Squad() { return *CharacterGroupController::instance; }
static Vec3 SquadCenter() { return BattleController::instance->GetHeroesCenterPoint(); }
static Vec3 Toward(float degrees) { return TurnAbout(up, degrees) * forward; }

// ---- the start

Task<> MonsterWaves::Begin() {
  ground->Build();
  Squad().ForceSetCamFollowTarget(node->Position());
  co_await FillPools();
  // Also ends when this object dies, since the wait might otherwise never finish; the next line
  // then leaves.
  co_await Until([this] { return !IsAlive() || Squad().GetBattleHeroFactory().Initialized(); });
  if (!IsAlive()) co_return;
  Squad().SetStartPos(node->Position());
  co_await Squad().GetBattleHeroFactory().CheckAndShowAllHero();
  if (!IsAlive()) co_return;
  for (const Ref<BaseHeroController>& hero : Squad().ListHeroesAll()) hero->LoadHeroGearSetEffect();
  Squad().ToggleAttackChecker(true);
  BattleController::instance->ChangeToPlaying();
  SetRunning(true);
}

/// With enough of each kind for the wave that has most of it.
Task<> MonsterWaves::FillPools() {
  MonsterPoolConfig pools;
  for (const MonsterWave& wave : config->waves) {
    Map<std::string, int> inWave;
    for (const MonsterPack& pack : wave.packs) {
      int& size = pools.dictMonsterSizes[pack.monster];
      // Sums the packs of one kind within a wave and keeps the largest sum: packs of 3 and 5 need
      // 8, and a later wave with 4 leaves it at 8.
      size = std::max(size, inWave[pack.monster] += pack.count);
    }
  }
  return EnemySpawner::instance->Register(std::move(pools));
}

void MonsterWaves::SetRunning(bool on) {
  // Stores the new state and leaves if it is the old one, so a second start can't set off a second
  // Run.
  if (std::exchange(isRunning, on) == on) return;
  if (on) return void(StartRoutine(Run()));
  StopAllRoutines();
  // A Spawn may still be waiting for its copy; the changed number makes it hand that copy back.
  ++sweeps;
  EnemySpawner::instance->KillAllOnEndGame();
}

// ---- wave after wave

Routine MonsterWaves::Run() {
  co_await Seconds(firstWaveDelay);
  // Begins at 1 the first time. After a stop the number is still there, so the interrupted wave is
  // played again.
  for (number = std::max(number, 1);; ++number) {
    // With 5 waves, number 3 gives index 2, and number 7 gives 7 - 1 - 2 = 4, the last wave once
    // more.
    const MonsterWave& wave = config->waves[size_t(number - 1 - ExtraWaves())];
    co_await Until(BattleController::IsGamePlaying);
    co_await Fight(wave);
    co_await Seconds(afterLastBlow);
    co_await Until(BattleController::IsGamePlaying);
    // An endless battle has a Total of 0, which the number never equals.
    if (number == Total()) co_return BattleController::instance->CallEndGame();
    // Repetitions of the last wave bring healing but no gift.
    Reward(ExtraWaves() > 0 ? WaveGift::None : wave.gift);
    co_await Seconds(config->breather);
  }
}

Routine MonsterWaves::Fight(const MonsterWave& wave) {
  std::vector<MonsterPack> packs = wave.packs;
  unsent = beaten = 0;
  // Scales a copy, so the config keeps its own counts for the next time. The sum is ready before
  // waveBegins, whose listeners may ask for Progress.
  for (MonsterPack& pack : packs) unsent += pack.count = CountOf(pack);
  waveBegins();
  co_await Seconds(warning);
  for (const MonsterPack& pack : packs) {
    // Waits at most `after` seconds, and not at all on an empty field.
    for (float waited = 0; waited < pack.after && !IsFieldClear(); waited += Time::Frame()) co_await NextFrame();
    co_await Until(BattleController::IsGamePlaying);
    unsent -= pack.count;
    Send(pack);
  }
  co_await Until([this] { return IsFieldClear(); });
}

int MonsterWaves::ExtraWaves() const { return std::max(number - int(config->waves.size()), 0); }

int MonsterWaves::CountOf(const MonsterPack& pack) const {
  float bySquad = 1 + config->morePerHero * float(Squad().ListHeroesAll().size() - 1);
  float byRepeats = 1 + config->morePerExtraWave * float(ExtraWaves());
  // A pack of 4 against 3 heroes with morePerHero 0.5 doubles to 8; two repetitions at 0.25 each
  // make it 12. Fractions are dropped.
  return int(float(pack.count) * bySquad * byRepeats);
}

float MonsterWaves::Progress() const {
  // With 3 beaten, 4 unsent, 1 coming and 2 living it is 3 / 10. The test for beaten also avoids 0
  // / 0.
  return beaten > 0 ? float(beaten) / float(beaten + unsent + coming + int(living.size())) : 0;
}

void MonsterWaves::Reward(WaveGift gift) {
  for (const Ref<BaseHeroController>& hero : Squad().ListHeroesAll()) {
    switch (gift) {
      case WaveGift::None:
        break;
      case WaveGift::Skill1:
        hero->UnlockSkill1();
        break;
      case WaveGift::Skill2:
        hero->UnlockSkill2();
        break;
      case WaveGift::Skill3:
        hero->UnlockSkill3();
        break;
      case WaveGift::Ultimate:
        hero->UnlockUltimate(), hero->ForceRefreshUltimate();
        break;
    }
    // Fallen heroes still learn the skill above, but get no healing.
    if (hero->IsDead()) continue;
    hero->RecoverHP(config->healing);
    if (gift != WaveGift::None) hero->ShowAppearVFX();
  }
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->CollectAllOrbs();
  waveBeaten(gift);
}

// ---- monsters

/// By chance, but never toward the sea: a monster would be washed up beside the squad.
static float SideWithGround(Vec3 center, float distance, float wished) {
  // Tries 12 sides, 30 degrees apart. If none has ground, the angle has come full circle and the
  // wished side is returned.
  for (int tried = 0; tried < sidesTried; ++tried, wished += 360.0f / sidesTried)
    if (IsOnGround(center + Toward(wished) * distance)) break;
  return wished;
}

void MonsterWaves::Send(const MonsterPack& pack) {
  const Vec3 center = SquadCenter();
  const float middle = SideWithGround(center, config->distance + packDepth, engineRandom.Float(0, 360));
  for (int i = 0; i < pack.count; ++i) {
    float distance = config->distance + engineRandom.Float(0, packDepth);
    // Spreads the pack evenly about its middle: 3 monsters over 60 degrees stand at -20, 0 and 20.
    float side = SideWithGround(center, distance, middle + pack.arc * ((float(i) + 0.5f) / float(pack.count) - 0.5f));
    Spawn(pack.monster, NearestGround(center + Toward(side) * distance, anywhere).value_or(center));
  }
}

// Takes key and place by value, because they are needed after the wait.
Task<> MonsterWaves::Spawn(std::string key, Vec3 place) {
  const int sweepsBefore = sweeps;
  ++coming;
  Node* copy = co_await EnemySpawner::instance->EnqueueSpawnRequest(key);
  if (!IsAlive()) co_return;
  --coming;
  if (sweeps != sweepsBefore || BattleController::IsGameEnd())
    co_return EnemySpawner::instance->DespawnEnemy(key, *copy);

  auto* monster = copy->Get<BaseMonster>();
  auto onRemove = [waves = Ref<MonsterWaves>(this)](BaseMonster& dead) {
    // erase returns 0 for a monster no longer in the list, so none is counted twice.
    if (waves) waves->beaten += int(std::erase(waves->living, Ref<BaseMonster>(&dead)));
  };
  monster->InitOnSpawn(place, LookRotation(Flat(SquadCenter() - place)));
  // The level is 1 during the listed waves and one higher with each repetition.
  monster->Init(false, 1 + ExtraWaves(), nullptr, onRemove, &Squad().ListHeroesAll(), true, nullptr);
  living.push_back(monster);
}

}  // namespace Varnholt
