/// The numbers of everyone who fights, and what bonuses and power are computed from them.
#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

/// Distances are in tiles.
struct CharacterStasConfig {
  float hp = 0, dmg = 0, armor = 0, asp = 0, range = 0, detechRange = 0;
  GameRarity initialRarity = GameRarity::Common;
  std::vector<CharacterClass> characterClasses;
  float spd = 0, crit = 0, critDmg = 0, hpRegeneration = 0, attackProjectileSpeed = 0, itemCollectRange = 0;
  float attackPower = 0, hpPower = 0, summonPower = 0;  // where its power starts from
  float expDrop = 0, damageReflectRate = 0, blockRate = 0, evasion = 0, blockRateIgnore = 0, evasionIgnore = 0;
  float sizeScale = 1;
  float cooldownReduce = 0;

  float ConvertRange() const { return range * ConstValue::TILE_TO_MET; }
  float ConvertDetechRange() const { return detechRange * ConstValue::TILE_TO_MET; }
  /// The numbers alone, without rarity and classes.
  CharacterStasConfig Clone() const;
  // Power and experience are left out; of two ranges to collect items, a sum has the larger, a difference the smaller.
  CharacterStasConfig operator+(const CharacterStasConfig& other) const;
  CharacterStasConfig operator-(const CharacterStasConfig& other) const;

  FIELDS(CharacterStasConfig, hp, dmg, armor, asp, range, detechRange, initialRarity, characterClasses, spd, crit,
         critDmg, hpRegeneration, attackProjectileSpeed, itemCollectRange, attackPower, hpPower, summonPower, expDrop,
         damageReflectRate, blockRate, evasion, blockRateIgnore, evasionIgnore, sizeScale, cooldownReduce)
};

/// What gear adds to a character. Percentages are shares of the character's own stats: 0.1 is 10 %.
struct BonusStasData {
  float hp = 0, dmg = 0, asp = 0, spd = 0, cooldownReduce = 0, percentHp = 0, percentDmg = 0, crit = 0, critDmg = 0,
        blockRate = 0, evasion = 0, expDrop = 0;

  BonusStasData operator+(const BonusStasData& other) const;
  BonusStasData operator-(const BonusStasData& other) const;
  /// With its percentages as amounts for that character.
  BonusStasData Visit(const CharacterStasConfig& character) const;
  /// The power of a hero with these stats that wears this; throws when no character has that id.
  float GetPower(int heroId, const CharacterStasConfig& character) const;

  FIELDS(BonusStasData, hp, dmg, asp, spd, cooldownReduce, percentHp, percentDmg, crit, critDmg, blockRate, evasion,
         expDrop)
};
/// Powers are shown as whole numbers, cut off and kept within 32 bits.
int WholePower(float power);

}  // namespace Varnholt
