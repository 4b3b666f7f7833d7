/*
 * Starts the aimed shot once a target is in range: the hero controller does the attack, this class
 * the cooldown and cast effect.
 */
#include "game/heroes/kits/lunar/lunar_dead_eye_skill.h"

#include "game/heroes/kits/lunar/lunar_hero_controller.h"

namespace Varnholt {

bool LunarDeadEyeSkill::CanTargetUnit() {
  return baseHeroOwner->HasTargetWithinAttackRange(baseHeroOwner->GetAttackRange(), attackType);
}

void LunarDeadEyeSkill::UseSkill() {
  ResetCooldown();
  After("ShowCastVfx", castVfxDelay);
  dynamic_cast<LunarHeroController&>(*baseHeroOwner).AttackDeadEyeLogic();
}

}  // namespace Varnholt
