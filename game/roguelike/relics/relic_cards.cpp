/*
 * Turns relics into battle bonuses and into text. OnVisit writes a relic's bonus into a
 * RelicRootData; the levelled kinds share one OnVisit and one GetDescription, which ask GetEffect
 * for the values, target field, text key and unit. The kinds of one level write their fields
 * directly and ignore the level passed in.
 */
#include "game/roguelike/relics/relic_cards.h"

#include "game/core/texts/localization_manager.h"
#include "game/data/money_format.h"

namespace Varnholt {

constexpr int bonusLevelsAtBoss = 15, bonusLevelsInSurvival = 5;

// ---- of many levels

void LevelledRelicCard::OnVisit(RelicRootData& relicRootData, int level) const {
  Effect effect = GetEffect();
  // Assigned, not added: if two relics share a field, the one visited last counts.
  relicRootData.*effect.bonus = ValueAt(effect.values, level);
}

std::string LevelledRelicCard::GetDescription() const {
  Effect effect = GetEffect();
  float value = OwnedValue(effect.values);
  // Handed over as stored, without the conversion below, so the text has to deal with the raw
  // number.
  if (effect.unit == Unit::Percent) return Localized(effect.textKey, {value});
  // A share of 0.1234 becomes 1234, is rounded and ends as 12.34; Points skip this step.
  if (effect.unit != Unit::Points) value = std::round(value * 10000) / 100;  // or 0.15 would read "15.0"
  return Localized(effect.textKey, {MoneyFormat::FormatMoney(value, effect.unit == Unit::WholeShare ? "F0" : "F1")});
}

using RelicEffect = LevelledRelicCard::Effect;

RelicEffect BonusAtk::GetEffect() const {
  return {bonusAtkDmg, &RelicRootData::bonusAtkDmg, "RELIC_GIVES_ATTACK", Unit::Points};
}
RelicEffect BonusMaxHp::GetEffect() const {
  return {bonusMaxHp, &RelicRootData::bonusMaxHp, "RELIC_GIVES_HEALTH", Unit::Points};
}
RelicEffect BonusCritRate::GetEffect() const {
  return {bonusCritRate, &RelicRootData::bonusCritRate, "RELIC_GIVES_CRIT_RATE", Unit::Share};
}
RelicEffect BonusCritDmgRate::GetEffect() const {
  return {bonusCritDmgRate, &RelicRootData::bonusCritDmgRate, "RELIC_GIVES_CRIT_DAMAGE", Unit::Share};
}
RelicEffect BonusEvasionRate::GetEffect() const {
  return {bonusEvasionRate, &RelicRootData::bonusEvasionRate, "RELIC_GIVES_EVASION", Unit::Share};
}
RelicEffect DecreaseSkillCooldownRate::GetEffect() const {
  return {decreaseSkillCooldownRate, &RelicRootData::decreaseSkillCooldownRate, "RELIC_GIVES_COOLDOWN", Unit::Share};
}
RelicEffect BonusExpCollectRange::GetEffect() const {
  return {bonusExpCollectRange, &RelicRootData::bonusCollectExpRange, "RELIC_GIVES_EXP_RANGE", Unit::Share};
}
// WholeShare picks F0 where Share picks F1, so 0.2 is written as a whole percent.
RelicEffect BonusExpRateInBattle::GetEffect() const {
  return {bonusExpRateInBattle, &RelicRootData::bonusExpRateInBattle, "RELIC_GIVES_EXP", Unit::WholeShare};
}
RelicEffect BonusGearDropRateInCampaign::GetEffect() const {
  return {bonusGearDropRateInCampaign, &RelicRootData::bonusGearDropRateInCampaign, "RELIC_GIVES_GEAR_DROP",
          Unit::Share};
}
// From here on the card's field and the one it feeds have different names: bonusHpWhenLevelUp goes
// to rateBonusHealthWhenLevelUp.
RelicEffect BonusHpWhenLevelUp::GetEffect() const {
  return {bonusHpWhenLevelUp, &RelicRootData::rateBonusHealthWhenLevelUp, "RELIC_GIVES_LEVEL_HEALING", Unit::Share};
}
RelicEffect BonusPercentHPFromItem::GetEffect() const {
  return {bonusPercentHPFromItem, &RelicRootData::bonusHealthRateFromItem, "RELIC_GIVES_ORB_HEALING", Unit::Share};
}
// Despite the name it gives no levels but a rate of coin gain.
RelicEffect BonusLevelCoinRush::GetEffect() const {
  return {bonusCoinGainRate, &RelicRootData::rateBonusCoinGain, "RELIC_GIVES_COIN_RUSH", Unit::Percent};
}
RelicEffect BonusLevelSoulRush::GetEffect() const {
  return {bonusSoulGainRate, &RelicRootData::rateBonusSoulGain, "RELIC_GIVES_SOUL_RUSH", Unit::Percent};
}

// ---- of one level

void RevivalHero::OnVisit(RelicRootData& relicRootData, int) const {
  relicRootData.revivalFirstHeroDie = true;
  relicRootData.revivalFirstHeroHPRate = revivalHPRate;
}
std::string RevivalHero::GetDescription() const { return Localized("RELIC_GIVES_REVIVAL"); }

void BonusLevelCampaignCard::OnVisit(RelicRootData& relicRootData, int) const {
  relicRootData.numBonusLevelInCampaignMode = 1;
}
void BonusLevelDefenderMode::OnVisit(RelicRootData& relicRootData, int) const {
  relicRootData.numBonusLevelInDefenderMode = 1;
}
// One relic serves two kinds of chapter: 15 levels for bosses and 5 for survival.
void BonusLevelBossTowerMode::OnVisit(RelicRootData& relicRootData, int) const {
  relicRootData.numBonusLevelInBossChapter = bonusLevelsAtBoss;
  relicRootData.numBonusLevelInSurvivalChapter = bonusLevelsInSurvival;
}

void BookOfMythic::OnVisit(RelicRootData& relicRootData, int) const { relicRootData.bonusMythicCardRate = bonusRate; }

void DateAtLevel::OnVisit(RelicRootData& relicRootData, int) const {
  // This level is the card's own field, not the relic's level, which the parameter list leaves
  // unnamed. Values other than 4 and 16 change nothing.
  if (level == 4) relicRootData.bonusUltimateRateInLevel4 = rate;
  if (level == 16) relicRootData.bonusUltimateRateInLevel16 = rate;
}
std::string DateAtLevel::GetDescription() const { return Localized("RELIC_GIVES_ULTIMATE", {level}); }

}  // namespace Varnholt
