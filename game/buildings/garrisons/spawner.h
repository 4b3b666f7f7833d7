#pragma once
#include "game/buildings/garrisons/base_spawner.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

class SpawnerVFXTrail;

/// What a spawner forgets between two lives.
struct SpawnerLife {
  bool isFirstWave = true, isForceFollowCharacter = false;
};

/// A house that sends out waves of units while a battle runs. On a stage they roam around it until it falls or its land
/// wakes; anywhere else they go for the squad at once.
class Spawner : public BaseSpawner, SpawnerLife {
public:
  int numMonsterSpawnAtStart = 0;
  bool isPause = false;  // no further wave begins
  std::vector<Ref<SpawnerVFXTrail>> trailsPool;
  std::function<void(BaseCharacterController&)> onSpawnDone;

  void SpawnEntity(Vec3 position);
  /// Nothing happens while all its trails are under way.
  void SpawnEntityByVFX(Vec3 target, std::function<void()> onComplete);

  Task<Map<std::string, int>> GetDictMonsterSizes() override;

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ApplyBuildingStats(const BuildingConfig& config) override;
  void FollowCharacter() override;
  void Remove(bool isForce) override;

  void OnEnable() override;

protected:
  std::optional<CharacterStasConfig> StatsOf(const BaseMonster& unit) const override;
  bool DoUnitsFollow() const override;
  void OnUnitSent(BaseMonster& unit) override;

private:
  Routine SendWaves();
  void SendNext();
  /// None while all are under way.
  SpawnerVFXTrail* FreeTrail() const;

  MonsterSpawnRateConfig monsterSpawnRateConfig;
  int idSpawn = -1;          // outside the campaign its units have the stats of this character; -1: their own
  bool spawnRandom = false;  // always their own
  Ref<Particles> spawnVFX;   // after each wave
  bool hasSpawnVFX = false;  // units fly to their places
  Ref<Node> freefireVFX;     // whenever one leaves
  FIELDS(Spawner, numMonsterSpawnAtStart, isPause, monsterSpawnRateConfig, idSpawn, spawnRandom, spawnVFX, hasSpawnVFX,
         trailsPool, freefireVFX)
};

class LichHouse : public Spawner {
  FIELDS(LichHouse)
};

class RhinoHouse : public Spawner {
  FIELDS(RhinoHouse)
};

}  // namespace Varnholt
