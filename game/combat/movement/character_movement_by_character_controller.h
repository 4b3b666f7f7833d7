/*
 * Declares the kind of movement that a CapsuleMover carries out: the base class works out each
 * step, and the overrides here pass it on.
 */
#pragma once
#include "engine/physics/capsule_mover.h"
#include "game/combat/movement/character_movement_controller.h"

namespace Varnholt {

/// Goes straight, and slides along the walls that it meets.
class CharacterMovementByCharacterController : public CharacterMovementController {
public:
  // Also false until OnStart has found the mover, which keeps the base class from applying gravity
  // before then.
  bool IsControllerEnabled() const override { return characterController && characterController->IsEnabled(); }
  void ControllerMove(Vec3 dir) override;
  void MoveToTarget(Vec3 targetPos, float speed) override;
  void SetEnabledController(bool isEnable) override;

  void OnStart() override { characterController = Get<CapsuleMover>(); }

private:
  FIELDS(CharacterMovementByCharacterController)

  Ref<CapsuleMover> characterController;
};

}  // namespace Varnholt
