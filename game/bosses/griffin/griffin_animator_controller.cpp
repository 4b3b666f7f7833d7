#include "game/bosses/griffin/griffin_animator_controller.h"

#include "game/bosses/griffin/griffin_controller.h"
#include "game/monsters/harpies/griffin_attack_logic.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

void GriffinAnimatorController::SetFlying(bool isFlying) {
  SetBool("Fly", isFlying);
  isFlying ? griffinAttackLogic->ChangeToFly() : griffinAttackLogic->ChangeToGround();
}

float GriffinAnimatorController::PlayDeathAnimation(DeathType type) {
  CharacterAnimatorControl::PlayDeathAnimation(type);
  return timeDeathAnim;
}

float GriffinAnimatorController::PlayIntroAnimation() {
  CharacterAnimatorControl::PlayIntroAnimation();
  return timeIntroAnim;
}

float GriffinAnimatorController::PlayStunAnimation() {
  const auto& griffin = *Get<GriffinController>();
  const bool isInSkill = griffin.skillInUse && griffin.skillInUse != griffin.monsterNormalAttackSkill;
  return griffin.IsFlying() || isInSkill ? 0 : CharacterAnimatorControl::PlayStunAnimation();
}

}  // namespace Varnholt
