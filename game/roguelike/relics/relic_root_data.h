#pragma once

namespace Varnholt {

/// What all of the player's relics add up to.
struct RelicRootData {
  // Levels that a battle begins with.
  int numBonusLevelInCampaignMode = 0, numBonusLevelInDefenderMode = 0;
  int numBonusLevelInBossChapter = 0, numBonusLevelInSurvivalChapter = 0;

  float rateBonusSoulGain = 0, rateBonusCoinGain = 0;  // percent, of what the two rushes pay
  float bonusExpRateInBattle = 0, bonusGearDropRateInCampaign = 0, bonusCollectExpRange = 0;  // shares

  float bonusCritRate = 0, bonusCritDmgRate = 0, bonusEvasionRate = 0, decreaseSkillCooldownRate = 0;
  float bonusAtkDmg = 0, bonusMaxHp = 0;  // points
  float bonusHealthRateFromItem = 0;      // healing by shares heals so much more
  float rateBonusHealthWhenLevelUp = 0;   // of full health
  bool revivalFirstHeroDie = false;
  float revivalFirstHeroHPRate = 0;

  // More weight for these cards in offers.
  float bonusUltimateRateInLevel4 = 0, bonusUltimateRateInLevel16 = 0, bonusMythicCardRate = 0;

  void Reset() { *this = {}; }
};

}  // namespace Varnholt
