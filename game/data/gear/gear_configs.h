/*
 * Describes the rows of the gear table and the formulas beside them. Rows refer to each other by
 * id: a gear names its set in gearSetId, a set may name a buff in buffId, and EffectOfSet and
 * PieceOfSet follow these links. The upgrade rows hold prices by level, rarity, limit break and
 * awakening, and the merge rows say which rarities combine into which.
 */
#pragma once
#include "game/data/game_resource.h"
#include "game/data/tables/character_configs.h"

namespace Varnholt {

ENUM(FormularTarget, All, Character, Equipment)
/// What a material must share with the gear that it is merged into.
ENUM(GameGearMergeSlotRequirement, None, SameItem, SameSlot)

struct GamePowerFormular : UpperCaseRecord {
  FormularTarget target = FormularTarget::All;
  // What a formula leaves out stays 0, not 1.
  float levelCoefficient = 0, commonCoefficient = 0, rareCoefficient = 0, epicCoefficient = 0, legendaryCoefficient = 0,
        awakeningCoefficient = 0;
  FIELDS(GamePowerFormular, target, levelCoefficient, commonCoefficient, rareCoefficient, epicCoefficient,
         legendaryCoefficient, awakeningCoefficient)
};
// FIELDS names only the added member here, since the base lists the others.
struct GearCostPowerFormular : GamePowerFormular {
  float mythicCoefficient = 0;
  FIELDS(GearCostPowerFormular, mythicCoefficient)
};
/// Those that count, whatever the table says.
GamePowerFormular GearPowerCoefficients();
GearCostPowerFormular GearCostCoefficients();

struct GearModel {
  int id = 0;
  std::string name, iconName, description;
  // PieceOfSet compares this exactly: a gear left at All is found only when All is asked for.
  GearType slot = GearType::All;
  float baseAttackDamage = 0, baseHp = 0, increasePower = 0, increaseEffectiveHP = 0;
  GameRarity initialRarity = GameRarity::Common;
  int rareBuffId = 0, epicBuffId = 0, legendaryBuffId = 0, commonBuffId = 0, mythicBuffId = 0;
  // The id of a GearSetModel; together with slot it is how PieceOfSet finds the gear.
  int gearSetId = 0;
  FIELDS(GearModel, id, name, iconName, description, slot, baseAttackDamage, baseHp, increasePower, increaseEffectiveHP,
         initialRarity, rareBuffId, epicBuffId, legendaryBuffId, commonBuffId, mythicBuffId, gearSetId)
};

struct GearBuffModel {
  // EffectOfSet takes the first buff with this id, so a second row with the same one is not
  // reached.
  int id = 0;
  std::string name;
  TypeGearBuff typeGearBuff = TypeGearBuff::AttackSpeed;
  std::vector<float> levelStats;
  float value = 0;  // of skills and sets
  std::string skillSlug;
  float commonValue = 0, rareValue = 0, epicValue = 0, legendaryValue = 0, mythicValue = 0;
  float maxCap = 0;
  // Chooses among the five values by rarity and looks at neither value nor levelStats.
  float GetBuffRarity(GameRarity rarity) const;
  FIELDS(GearBuffModel, id, name, typeGearBuff, levelStats, value, skillSlug, commonValue, rareValue, epicValue,
         legendaryValue, mythicValue, maxCap)
};

struct GearSetModel {
  int id = 0;
  std::string name;
  // Absent is not the same as 0: without it EffectOfSet gives null at once, while a number, even
  // 0, is looked up in gearBuffs.
  std::optional<int> buffId;
  GameRarity rarity = GameRarity::Common;
  FIELDS(GearSetModel, id, name, buffId, rarity)
};

// Each row is the price of reaching it, for common gear.
struct GearUpgradeLevelConfig : UpperCaseRecord {
  int level = 0;
  GameResource resource;
  // A bare count beside resource, which carries its own category, id and amount.
  int scroll = 0;
  FIELDS(GearUpgradeLevelConfig, level, resource, scroll)
};
struct GearUpgradeRarityConfig : UpperCaseRecord {
  GameRarity rarity = GameRarity::Common;
  GameResource resource;
  int shard = 0;
  FIELDS(GearUpgradeRarityConfig, rarity, resource, shard)
};
// Costs shards and scrolls alone, without a GameResource as in the level and rarity rows.
struct GameGearUpgradeLimitBreakConfig : UpperCaseRecord {
  GameLimitBreak limitBreak = GameLimitBreak::LB0;
  int shard = 0, scroll = 0;
  FIELDS(GameGearUpgradeLimitBreakConfig, limitBreak, shard, scroll)
};
struct GameGearUpgradeAwakeningConfig : UpperCaseRecord {
  GameAwakening awakening = GameAwakening::None;
  int shard = 0, awakeningStone = 0;
  FIELDS(GameGearUpgradeAwakeningConfig, awakening, shard, awakeningStone)
};

struct GameGearMergeFormular : UpperCaseRecord {
  GearMergeRarity base = GearMergeRarity::Common, slot1 = GearMergeRarity::Common;
  // Empty in a recipe with just one material beside the base.
  std::optional<GearMergeRarity> slot2;
  GearMergeRarity merge = GearMergeRarity::Common;
  GameGearMergeSlotRequirement slotRequirement = GameGearMergeSlotRequirement::None;
  FIELDS(GameGearMergeFormular, base, slot1, slot2, merge, slotRequirement)
};

/// The table "gears".
struct GearConfig {
  // Lookups search these lists from the front and hand out pointers into them, so adding or
  // removing rows can leave such a pointer dangling.
  std::vector<GearSetModel> gearSet;
  std::vector<GearModel> gears;
  std::vector<GearBuffModel> gearBuffs;
  std::vector<GearUpgradeLevelConfig> levelUpConfigs;
  std::vector<GearUpgradeRarityConfig> rarityUpConfigs;
  std::vector<GameGearUpgradeLimitBreakConfig> limitBreakConfigs;
  std::vector<GameGearUpgradeAwakeningConfig> awakeningConfigs;
  // Optional, so that a missing formula can be told from one full of zeros.
  std::optional<GamePowerFormular> formular;
  // Starts from the fixed coefficients, such as 1.1 for rare, instead of zeros.
  GearCostPowerFormular gearCostFormular = GearCostCoefficients();
  std::vector<GameGearMergeFormular> mergeFomulars;

  /// What all pieces of a set do together; none when they do nothing.
  const GearBuffModel* EffectOfSet(int gearSetId) const;
  /// None when the set has nothing for that slot.
  const GearModel* PieceOfSet(int gearSetId, GearType slot) const;
  FIELDS(GearConfig, gearSet, gears, gearBuffs, levelUpConfigs, rarityUpConfigs, limitBreakConfigs, awakeningConfigs,
         formular, gearCostFormular, mergeFomulars)
};

/// The table "generals".
struct GeneralConfig : UpperCaseRecord {
  std::vector<GameRarityLimitUpgradeConfigModel> upgradeConfigs, upgradeGearConfigs;
  FIELDS(GeneralConfig, upgradeConfigs, upgradeGearConfigs)
};

}  // namespace Varnholt
