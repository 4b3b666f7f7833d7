/*
 * Holds the numbers by which a building sends out units, and draws random points around it from
 * them.
 */
#include "game/buildings/garrisons/spawner_config.h"

#include "engine/random/random.h"
#include "game/buildings/building_data_manager.h"
#include "game/core/helpers/vn_utils.h"

namespace Varnholt {

constexpr float groundForUnitsWithin = 10;  // metres

Map<std::string, int> MonsterSpawnRateConfig::GetDictRateSpawn() const {
  Map<std::string, int> rates;
  // Weights of a template listed twice add up, 2 and 3 to 5; entries without a partner in the
  // other list are left out.
  for (size_t i = 0; i < std::min(monsters.size(), weights.size()); ++i) rates[monsters[i]] += weights[i];
  return rates;
}

void MonsterSpawnRateConfig::SetupRemote(const Map<std::string, int>& rates) {
  monsters.clear(), weights.clear();
  for (const auto& [key, weight] : rates) monsters.push_back(key), weights.push_back(weight);
}

void SpawnerConfig::Take(const BuildingConfig& config) {
  spawnInterval = config.unitSpawnInterval;
  spawnRadius = config.unitSpawnRadius;
  minMoveZoneRadius = config.unitSpawnMinRadius;
  maxMoveZoneRadius = config.unitSpawnMaxRadius;
  maxCreep = config.unitSpawnMaxNo;
  countSpawn = config.unitSpawnNo;
  spawnLevel = config.unitSpawnLevel;
}

static Vec3 SomewhereWithin(float radius) {
  const Vec2 offset = engineRandom.InDisc() * radius;
  // The second axis of the disc becomes z, so the offset is level.
  return {offset.x, 0, offset.y};
}

Vec3 SpawnerConfig::RandomSpawnPosition(Vec3 building) const {
  return VNUtils::SampleNavMeshPosition(building + SomewhereWithin(spawnRadius), groundForUnitsWithin);
}

// The draw between the two radii sizes the disc; the point isn't moved onto the navmesh as a spawn
// position is.
Vec3 SpawnerConfig::RandomMovePosition(Vec3 building) const {
  return building + SomewhereWithin(engineRandom.Float(minMoveZoneRadius, maxMoveZoneRadius));
}

}  // namespace Varnholt
