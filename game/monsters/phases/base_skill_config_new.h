#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// The numbers of a monster's skill, as an asset.
class BaseSkillConfig_New : public Asset {
public:
  std::string skillName, skillComponentClassName;
  float cooldown = 0, rateDmg = 0, rangeAtk = 0;

private:
  FIELDS(BaseSkillConfig_New, skillName, cooldown, rateDmg, rangeAtk, skillComponentClassName)
};

}  // namespace Varnholt
