#pragma once
#include "game/core/helpers/weighted_array.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

/// A kind of monster that may come to a module.
struct NeutralSpawnEntry {
  AssetId<Node> reference;
  float chance = 1;     // beside the others
  int spawnLimit = 1;   // alive at once
  int castleLevel = 1;  // of the island, from which on it comes
  FIELDS(NeutralSpawnEntry, reference, chance, spawnLimit, castleLevel)
};

struct LoadedNeutralEntry {
  float chance = 0;
  int count = 0, limit = 0;  // alive at once
};

/// Sends wild monsters from the rim of its module at raiders who take too long. Their warning comes just before the
/// first wave, and there is no end to them.
class NeutralSpawner : public Component, public ISpawner {
public:
  float timeBeforeAutoStart = 0;  // seconds

  /// In a battle only, once the island stands.
  void Init(float time);
  /// Those that lie toward the next module, with +z, are left out.
  void SetSpawnPositions(const std::vector<Vec3>& positions);
  void StartSpawner();
  /// To one of the heroes.
  Vec3 GetRandomMovePosition() override;

  void OnStart() override;

private:
  Task<> LoadNeutrals();
  Routine IECountdownAutoStart();
  Routine IEStartSpawner();
  void SpawnNeutral();
  Task<> SendNeutral(std::string key);
  void OnMonsterDeath(const std::string& key);
  void CallEndGame();

  int spawnAmount = 1;     // draws in a wave
  float spawnDelay = 1;    // seconds from wave to wave
  float dotThreshold = 1;  // how far they may lie toward +z: from -1 for none to 1 for all
  std::vector<NeutralSpawnEntry> prefabs;
  FIELDS(NeutralSpawner, spawnAmount, spawnDelay, dotThreshold, prefabs)

  WeightedArray _ids;  // of the kinds that may still come
  Map<std::string, LoadedNeutralEntry> _loadedNeutrals;
  std::vector<Vec3> _spawnPoints;
  int castleLevel = 1;
  bool _hasStarted = false;
};

}  // namespace Varnholt
