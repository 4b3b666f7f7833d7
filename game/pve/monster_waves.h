#pragma once
#include "engine/assets/asset.h"
#include "engine/events/event.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class NavSurface;
}

namespace Varnholt {

class BaseMonster;

/// What every hero learns when a wave is beaten.
ENUM(WaveGift, None, Skill1, Skill2, Skill3, Ultimate)

/// Monsters of one kind that appear together, some way from the squad.
struct MonsterPack {
  std::string monster;  // key of its template
  int count = 1;        // against one hero
  float after = 0;      // seconds after the pack before it; sooner when nobody is left
  float arc = 60;       // degrees that it takes up around the squad
  FIELDS(MonsterPack, monster, count, after, arc)
};

struct MonsterWave {
  std::vector<MonsterPack> packs;
  WaveGift gift = WaveGift::None;
  FIELDS(MonsterWave, packs, gift)
};

class MonsterWavesConfig : public Asset {
public:
  std::vector<MonsterWave> waves;
  float distance = 8;          // metres from the squad at which monsters appear
  float breather = 3;          // seconds between two waves
  float healing = 0;           // share of their health that heroes get back after each
  float morePerHero = 0;       // share of monsters that each further hero adds
  float morePerExtraWave = 0;  // and each repetition of the last wave, which is also a level higher
  FIELDS(MonsterWavesConfig, waves, distance, breather, healing, morePerHero, morePerExtraWave)
};

/// A battle on open ground: lets the squad in where its object stands, and sends wave after wave until the last is
/// beaten.
class MonsterWaves : public FastSingleton<MonsterWaves> {
public:
  Event<> waveBegins;
  Event<WaveGift> waveBeaten;  // except the last of all

  /// From 1; 0 before the first.
  int Number() const { return number; }
  /// 0 when they never end.
  int Total() const { return isEndless ? 0 : int(config->waves.size()); }
  /// The share of this wave that is beaten.
  float Progress() const;
  const std::vector<Ref<BaseMonster>>& Living() const { return living; }

  /// Besides those of the waves; the count is taken as it stands.
  void Send(const MonsterPack& pack);
  /// Off, all monsters go. On again, the same wave begins anew.
  void SetRunning(bool on);
  bool IsRunning() const { return isRunning; }

  void OnStart() override { Begin(); }

private:
  Task<> Begin();
  Task<> FillPools();
  Routine Run();
  Routine Fight(const MonsterWave& wave);
  void Reward(WaveGift gift);
  int ExtraWaves() const;
  int CountOf(const MonsterPack& pack) const;
  Task<> Spawn(std::string key, Vec3 place);
  bool IsFieldClear() const { return living.empty() && coming == 0; }

  Ref<MonsterWavesConfig> config;
  Ref<NavSurface> ground;
  bool isEndless = false;
  FIELDS(MonsterWaves, config, ground, isEndless)

  std::vector<Ref<BaseMonster>> living;
  int number = 0;
  int unsent = 0, coming = 0, beaten = 0;  // monsters of this wave
  int sweeps = 0;
  bool isRunning = false;
};

}  // namespace Varnholt
