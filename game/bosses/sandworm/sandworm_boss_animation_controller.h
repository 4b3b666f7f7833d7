/*
 * Turns the calls of the sandworm's skills into triggers for its state machine. The names must
 * match those in the controller file. A ray, for example, fires RayStart, RayAttack and RayEnd in
 * turn.
 */
#pragma once
#include "game/combat/character/character_animator_control.h"

namespace Varnholt {

/// Leads the sandworm's state machine, content/controllers/sandworm_boss.yaml.
class SandwormBossAnimationController : public CharacterAnimatorControl {
public:
  void PlayGobbleCharge() { SetTrigger("Gobble"); }
  void PlayGobbleEnd() { SetTrigger("GobbleEnd"); }
  void PlayWormStepCharge() { SetTrigger("Step"); }
  void PlayWormStepEnd() { SetTrigger("StepEnd"); }
  void PlayWormRayStart() { SetTrigger("RayStart"); }
  void PlayAttackWormRay() { SetTrigger("RayAttack"); }
  void PlayWormRayEnd() { SetTrigger("RayEnd"); }

private:
  FIELDS(SandwormBossAnimationController)
};

}  // namespace Varnholt
