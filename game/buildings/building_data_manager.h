#pragma once
#include "engine/assets/asset.h"
#include "game/data/currency_type.h"
#include "game/data/shared_types.h"
#include "game/data/tables/building_configs.h"

namespace Engine {
class Sprite;
}

namespace Varnholt {

ENUM(BuildingRarity, Common, Rare, Epic, Legendary)

/// A building at one of its levels. Ranges are in tiles.
struct BuildingConfig {
  std::string name, prefabKey;
  int health = 0;
  bool canBeDamaged = false;
  int power = 0;
  unsigned constructTime = 0;
  int level = 0;
  float attackDamage = 0, attackSpeed = 0, attackRange = 0;
  int upgradeCost = 0;
  float resourceGenerateRate = 0, unitSpawnInterval = 0;
  int unitSpawnNo = 0, unitSpawnMaxNo = 0;
  float unitSpawnMaxRadius = 0, unitSpawnMinRadius = 0, unitSpawnRadius = 0;
  int unitSpawnLevel = 0;
  float towerProjectileSpeed = 0, towerSlot = 0, damageRadius = 0;
  std::vector<int> unitSpawnIds;
  std::vector<std::string> unitSpawnPrefabs;
  std::vector<int> unitExtendAttackIds;
  std::vector<std::string> unitExtendAttackPrefabs;
  std::vector<int> listModuleSpacePoints;  // castle, outskirt, frontier
  float delayAttackTimeout = 0, towerRotateSpeed = 0, expDrop = 0;
  Map<std::string, int> unitSpawns;  // weights of what it spawns

  // In metres.
  float ConvertAttackRange() const { return attackRange * ConstValue::TILE_TO_MET; }
  float ConvertDamageRadius() const { return damageRadius * ConstValue::TILE_TO_MET; }
  /// One of `unitSpawnPrefabs`; empty when there is none.
  std::string GetRandomUnitSpawnId() const;
  /// By these weights, and among their keys when it lists none itself. Empty when nothing has a weight.
  std::string GetRandomUnitSpawnId(const Map<std::string, int>& dictRateSpawn) const;

  FIELDS(BuildingConfig, name, prefabKey, health, canBeDamaged, power, constructTime, level, attackDamage, attackSpeed,
         attackRange, upgradeCost, resourceGenerateRate, unitSpawnInterval, unitSpawnNo, unitSpawnMaxNo,
         unitSpawnMaxRadius, unitSpawnMinRadius, unitSpawnRadius, unitSpawnLevel, towerProjectileSpeed, towerSlot,
         damageRadius, unitSpawnIds, unitSpawnPrefabs, unitExtendAttackIds, unitExtendAttackPrefabs,
         listModuleSpacePoints, delayAttackTimeout, towerRotateSpeed, expDrop, unitSpawns)
};

/// A kind of building. The tables replace most of what is authored here, and give the levels.
struct BuildingDataEntry {
  int id = 0;
  std::string name, description;
  bool purchaseable = false;
  SerializedVector2Int size;  // tiles
  GameBuildingType buildingType = GameBuildingType::Special;
  SubBuildingType subBuildingType = SubBuildingType::None;
  BuildingResourceType gameResourceType = BuildingResourceType::None;
  int maxNum = 0, spacePoints = 0;
  AssetId<Node> buildingRef;  // empty: it can't be put on a map yet
  AssetId<Sprite> sprite;
  BuildingConfig config;
  std::vector<ModuleType> modulesCanPlace;
  std::vector<BuildingConfig> levelConfigs;
  int buyCost = 0;
  CurrencyType buyCostCurrencyType = CurrencyType::Coin;
  BuildingRarity rarity = BuildingRarity::Common;
  int unlockLevel = 0;

  /// In the player's language.
  std::string ShownName() const;
  /// Where on the island it may stand, in the player's language.
  std::string ShownParts() const;
  /// Levels count from 1; none when it has no levels.
  const BuildingConfig* NearestLevel(int level) const;

  FIELDS(BuildingDataEntry, id, name, description, purchaseable, size, buildingType, subBuildingType, gameResourceType,
         maxNum, spacePoints, buildingRef, sprite, config, modulesCanPlace, levelConfigs, buyCost, buyCostCurrencyType,
         rarity, unlockLevel)
};

/// The catalogue of everything that can stand on a base.
class BuildingDataManager : public Asset {
public:
  std::vector<BuildingDataEntry> entries;

  // None when there is none.
  const BuildingDataEntry* GetEntryById(int id) const;
  const BuildingConfig* GetBuildingConfigByIdAndLevel(int id, int level) const;
  /// From which level of the castle on some part of the island has as much room as it takes.
  int CastleLevelFor(const BuildingDataEntry& kind) const;

private:
  FIELDS(BuildingDataManager, entries)
};

}  // namespace Varnholt
