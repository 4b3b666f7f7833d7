#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

struct ArthurHolyAuraSkillLevel {
  int level = 0;            // of the ability
  float timeActive = 0;     // seconds in which nothing hurts him
  float rateHealingHp = 0;  // share of his health
  FIELDS(ArthurHolyAuraSkillLevel, level, timeActive, rateHealingHp)
};

/// What the holy aura does for Arthur at each of its levels.
class ArthurHolyAuraSkillConfig : public Asset {
public:
  std::vector<ArthurHolyAuraSkillLevel> listArthurHolyAuraSkillLevel;
  FIELDS(ArthurHolyAuraSkillConfig, listArthurHolyAuraSkillLevel)
};

}  // namespace Varnholt
