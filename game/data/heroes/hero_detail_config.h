/// How heroes are raised, as designed.
#pragma once
#include "engine/assets/asset.h"
#include "game/data/shared_types.h"

namespace Varnholt {

/// The hero levels at which a skill reaches its steps.
struct SkillUpgradeData {
  std::vector<int> upgradeLevels;
  FIELDS(SkillUpgradeData, upgradeLevels)
};
class HeroDetailConfig : public Asset {
public:
  std::vector<SkillUpgradeData> skillsUpgradeData;  // by the skill's position, for all heroes
  Map<GameRarity, int> dictEvolveMaxLevels;

private:
  FIELDS(HeroDetailConfig, skillsUpgradeData, dictEvolveMaxLevels)
};

struct CharacterLimitBreakBonusStat {
  GameLimitBreak limitBreak = GameLimitBreak::LB0;
  float ultimateCrd = 0, ultimateDmg = 0;
  FIELDS(CharacterLimitBreakBonusStat, limitBreak, ultimateCrd, ultimateDmg)
};
class CharacterLimitBreakBonusConfig : public Asset {
public:
  std::vector<CharacterLimitBreakBonusStat> bonus;

private:
  FIELDS(CharacterLimitBreakBonusConfig, bonus)
};

}  // namespace Varnholt
