/*
 * Turns an owned piece of gear into numbers: attack and health from its level and merge tier, plus
 * its bonus lines. LoadBonusStats gathers them in one BonusStasData, taking the lines up to the
 * current rarity and letting KindOf pick the stat that each one raises. The power for a hero is
 * computed from that block. Buff names come through KindOf as well, so the stat and the label of a
 * buff are chosen in one place.
 */
#include "game/data/gear/gear_data.h"

#include "engine/format/number.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/tables/game_limit_break_config.h"

namespace Varnholt {

namespace {

struct BuffKind {
  TypeGearBuff type;
  float BonusStasData::* stat;  // none: the buff is no stat
  const char* nameKey;
};
constexpr BuffKind buffKinds[] = {
    {TypeGearBuff::AttackSpeed, &BonusStasData::asp, "BUFF_AttackSpeed"},
    {TypeGearBuff::MovementSpeed, &BonusStasData::spd, "BUFF_MovementSpeed"},
    {TypeGearBuff::CooldownReduce, &BonusStasData::cooldownReduce, "BUFF_CooldownReduce"},
    {TypeGearBuff::CritDamage, &BonusStasData::critDmg, "BUFF_CritDamage"},
    {TypeGearBuff::ExpCollectInBattle, &BonusStasData::expDrop, "BUFF_Exp"},
    {TypeGearBuff::Evasion, &BonusStasData::evasion, "BUFF_Evasion"},
    {TypeGearBuff::BlockRate, &BonusStasData::blockRate, "BUFF_BlockRate"},
    {TypeGearBuff::SkillChance, nullptr, "BUFF_SkillChance"},
    {TypeGearBuff::CritChance, &BonusStasData::crit, "BUFF_CritChance"},
    {TypeGearBuff::AttackDamagePoint, &BonusStasData::dmg, "BUFF_Attack"},
    {TypeGearBuff::HealthPoint, &BonusStasData::hp, "BUFF_Health"},
    {TypeGearBuff::AttackDamagePercent, &BonusStasData::percentDmg, "BUFF_Attack"},
    {TypeGearBuff::HealthPercent, &BonusStasData::percentHp, "BUFF_Health"},
};
constexpr BuffKind skillKind{TypeGearBuff::Skill, nullptr, "BUFF_Dmg"};

const BuffKind& KindOf(TypeGearBuff type) {
  for (const BuffKind& kind : buffKinds)
    if (kind.type == type) return kind;
  // A type without a row lands here too, so it raises no stat and is shown under this name key.
  return skillKind;
}

float StatAt(const GearStatBuff& stats, int level, GearMergeRarity rarity) {
  // Levels outside the list take the nearest end: with 120 entries, level 121 reads index 119 and
  // level 0 reads index 0. An empty list still asks for index 0, where at() throws.
  const int onCurve = std::max(std::min(level, int(stats.levelBuffs.size())), 1);
  return std::ceil(stats.levelBuffs.at(size_t(onCurve - 1)) * GameLimitBreakConfig::AggStatCoef(rarity));
}

}  // namespace

GearBuff::GearBuff(const GearBuffModel& model, GameRarity line)
    : typeGearBuff(model.typeGearBuff), valueBuff(model.value), skillSlug(model.skillSlug) {
  // All five fields get the value of this line's rarity, so a later merge of the gear adds lines
  // but leaves their values alone.
  commonBuff = rareBuff = epicBuff = legendaryBuff = mythicBuff = model.GetBuffRarity(line);
}

float GearBuff::GetBuffValue(GameRarity rarity) const {
  // Skills return before the rarity is looked at, so an unknown rarity doesn't throw for them.
  if (typeGearBuff == TypeGearBuff::Skill) return valueBuff;
  if (const float* value = OfRarity(rarity, commonBuff, rareBuff, epicBuff, legendaryBuff, mythicBuff)) return *value;
  throw std::out_of_range("no gear buff of rarity " + std::to_string(int(rarity)));
}

std::string GearBuff::ToDisplay(GameRarity rarity, int) const {
  const float value = GetBuffValue(rarity);
  const bool isPlain = typeGearBuff == TypeGearBuff::AttackDamagePoint || typeGearBuff == TypeGearBuff::HealthPoint;
  return isPlain ? ToText(value) : FormatNumber(value, "0.0%");
}

std::string GearData::ShownName() const { return Localized(TextKey("GEAR_", nameGear)); }

GameRarity GearData::GearRarity() const { return GameLimitBreakConfig::ToGameRarity(mergeRarity); }

float GearData::GetAtk(int atLevel, GearMergeRarity rarity) const { return StatAt(atkBuff, atLevel, rarity); }
float GearData::GetHp(int atLevel, GearMergeRarity rarity) const { return StatAt(hpBuff, atLevel, rarity); }

const GearBuff& GearData::GetRarityBuff(GameRarity rarity) const {
  const GearBuff* line = OfRarity(rarity, commonBuff, rareBuff, epicBuff, legendaryBuff, mythicBuff);
  return line ? *line : commonBuff;
}

BonusStasData GearData::LoadBonusStats() const {
  BonusStasData bonus;
  bonus.hp += CurrentHp();
  bonus.dmg += CurrentAtk();
  const GameRarity rarity = GearRarity();
  for (int line = 0; line <= int(rarity); ++line) LoadBuffData(GetRarityBuff(GameRarity(line)), rarity, bonus);
  return bonus;
}

void GearData::LoadBuffData(const GearBuff& buff, GameRarity rarity, BonusStasData& bonus) {
  // Buffs without a stat, such as SkillChance, leave the bonus unchanged and their value isn't
  // read.
  if (auto stat = KindOf(buff.typeGearBuff).stat) bonus.*stat += buff.GetBuffValue(rarity);
}

bool GearDataExtensions::IsMaxLevel(const GearData& gear, int addedLevel) {
  return gear.level + addedLevel >= GearData::MAX_LEVEL;
}

bool GearDataExtensions::IsLevelUpable(const GearData& gear, int addedLevel) {
  // Tells whether the added levels still fit: 119 plus 1 does, 120 plus 1 doesn't.
  return gear.level + addedLevel <= GearData::MAX_LEVEL;
}

UpgradeBtnType GearDataExtensions::ShouldShowUpgradeType(const GearData& gear) {
  return IsMaxLevel(gear) ? UpgradeBtnType::LevelMax : UpgradeBtnType::LevelUp;
}

int GearDataExtensions::LoadPowerForHero(const GearData& gear, int heroId, const CharacterStasConfig& stasConfig) {
  // GetPower works the hero's own attackPower and hpPower in with the bonus, and throws when the
  // tables have no character with heroId.
  return WholePower(gear.LoadBonusStats().GetPower(heroId, stasConfig));
}

std::string TypeGearBuffFormatter::ToDisplayName(TypeGearBuff type) { return Localized(KindOf(type).nameKey); }

}  // namespace Varnholt
