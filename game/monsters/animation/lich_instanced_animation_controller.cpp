/*
 * Finds the lich above it on waking, and drops requests to idle while that lich forbids
 * interruption.
 */
#include "game/monsters/animation/lich_instanced_animation_controller.h"

#include "game/monsters/lich.h"

namespace Varnholt {

void LichInstancedAnimationController::OnWake() {
  InstancedAnimationController::OnWake();
  lich = node->GetInParents<Lich>();
}

void LichInstancedAnimationController::PlayIdleAnimation() {
  // With no lich found, it idles as usual.
  if (!lich || !lich->IsPreventInteruptAnim()) InstancedAnimationController::PlayIdleAnimation();
}

}  // namespace Varnholt
