/*
 * The blow itself is left to the dancer's controller, which gets this skill's damage rate; targets
 * are judged by her own attack range.
 */
#include "game/heroes/kits/blade_dancer/moon_dance_skill.h"

#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"

namespace Varnholt {

bool MoonDanceSkill::CanTargetUnit() {
  return baseHeroOwner->HasTargetWithinAttackRange(baseHeroOwner->GetAttackRange(), attackType);
}

void MoonDanceSkill::UseSkill() {
  BladeDancerSkill::UseSkill();
  Dancer().UseMoonDance(skillData->rateDamage);
}

}  // namespace Varnholt
