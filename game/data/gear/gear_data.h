#pragma once
#include "game/data/currency_type.h"
#include "game/data/heroes/character_stats.h"

namespace Varnholt {

struct GearBuffModel;

/// Attack or health of a piece of gear by level, before its merges count.
struct GearStatBuff {
  std::vector<float> levelBuffs;  // from level 1
  const std::vector<float>& GetBuff(GameRarity) const { return levelBuffs; }
};

/// One line of bonus on a piece of gear. Its value comes with the line, whatever the gear becomes.
struct GearBuff {
  TypeGearBuff typeGearBuff = TypeGearBuff::AttackSpeed;
  float valueBuff = 0;  // of skills
  float commonBuff = 0, rareBuff = 0, epicBuff = 0, legendaryBuff = 0, mythicBuff = 0;
  std::string skillSlug;

  GearBuff() = default;
  GearBuff(const GearBuffModel& model, GameRarity line);
  /// Throws for a rarity that there isn't.
  float GetBuffValue(GameRarity rarity) const;
  /// "250" or "5.0%"
  std::string ToDisplay(GameRarity rarity, int level) const;
};

/// A piece of gear that the player owns.
struct GearData {
  static constexpr int MAX_LEVEL = 120;

  int uniqueID = 0;  // of this one item
  int id = 0;        // of its model
  int gearSetId = 0;
  int level = 0;
  GearMergeRarity mergeRarity = GearMergeRarity::Common;
  GameLimitBreak limitBreak = GameLimitBreak::LB0;
  GameAwakening awakening = GameAwakening::None;
  std::string iconName;
  std::string description;  // key of the text table
  GearType gearType = GearType::All;
  int slotEquip = -1;
  std::string nameGear;
  int ownerId = -1;  // the hero that wears it
  float baseAtk = 0, baseHp = 0;
  GearStatBuff hpBuff, atkBuff;
  GearBuff commonBuff, rareBuff, epicBuff, legendaryBuff, mythicBuff;
  float increasePower = 0, increaseEffectiveHP = 0;
  GameRarity initialRarity = GameRarity::Common;

  /// In the player's language.
  std::string ShownName() const;
  GameRarity GearRarity() const;
  // Throw for levels and tiers that there aren't; the one after the last level has stats too.
  float GetAtk(int level, GearMergeRarity rarity) const;
  float GetHp(int level, GearMergeRarity rarity) const;
  float CurrentAtk() const { return GetAtk(level, mergeRarity); }
  float CurrentHp() const { return GetHp(level, mergeRarity); }
  float NextLevelAtk() const { return GetAtk(level + 1, mergeRarity); }
  float NextLevelHp() const { return GetHp(level + 1, mergeRarity); }
  const std::vector<float>& CurrentRarityAtkStats() const { return atkBuff.levelBuffs; }
  const std::vector<float>& CurrentRarityHpStats() const { return hpBuff.levelBuffs; }
  float BasePower() const { return PowerOf(baseAtk, baseHp); }
  float CurrentPower() const { return PowerOf(CurrentAtk(), CurrentHp()); }

  const GearBuff& GetRarityBuff(GameRarity rarity) const;
  /// Everything it adds to its wearer.
  BonusStasData LoadBonusStats() const;
  static void LoadBuffData(const GearBuff& buff, GameRarity rarity, BonusStasData& bonus);

private:
  float PowerOf(float atk, float hp) const { return atk * increasePower + hp * increaseEffectiveHP / 10; }
};
/// The same object for everybody who holds it.
using GearList = std::vector<std::shared_ptr<GearData>>;

namespace GearDataExtensions {
bool IsMaxLevel(const GearData& gear, int addedLevel = 0);
bool IsLevelUpable(const GearData& gear, int addedLevel = 0);
UpgradeBtnType ShouldShowUpgradeType(const GearData& gear);
/// What it adds to the power of that hero.
int LoadPowerForHero(const GearData& gear, int heroId, const CharacterStasConfig& stasConfig);
}  // namespace GearDataExtensions

namespace TypeGearBuffFormatter {
std::string ToDisplayName(TypeGearBuff type);
}

namespace FragmentIdGenerator {
/// The currency of a hero's shards.
constexpr int GetFragmentId(int heroId) { return heroId + int(CurrencyType::RandomShard); }
/// 0 for any other currency.
constexpr int GetHeroId(int currencyId) {
  const bool isShard = currencyId > GetFragmentId(0) && currencyId < int(CurrencyType::ShardGear);
  return isShard ? currencyId - GetFragmentId(0) : 0;
}
}  // namespace FragmentIdGenerator

}  // namespace Varnholt
