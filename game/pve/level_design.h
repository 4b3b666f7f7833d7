/// What stands on the maps of the campaign and who comes there, as level designers export it.
#pragma once
#include "game/data/game_resource.h"

namespace Varnholt {

// Plain records for the level design of campaign maps, nested from LevelDesignWrapper down to
// single stats. FIELDS names the members of each that are serialized. Units placed in the scene
// extend the records of spawned ones by an idx and a placement, so FaultOf can check both kinds
// with the same code.
struct CustomCharacterBaseStatConfigDto {
  float hp = 0, dmg = 0;
  FIELDS(CustomCharacterBaseStatConfigDto, hp, dmg)
};
struct CustomCharacterStasConfigDto {
  // A level left at 0 is refused by FaultOf, which wants 1 to 999.
  int characterId = 0, level = 0;
  bool isOverride = false;  // these stats, not those of the tables
  std::optional<CustomCharacterBaseStatConfigDto> characterStasConfig;
  FIELDS(CustomCharacterStasConfigDto, characterId, level, isOverride, characterStasConfig)
};
struct SceneCharacterConfigDto : CustomCharacterStasConfigDto {
  // Must be unique within its list. Buildings and monsters are checked apart, so one of each may
  // share a number.
  int idx = 0;
  SerializedVector3 position, rotation, scale;  // rotation in degrees
  FIELDS(SceneCharacterConfigDto, idx, position, rotation, scale)
};
struct MonsterSpawnRateConfigDto {
  std::vector<std::string> monsters;
  std::vector<int> weights;
  FIELDS(MonsterSpawnRateConfigDto, monsters, weights)
};
struct CustomBuildingConfigDto {
  int buildingId = 0, level = 0;
  bool isOverride = false, isOverrideSpawner = false;
  // May be absent. When isOverride is set and stats are there, FaultOf wants their hp to be at
  // least 1.
  std::optional<CustomCharacterBaseStatConfigDto> buildingConfig;
  std::optional<MonsterSpawnRateConfigDto> monsterSpawnRateConfig;
  FIELDS(CustomBuildingConfigDto, buildingId, level, isOverride, isOverrideSpawner, buildingConfig,
         monsterSpawnRateConfig)
};
struct SceneBuildingConfigDto : CustomBuildingConfigDto {
  int idx = 0;
  // FaultOf allows up to 1000 either way for each part of the position, 360 degrees either way for
  // the rotation, and 0.05 to 20 for the scale.
  SerializedVector3 position, rotation, scale;
  FIELDS(SceneBuildingConfigDto, idx, position, rotation, scale)
};
struct BossSpawnerDto {
  int characterId = 0, spawnGroupId = 0;
  std::string bossConfigJson;
  int level = 0;
  FIELDS(BossSpawnerDto, characterId, spawnGroupId, bossConfigJson, level)
};
struct SpawnEntryDto {
  int characterId = 0;
  // From 0 to 1e9; the weights of a group need not add up to 1.
  float weight = 0;
  FIELDS(SpawnEntryDto, characterId, weight)
};
struct GuaranteedSpawnEntryDto {
  int characterId = 0;
  bool hasMultiplePhases = false;
  std::string bossPhasesConfigJson;
  SerializedVector3 spawnPoint;
  FIELDS(GuaranteedSpawnEntryDto, characterId, hasMultiplePhases, bossPhasesConfigJson, spawnPoint)
};
struct SpawnGroupDto {
  int spawnGroupId = 0, level = 0;
  int expDrop = -1;  // -1 is the unit's own
  std::vector<SpawnEntryDto> spawnEntries;
  std::vector<GuaranteedSpawnEntryDto> guaranteedSpawnEntries;
  std::vector<SerializedVector3> spawnPoints;
  // From 0 to 500, the same limit as for the number of spawnPoints.
  int numSpawn = 0;
  FIELDS(SpawnGroupDto, spawnGroupId, level, expDrop, spawnEntries, guaranteedSpawnEntries, spawnPoints, numSpawn)
};

struct MapLevelDesignDto {
  int mapIdx = 0;
  std::string mapName, addressName;
  std::vector<SceneBuildingConfigDto> sceneBuildings;
  std::vector<SceneCharacterConfigDto> sceneMonsters;
  // Unlike the two scene lists above, these carry no placement.
  std::vector<CustomCharacterStasConfigDto> spawnMonsters;
  std::vector<CustomBuildingConfigDto> spawnBuildings;
  std::vector<BossSpawnerDto> bossSpawners;
  std::vector<SpawnGroupDto> spawnGroups;
  std::vector<GameResource> dropOnBonuses;
  FIELDS(MapLevelDesignDto, mapIdx, mapName, addressName, sceneBuildings, sceneMonsters, spawnMonsters, spawnBuildings,
         bossSpawners, spawnGroups, dropOnBonuses)
};
/// What keeps a record from being used; nothing for a good one.
std::string FaultOf(const MapLevelDesignDto& record);

struct LevelDesignWrapper {
  // FaultOf judges one of these at a time, so a bad record can be told from its neighbours.
  std::vector<MapLevelDesignDto> campaigns;
  FIELDS(LevelDesignWrapper, campaigns)
};

}  // namespace Varnholt
