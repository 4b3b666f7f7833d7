#pragma once
#include "engine/assets/text_asset.h"
#include "game/core/helpers/weighted_array.h"
#include "game/pve/stages/spawning/base_spawn_group.h"

namespace Varnholt {

class BaseBuilding;
class BaseMonster;
class IDamageable;

struct SpawnEntry {
  AssetId<Node> reference;
  float weight = 1;
  FIELDS(SpawnEntry, reference, weight)
};

struct GuaranteedSpawnEntry {
  AssetId<Node> reference;
  Ref<Node> point;
  bool hasMultiplePhases = false;
  Ref<TextAsset> bossPhasesConfigJson;
  FIELDS(GuaranteedSpawnEntry, reference, point, hasMultiplePhases, bossPhasesConfigJson)
};

/// Many spawn points in one line of content.
struct SpawnPatch {
  Vec2 at{0};  // x and z, from the group
  int count = 1;
  float ring = 0;  // its radius; without one they stand in a huddle
  FIELDS(SpawnPatch, at, count, ring)
};

/// A unit by chance on each of its points, and some that always come.
class SpawnGroup : public BaseSpawnGroup {
public:
  std::vector<Ref<Node>> spawnPoints;
  std::vector<SpawnPatch> patches;  // become further points when it wakes
  std::vector<SpawnEntry> spawnEntries;
  std::vector<GuaranteedSpawnEntry> guaranteedSpawnEntries;
  bool useRotation = false;                                  // of the points
  float spawnDelay = 0;                                      // seconds from its last death to the next group
  float spawnPointDelay = 0, guaranteedSpawnPointDelay = 0;  // seconds until the ground is marked

  void Spawn() override;
  void StopSpawn() override;
  Map<std::string, int> GetDictMonsterSizes() const override;
  bool ValidateMap(const std::string& nameGroup) const override;
  std::vector<CacheRefRpgData> GetCollectData() const override;
  SpawnGroupDto ToSpawnDto() const override;
  void FromSpawnDto(const SpawnGroupDto& record, const CharacterIds& ids) override;

  void OnWake() override { Prepare(); }

private:
  Task<> Prepare();
  void BuildLists();
  void MovePoints(const SpawnGroupDto& record);
  void RedesignGuaranteed(const SpawnGroupDto& record, const CharacterIds& ids);
  void AddPoints(const SpawnPatch& patch);
  Routine ListenForEnd();
  Routine SpawnUnit(Ref<Node> point, std::string key, float delay, Ref<TextAsset> config);
  void SetUp(BaseMonster& monster);
  void SetUp(BaseBuilding& building);
  void OnMonsterDeath(BaseMonster& monster);
  void OnBuildingDestroy(IDamageable*) { CountGone(); }
  void CountGone();
  void ReportCleared();
  void CallEndGame();

  FIELDS(SpawnGroup, spawnPoints, patches, spawnEntries, guaranteedSpawnEntries, useRotation, spawnDelay,
         spawnPointDelay, guaranteedSpawnPointDelay)

  WeightedArray _loadedPrefabs;  // by their keys
};

}  // namespace Varnholt
