#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

/// His normal attack as one of his skills.
class GunMasterNormalAttack : public BaseHeroSkill {
public:
  bool CanUseSkill() override { return true; }
  void UseSkill() override;

private:
  Routine Show();

  FIELDS(GunMasterNormalAttack)
};

}  // namespace Varnholt
