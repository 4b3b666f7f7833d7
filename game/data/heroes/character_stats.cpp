/*
 * Adds and subtracts blocks of stats and computes power from them. Two lists of member pointers
 * say which stats the operators combine, and Combine walks them, so a stat outside its list keeps
 * the default of the fresh result. GetPower joins a bonus with a character's stats and the weights
 * from the tables into one float, which WholePower turns into the number to show.
 */
#include "game/data/heroes/character_stats.h"

#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

namespace {

constexpr float highestRate = 0.99f;  // of blocking and evading in the power formula, which divides by the rest

// A new stat has to be entered here to take part in sums and differences. The collect range is
// missing because the operators treat it separately; the three power fields and expDrop are
// missing too and come out as 0.
constexpr float CharacterStasConfig::* characterStats[] = {&CharacterStasConfig::hp,
                                                           &CharacterStasConfig::dmg,
                                                           &CharacterStasConfig::armor,
                                                           &CharacterStasConfig::asp,
                                                           &CharacterStasConfig::range,
                                                           &CharacterStasConfig::detechRange,
                                                           &CharacterStasConfig::spd,
                                                           &CharacterStasConfig::crit,
                                                           &CharacterStasConfig::critDmg,
                                                           &CharacterStasConfig::hpRegeneration,
                                                           &CharacterStasConfig::attackProjectileSpeed,
                                                           &CharacterStasConfig::damageReflectRate,
                                                           &CharacterStasConfig::blockRate,
                                                           &CharacterStasConfig::evasion,
                                                           &CharacterStasConfig::blockRateIgnore,
                                                           &CharacterStasConfig::evasionIgnore,
                                                           &CharacterStasConfig::sizeScale,
                                                           &CharacterStasConfig::cooldownReduce};
// Covers every field of BonusStasData. One left out would be lost whenever the bonuses of several
// pieces of gear are added up.
constexpr float BonusStasData::* bonusStats[] = {&BonusStasData::hp,
                                                 &BonusStasData::dmg,
                                                 &BonusStasData::asp,
                                                 &BonusStasData::spd,
                                                 &BonusStasData::cooldownReduce,
                                                 &BonusStasData::percentHp,
                                                 &BonusStasData::percentDmg,
                                                 &BonusStasData::crit,
                                                 &BonusStasData::critDmg,
                                                 &BonusStasData::blockRate,
                                                 &BonusStasData::evasion,
                                                 &BonusStasData::expDrop};

// The array is taken by reference so that its length is deduced and the loop covers it whole.
template <class Block, size_t count, class Operation>
void Combine(Block& result, const Block& a, const Block& b, float Block::* const (&stats)[count], Operation operation) {
  for (float Block::* stat : stats) result.*stat = operation(a.*stat, b.*stat);
}

// Rarity and classes can't be added, so a result takes them from the left operand; a + b and b + a
// may differ in them.
CharacterStasConfig OfKind(const CharacterStasConfig& like) {
  CharacterStasConfig result;
  result.initialRarity = like.initialRarity;
  result.characterClasses = like.characterClasses;
  return result;
}

}  // namespace

CharacterStasConfig CharacterStasConfig::Clone() const {
  // Copying first keeps the power fields and expDrop, which the operators would drop.
  CharacterStasConfig result = *this;
  result.initialRarity = GameRarity::Common;
  result.characterClasses.clear();
  return result;
}

CharacterStasConfig CharacterStasConfig::operator+(const CharacterStasConfig& other) const {
  CharacterStasConfig result = OfKind(*this);
  Combine(result, *this, other, characterStats, std::plus());
  result.itemCollectRange = std::max(itemCollectRange, other.itemCollectRange);
  return result;
}

CharacterStasConfig CharacterStasConfig::operator-(const CharacterStasConfig& other) const {
  CharacterStasConfig result = OfKind(*this);
  Combine(result, *this, other, characterStats, std::minus());
  // Subtracting doesn't undo adding: with ranges 3 and 5 the sum has 5, and taking the second away
  // again leaves min(5, 5) = 5, not 3.
  result.itemCollectRange = std::min(itemCollectRange, other.itemCollectRange);
  return result;
}

BonusStasData BonusStasData::operator+(const BonusStasData& other) const {
  BonusStasData result;
  Combine(result, *this, other, bonusStats, std::plus());
  return result;
}

BonusStasData BonusStasData::operator-(const BonusStasData& other) const {
  BonusStasData result;
  Combine(result, *this, other, bonusStats, std::minus());
  return result;
}

BonusStasData BonusStasData::Visit(const CharacterStasConfig& character) const {
  BonusStasData result = *this;
  result.hp += percentHp * character.hp;
  result.dmg += percentDmg * character.dmg;
  // The shares are now contained in the amounts, so they are cleared to keep them from counting
  // twice. A share of 0.1 on 200 health adds 20, and a second Visit adds nothing more.
  result.percentHp = result.percentDmg = 0;
  return result;
}

// Of the character only attackPower, hpPower and critDmg are read; its dmg and hp don't enter.
// Crit, speed, blocking and evasion come from the bonus alone.
float BonusStasData::GetPower(int heroId, const CharacterStasConfig& character) const {
  const GameCharacterConfig* weights = CacheGameConfigs::Get().FindCharacter(heroId);
  if (!weights) throw std::out_of_range("no power without a character " + std::to_string(heroId) + " in the tables");
  // A rate of 1 would divide by zero below and a higher one would turn the result negative. At the
  // cap of 0.99 the block term is about 199 and the evasion term about 99.
  const float block = std::min(blockRate, highestRate), evade = std::min(evasion, highestRate);

  // The constants cancel out for crit 0 and a total critDmg of 1.5, which leaves asp +
  // increasePower. Each 0.1 of crit adds 0.1 + 0.15 = 0.25.
  const float offenceFactor = ((crit + 0.9f) + (crit + 0.1f) * 1.5f - 1.05f) + (asp + weights->increasePower) +
                              ((character.critDmg + critDmg) * 0.1f + 0.9f - 1.05f);
  // The percentage also raises the flat bonus, unlike in Visit: 50 damage on an attackPower of 150
  // with 0.1 gives 1.1 * 200 = 220.
  const float offence = ((percentDmg + 1) * (dmg + character.attackPower)) * offenceFactor;
  // Without blocking and evasion this is 1 + spd + increaseEffectiveHP. Blocking weighs double: a
  // rate of 0.5 adds 2, the same evasion adds 1.
  const float defenceFactor = (2 / (1 - block) - 1) + ((1 / (1 - evade) - 1) + (spd + weights->increaseEffectiveHP));
  const float defence = ((character.hpPower + hp) * (percentHp + 1)) * defenceFactor;
  return offence + defence;
}

int WholePower(float power) {
  // The limits are doubles because float can't hold 2147483647 exactly and would round it up, out
  // of the range of int. Clamping has to come before the cast, which is undefined for values that
  // don't fit.
  constexpr double lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
  return int(std::clamp(double(power), lowest, highest));
}

}  // namespace Varnholt
