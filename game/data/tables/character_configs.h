/// Heroes and monsters, and what raising heroes costs, as the configuration tables give them.
#pragma once
#include "game/data/tables/skill_configs.h"

namespace Varnholt {

// Default is 0 and is what a GameCharacterConfig starts with, so a row has to say Hero or Creep to
// count as one.
ENUM(GameCharacterType, Default, Hero, Creep)
ENUM(CreepType, Normal, Neutral)
ENUM(BuildingExtendCharacterType, Attack)

struct GameCharacterLevelStatConfig : BaseStateConfig {
  // What a level has beyond the stats of BaseStateConfig, which the rows for stars and rarities
  // share.
  float attackPower = 0, hpPower = 0, summonPower = 0;
  int level = 0;
  FIELDS(GameCharacterLevelStatConfig, attackPower, hpPower, summonPower, level)
};
// The same stats again, one row for each star.
struct GameCharacterStarStatConfig : BaseStateConfig {
  int star = 0;
  FIELDS(GameCharacterStarStatConfig, star)
};
// And one row for each rarity.
struct GameCharacterRarityStatConfig : BaseStateConfig {
  GameRarity rarity = GameRarity::Common;
  FIELDS(GameCharacterRarityStatConfig, rarity)
};

// One hero or monster: its texts, its classes and skills, and its stats in three lists.
// CacheGameConfigs::FindCharacter finds it by id and takes the first if an id occurs twice.
struct GameCharacterConfig : UpperCaseRecord {
  int id = 0;
  std::string name, slug, title, story;
  std::string prefabKey;
  std::string description;
  GameRarity initialRarity = GameRarity::Common;
  std::string releaseVersion;
  GameAssetStatus status = GameAssetStatus::Live;
  GameCharacterType characterType = GameCharacterType::Default;
  // The order matters, as GetCharacterClass takes the last: Mage followed by Ranger makes a
  // Ranger.
  std::vector<CharacterClass> characterClasses;
  // This list and the two after it are told apart by what their rows are keyed by: level, star or
  // rarity.
  std::vector<GameCharacterLevelStatConfig> levelStats;
  std::vector<GameCharacterStarStatConfig> starStats;
  std::vector<GameCharacterRarityStatConfig> rarityStats;
  std::vector<GameCharacterSkillConfig> skills;
  float expDrop = 0;
  bool fake = false;
  std::vector<int> creepThemeIds;
  std::vector<MapModuleType> moduleSpawn;
  int limitSpawn = 0;
  CreepType creepType = CreepType::Normal;
  // Cards: those of 2 and 4 add to the stats, the others are held from the start of a battle.
  std::string limitBreak1SkillSlug, limitBreak2SkillSlug, limitBreak3SkillSlug, limitBreak4SkillSlug,
      limitBreak5SkillSlug;
  // Both start at 1 and not at 0 like the other numbers here, so a record that sets neither weighs
  // the two sides alike.
  float increasePower = 1, increaseEffectiveHP = 1;  // weights of offence and defence in its power

  /// The last of its classes.
  CharacterClass GetCharacterClass() const;
  // The reference points into this record and lasts no longer than it does. The text is empty if
  // the row names no card for that step.
  const std::string& GetLimitBreakSkillSlug(GameLimitBreak limitBreak) const;
  FIELDS(GameCharacterConfig, id, name, slug, title, story, prefabKey, description, initialRarity, releaseVersion,
         status, characterType, characterClasses, levelStats, starStats, rarityStats, skills, expDrop, fake,
         creepThemeIds, moduleSpawn, limitSpawn, creepType, limitBreak1SkillSlug, limitBreak2SkillSlug,
         limitBreak3SkillSlug, limitBreak4SkillSlug, limitBreak5SkillSlug, increasePower, increaseEffectiveHP)
};

// Each row is the price of reaching it.
struct HeroUpgradeLevelConfigModel : UpperCaseRecord {
  // To go from level 4 to 5, ask for row 5. GetUpgradeLevelConfig falls back to the last row, so
  // the highest level should stand at the end.
  int level = 0, gold = 0, soul = 0;
  FIELDS(HeroUpgradeLevelConfigModel, level, gold, soul)
};
struct HeroUpgradeRarityConfigModel : UpperCaseRecord {
  // The rarity to be reached: raising a Rare hero to Epic takes the Epic row.
  GameRarity rarity = GameRarity::Common;
  int gold = 0, heroShard = 0;
  FIELDS(HeroUpgradeRarityConfigModel, rarity, gold, heroShard)
};
struct HeroUpgradeLimitBreakConfigModel : UpperCaseRecord {
  // The step to be reached, as above: going from LB1 to LB2 takes the row of LB2.
  GameLimitBreak limitBreak = GameLimitBreak::LB0;
  int gold = 0, soul = 0, heroShard = 0;
  FIELDS(HeroUpgradeLimitBreakConfigModel, limitBreak, gold, soul, heroShard)
};
// CacheGameConfigs has no getter for these rows, unlike the three kinds above; its list is read
// directly, so an empty or short one has to be handled by the reader.
struct HeroUpgradeAwakeningConfigModel : UpperCaseRecord {
  GameAwakening awakening = GameAwakening::None;
  int shard = 0, gearLegendary = 0;
  FIELDS(HeroUpgradeAwakeningConfigModel, awakening, shard, gearLegendary)
};
// The four price tables in one record. CacheGameConfigs keeps the same four as separate lists, so
// a new kind of price needs a place in both.
struct HeroUpgradeConfigModel : UpperCaseRecord {
  std::vector<HeroUpgradeLevelConfigModel> levelUpConfigs;
  std::vector<HeroUpgradeRarityConfigModel> rarityUpConfigs;
  std::vector<HeroUpgradeLimitBreakConfigModel> limitBreakUpConfigs;
  std::vector<HeroUpgradeAwakeningConfigModel> awakeningUpConfigs;
  FIELDS(HeroUpgradeConfigModel, levelUpConfigs, rarityUpConfigs, limitBreakUpConfigs, awakeningUpConfigs)
};

/// How far heroes or gear of a rarity can be raised.
struct GameRarityLimitUpgradeConfigModel : UpperCaseRecord {
  // One shape serves both: CacheGameConfigs has a list for heroes and another for gear, and
  // GetHeroRarityLimitUpgradeConfig reads the first.
  GameRarity rarity = GameRarity::Common;
  // Plain numbers and not the enums, so comparing them with a GameLimitBreak or GameAwakening
  // takes a cast; LB3 is 3.
  int limitBreak = 0, maxLevel = 0, awakening = 0;
  FIELDS(GameRarityLimitUpgradeConfigModel, rarity, limitBreak, maxLevel, awakening)
};

/// A fighter that stands on a building.
struct ExtendCharacterConfig : UpperCaseRecord {
  // An id from the character table. FindCharacter gives null for an unknown one, so check before
  // using the result.
  int characterId = 0;
  BuildingExtendCharacterType extendType = BuildingExtendCharacterType::Attack;
  int siblingIndex = 0;
  FIELDS(ExtendCharacterConfig, characterId, extendType, siblingIndex)
};

}  // namespace Varnholt
