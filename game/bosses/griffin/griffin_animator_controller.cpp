/*
 * Switches the animator's flight flag and the attack logic together, and gives the configured
 * times of death and intro in place of what the base class returns.
 */
#include "game/bosses/griffin/griffin_animator_controller.h"

#include "game/monsters/harpies/griffin_attack_logic.h"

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

}  // namespace Varnholt
