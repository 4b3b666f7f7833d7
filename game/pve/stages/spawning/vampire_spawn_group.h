#pragma once
#include "game/pve/stages/spawning/base_spawn_group.h"

namespace Varnholt {

class BaseMonster;
class VampireGroup;

/// A swarm of bats at each of its points. It is cleared when the last bat has died, also of those that have left their
/// swarm.
class VampireSpawnGroup : public BaseSpawnGroup {
public:
  int numBat = 0;  // in a swarm
  std::vector<Ref<Node>> spawnPoints;
  std::vector<Ref<VampireGroup>> prefabs;  // one of them by chance
  float spawnDelay = 0;                    // seconds from its last death to the next group

  void Spawn() override;
  void StopSpawn() override { onGroupCleared = nullptr; }
  Map<std::string, int> GetDictMonsterSizes() const override;
  bool ValidateMap(const std::string& nameGroup) const override;
  std::vector<CacheRefRpgData> GetCollectData() const override;
  SpawnGroupDto ToSpawnDto() const override;
  void FromSpawnDto(const SpawnGroupDto& record, const CharacterIds& ids) override;

  void OnStart() override;

private:
  void OnBatDead(BaseMonster& bat);
  void CountBats() { tally.all = int(spawnPoints.size()) * numBat; }
  void ReportCleared();

  FIELDS(VampireSpawnGroup, numBat, spawnPoints, prefabs, spawnDelay)
};

}  // namespace Varnholt
