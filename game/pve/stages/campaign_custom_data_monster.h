#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/buildings/building_data_manager.h"
#include "game/data/heroes/character_stats.h"
#include "game/pve/level_design.h"

namespace Varnholt {

class BaseBuilding;
class BaseMonster;
class CampaignLand;

struct CustomCharacterStasConfig {
  int characterId = 0, level = 1;
  bool isOverride = false;  // these stats, not those of the tables
  std::optional<CharacterStasConfig> characterStasConfig;
  FIELDS(CustomCharacterStasConfig, characterId, level, isOverride, characterStasConfig)
};
struct SceneCharacterStasConfig : CustomCharacterStasConfig {
  int idx = 0;  // by which the battle design knows it
  Ref<BaseMonster> sceneObj;
  FIELDS(SceneCharacterStasConfig, idx, sceneObj)
};
struct CustomBuildingConfig {
  int buildingId = 0, level = 1;
  bool isOverride = false, isOverrideSpawner = false;
  std::optional<BuildingConfig> buildingConfig;
  std::optional<MonsterSpawnRateConfigDto> monsterSpawnRateConfig;  // travels with the design; no battle reads it
  FIELDS(CustomBuildingConfig, buildingId, level, isOverride, isOverrideSpawner, buildingConfig, monsterSpawnRateConfig)
};
struct SceneBuildingConfig : CustomBuildingConfig {
  int idx = 0;
  Ref<BaseBuilding> sceneObj;
  FIELDS(SceneBuildingConfig, idx, sceneObj)
};

/// On the root of a campaign map: its lands, the buildings and monsters that stand on it, and stats that replace those
/// of the tables. The battle design may rewrite all of it.
class CampaignCustomDataMonster : public Component {
public:
  int mapIdx = -1;                               // of its record in the battle design
  int addedLevels = 0, addedBuildingLevels = 0;  // to everybody on the map: for one that extends another
  float healthRate = 1, damageRate = 1;          // of its monsters, compared with the tables
  std::vector<Ref<CampaignLand>> sceneLands;
  // Only those with stats of their own need to be written here: the others are found.
  std::vector<SceneBuildingConfig> sceneBuildings;
  std::vector<SceneCharacterStasConfig> sceneMonsters;
  // For those that come during the fight, by id and level.
  std::vector<CustomCharacterStasConfig> spawnMonsters;
  std::vector<CustomBuildingConfig> spawnBuildings;

  // Of the campaign's current map; none elsewhere, where the tables hold.
  static std::optional<CharacterStasConfig> GetCharacterStatsConfig(int characterId, int level);
  static const BuildingConfig* GetBuildingStatsConfig(int buildingId, int level);
  /// For whoever spawns a monster: the map's stats, or else those of the tables.
  static std::optional<CharacterStasConfig> StatsToSpawnWith(int characterId, int level);

  std::optional<CharacterStasConfig> GetCharacterStasConfig(int characterId, int level) const;
  const BuildingConfig* GetBuildingStasConfig(int buildingId, int level) const;
  /// The first land around that place, at whatever height.
  CampaignLand* LoadLandInfo(Vec3 position) const;

  // In this order.
  /// Lists all lands and units below it, numbers the units, and gives each to the land that it stands in.
  void CollectPlacedUnits();
  /// The record must be without fault.
  Task<> LoadLevelDesign(const MapLevelDesignDto& record);
  void InitCustomMap();

  MapLevelDesignDto ExportLevelDesign(const std::string& mapName, const std::string& addressName) const;

private:
  std::optional<CharacterStasConfig> UsualStats(int characterId, int level) const;
  std::optional<CharacterStasConfig> StatsOfEntry(const CustomCharacterStasConfig& entry) const;
  CampaignLand* LandOf(const Node& unit) const;
  void RedesignPlacedUnits(const MapLevelDesignDto& record);
  void RedesignSpawnedUnits(const MapLevelDesignDto& record);
  Task<> AddBuilding(const SceneBuildingConfigDto& record);
  Task<> AddMonster(const SceneCharacterConfigDto& record);
  Task<Node*> Place(std::string key, Vec3 position, Vec3 degrees, Vec3 scale);

  FIELDS(CampaignCustomDataMonster, mapIdx, addedLevels, addedBuildingLevels, healthRate, damageRate, sceneLands,
         sceneBuildings, sceneMonsters, spawnMonsters, spawnBuildings)
};

}  // namespace Varnholt
