#pragma once
#include "game/heroes/kits/blade_dancer/blade_dancer_skill.h"

namespace Varnholt {

/// A blow with the dancer's own attack box, as hard as a skill.
class MoonDanceSkill : public BladeDancerSkill {
public:
  bool CanUseSkill() override { return IsReadyAndLucky(skillData->rateActiveSkill); }
  bool CanTargetUnit() override;
  void UseSkill() override;

private:
  FIELDS(MoonDanceSkill)
};

}  // namespace Varnholt
