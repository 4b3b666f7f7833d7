/// How many units a building sends out, and which.
#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

struct BuildingConfig;

/// Templates of units, each once, and how often each comes.
struct MonsterSpawnRateConfig {
  std::vector<std::string> monsters;
  std::vector<int> weights;

  Map<std::string, int> GetDictRateSpawn() const;
  void SetupRemote(const Map<std::string, int>& rates);

  FIELDS(MonsterSpawnRateConfig, monsters, weights)
};

/// One for each kind of building, which writes the values of its level into it. Metres and seconds.
class SpawnerConfig : public Asset {
public:
  float spawnRadius = 0, spawnInterval = 0;
  float minMoveZoneRadius = 0, maxMoveZoneRadius = 0;
  int maxCreep = 20;   // alive at once
  int countSpawn = 5;  // in a wave
  int spawnLevel = 1;

  void Take(const BuildingConfig& config);
  Vec3 RandomSpawnPosition(Vec3 building) const;
  Vec3 RandomMovePosition(Vec3 building) const;

private:
  FIELDS(SpawnerConfig, spawnRadius, spawnInterval, minMoveZoneRadius, maxMoveZoneRadius, maxCreep, countSpawn,
         spawnLevel)
};

}  // namespace Varnholt
