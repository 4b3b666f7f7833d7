/*
 * Describes the kinds of buildings as plain records. A GameBuildingConfig holds what is fixed for
 * a kind and a list of levels; each level has its own stats, the units it spawns and the fighters
 * that stand on it. The fighters' record comes from the character tables, which is why their
 * header is needed here. Castle prices are a separate table, looked up through CacheGameConfigs.
 */
#pragma once
#include "game/data/tables/character_configs.h"

namespace Varnholt {

constexpr int castleId = 1;  // among the kinds of buildings

// Values count up from 0, so Resource is 2. A name put in the middle would renumber those after
// it.
ENUM(GameBuildingType, Special, Defense, Resource, Decoration)
ENUM(BuildingResourceType, None, Gold)
ENUM(SubBuildingType, None, Spawner, Tower, Trap, Boss)

/// One entry of a spawner's weighted choice.
struct SpawnUnitConfig : UpperCaseRecord {
  int characterId = 0;
  float weight = 0;
  // FIELDS repeats the members by name, so a new one has to be added in both places.
  FIELDS(SpawnUnitConfig, characterId, weight)
};

/// Distances are in tiles.
struct GameBuildingLevelConfig : UpperCaseRecord {
  int level = 0, power = 0;
  float hp = 0, attackDamage = 0, attackSpeed = 0, attackRange = 0;
  int upgradeCost = 0;
  float resourceGenerateRate = 0, unitSpawnInterval = 0, unitSpawnNo = 0, unitSpawnLevel = 0, towerProjectileSpeed = 0,
        towerSlot = 0;
  // Ids alone, without weights; unitSpawns pairs each id with one.
  std::vector<int> unitSpawnIds;
  std::vector<SpawnUnitConfig> unitSpawns;
  std::vector<ExtendCharacterConfig> unitExtends;
  float damageRadius = 0;
  int castleSpacePoint = 0, outskirtSpacePoint = 0, frontierSpacePoint = 0, outskirt2SpacePoint = 0;
  int unitSpawnMaxNo = 0;
  float unitSpawnMaxRadius = 0, unitSpawnMinRadius = 0, unitSpawnRadius = 0, delayAttackTimeout = 0,
        towerRotateSpeed = 0;
  FIELDS(GameBuildingLevelConfig, level, power, hp, attackDamage, attackSpeed, attackRange, upgradeCost,
         resourceGenerateRate, unitSpawnInterval, unitSpawnNo, unitSpawnLevel, towerProjectileSpeed, towerSlot,
         unitSpawnIds, unitSpawns, unitExtends, damageRadius, castleSpacePoint, outskirtSpacePoint, frontierSpacePoint,
         outskirt2SpacePoint, unitSpawnMaxNo, unitSpawnMaxRadius, unitSpawnMinRadius, unitSpawnRadius,
         delayAttackTimeout, towerRotateSpeed)
};

// One kind of building. What changes as it is raised belongs in levels, not here.
struct GameBuildingConfig : UpperCaseRecord {
  int id = 0;
  std::string name, slug;
  bool purchaseable = false;
  std::string prefabKey, description, releaseVersion;
  GameAssetStatus status = GameAssetStatus::Live;
  // The price names its currency by id, unlike castle levels, which cost fixed gold and wood.
  int buyCostCurrencyId = 0, buyCost = 0;
  float width = 0, height = 0;  // tiles
  int maxNum = 0;               // on one base
  GameBuildingType buildingType = GameBuildingType::Special;
  BuildingResourceType gameResourceType = BuildingResourceType::None;
  SubBuildingType subBuildingType = SubBuildingType::None;
  // Each entry carries its own level number, so its position in the list need not be taken for the
  // level.
  std::vector<GameBuildingLevelConfig> levels;
  int spacePoint = 0, unlockLevel = 0;
  float expDrop = 0;
  FIELDS(GameBuildingConfig, id, name, slug, purchaseable, prefabKey, description, releaseVersion, status,
         buyCostCurrencyId, buyCost, width, height, maxNum, buildingType, gameResourceType, subBuildingType, levels,
         spacePoint, unlockLevel, expDrop)
};

/// The price of a castle level.
struct BuildingUpgradeLevelConfigModel : UpperCaseRecord {
  // GetBuildingUpgradeLevelConfig searches by level and falls back to the last row, so the highest
  // level belongs at the end: with rows 1 to 10, level 12 costs what 10 does.
  int level = 0, gold = 0, wood = 0;
  FIELDS(BuildingUpgradeLevelConfigModel, level, gold, wood)
};

}  // namespace Varnholt
