/// What a gold rush and a soul rush are made of: waves, where they appear, and who comes.
#pragma once
#include "engine/assets/text_asset.h"
#include "engine/scenes/component.h"
#include "game/combat/character/damageable.h"
#include "game/data/heroes/character_stats.h"

namespace Varnholt {

ENUM(FarmResourceType, Coin, Soul)
ENUM(FarmWaveType, Easy, Normal, Hard)

struct FarmSpawnPoint {
  Vec3 position{0};
  MonsterType type = MonsterType::Creep;
  FIELDS(FarmSpawnPoint, position, type)
};

/// Where the monsters of a wave appear, and of which kind each is.
class FarmWavePattern : public Component {
public:
  std::vector<FarmSpawnPoint> points;
  FIELDS(FarmWavePattern, points)
};

struct FarmSpawnEntry {
  AssetId<Node> reference;
  float weight = 1;
  std::optional<CharacterStasConfig> statConfig;  // in place of those of the tables
  Ref<TextAsset> configJson;                      // of a boss; may be none
  FIELDS(FarmSpawnEntry, reference, weight, statConfig, configJson)
};

struct SpawnEntryArraySO {
  std::vector<FarmSpawnEntry> entries;
  FIELDS(SpawnEntryArraySO, entries)
};

/// Who can come in one wave, by kind.
struct FarmEntriesPattern {
  Map<MonsterType, SpawnEntryArraySO> dictEntries;
  FIELDS(FarmEntriesPattern, dictEntries)
};

struct FarmWaveData {
  FarmWaveType type = FarmWaveType::Easy;
  int level = 1;             // of its monsters
  float autoSpawnTime = 10;  // seconds after the wave before it, unless that is gone earlier
  FIELDS(FarmWaveData, type, level, autoSpawnTime)
};

struct FarmTowerLevelSO {
  int power = 0;  // of the squad that it is made for
  std::vector<FarmWaveData> wavesData;
  FIELDS(FarmTowerLevelSO, power, wavesData)
};

struct FarmPatterns {
  std::vector<AssetId<Node>> wavePatterns;  // each with a FarmWavePattern
  std::vector<FarmEntriesPattern> entriesPatterns;
  FIELDS(FarmPatterns, wavePatterns, entriesPatterns)
};
struct FarmLevels {
  std::vector<FarmTowerLevelSO> levels;
  FIELDS(FarmLevels, levels)
};
class FarmTowerData : public Asset {
public:
  int startLevel = 0;                          // cards to pick when the fight starts
  Map<MonsterType, float> dictMonsterWeights;  // what one of that kind is worth, compared with the others
  Map<FarmWaveType, FarmPatterns> dictPatterns;
  Map<FarmResourceType, FarmLevels> dictLevels;
  FIELDS(FarmTowerData, startLevel, dictMonsterWeights, dictPatterns, dictLevels)
};

}  // namespace Varnholt
