/*
 * Hands steps and switching on to a CapsuleMover, if there is one. MoveToTarget heads straight for
 * the place, height included, through the inherited Move, which comes back to ControllerMove.
 */
#include "game/combat/movement/character_movement_by_character_controller.h"

namespace Varnholt {

void CharacterMovementByCharacterController::ControllerMove(Vec3 dir) {
  if (characterController) characterController->Move(dir);
}

void CharacterMovementByCharacterController::MoveToTarget(Vec3 targetPos, float speed) {
  Move(Normalized(targetPos - node->Position()), speed);
}

void CharacterMovementByCharacterController::SetEnabledController(bool isEnable) {
  if (characterController) characterController->SetEnabled(isEnable);
}

}  // namespace Varnholt
