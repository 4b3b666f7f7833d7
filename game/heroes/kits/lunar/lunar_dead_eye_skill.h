#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

/// An aimed shot, after which her arrows mark whom they hit. It needs neither rest nor luck, only a target.
class LunarDeadEyeSkill : public BaseHeroSkill {
public:
  bool CanUseSkill() override { return !IsLocked(); }
  bool CanTargetUnit() override;
  void UseSkill() override;
  FIELDS(LunarDeadEyeSkill)
};

}  // namespace Varnholt
