#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class NavSurface;
}

namespace Varnholt {

class BaseMonster;
class SpawnGroupManager;

/// Monsters of one kind that appear together, some way from the squad.
struct MonsterPack {
  std::string monster;  // key of its template
  int count = 1;
  float arc = 60;  // degrees that it takes up around the squad
  FIELDS(MonsterPack, monster, count, arc)
};

/// A fight without a run, a clock or an end: lets the squad in at once where its object stands, and puts spawn groups
/// around it.
class TrialWaves : public FastSingleton<TrialWaves> {
public:
  std::vector<MonsterPack> waves;  // each when the one before is beaten, round and round
  float distance = 7.5f;           // metres from the squad

  static std::vector<Ref<BaseMonster>> Living();
  /// Besides the waves.
  SpawnGroupManager& Send(const MonsterPack& pack);
  /// Off, all monsters go.
  void SetRunning(bool on);
  bool IsRunning() const { return isRunning; }

  void OnStart() override { Begin(); }

private:
  Task<> Begin();
  Routine Run();

  Ref<NavSurface> ground;
  FIELDS(TrialWaves, waves, distance, ground)

  bool isRunning = false;
};

}  // namespace Varnholt
