/// Skills and phases as assets. A battle tunes its bosses by their documents instead.
#pragma once
#include "game/monsters/phases/base_skill_config_new.h"

namespace Varnholt {

class SummonSkillConfig : public BaseSkillConfig_New {
public:
  int maxNumSummon = 0;
  FIELDS(SummonSkillConfig, maxNumSummon)
};

class CrossBoneExecutorSummonSkillConfig : public BaseSkillConfig_New {
public:
  bool isUseExecutorAttack = false;
  FIELDS(CrossBoneExecutorSummonSkillConfig, isUseExecutorAttack)
};

class PhaseConfig : public Asset {
public:
  float hpThreshold = 0;
  std::vector<Ref<BaseSkillConfig_New>> skillConfigs;
  FIELDS(PhaseConfig, hpThreshold, skillConfigs)
};

class MonsterPhasesConfig : public Asset {
public:
  std::vector<Ref<PhaseConfig>> _phases;
  FIELDS(MonsterPhasesConfig, _phases)
};

class BossHPConfig : public Asset {
public:
  std::vector<float> percentHPMilestones;  // shares of its health at which a boss changes
  FIELDS(BossHPConfig, percentHPMilestones)
};

}  // namespace Varnholt
