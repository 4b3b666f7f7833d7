#include "game/buildings/garrisons/spawner_vfx_trail.h"

#include "game/combat/movement/jump_controller.h"

namespace Varnholt {

constexpr float trailLingers = 1;  // seconds after it has landed

void SpawnerVFXTrail::StartFly(Vec3 target, std::function<void()> onComplete) {
  OnComplete = std::move(onComplete);
  jumpController->OnJumpAttack = [this] { Hide(); };
  jumpController->StartJump(target);
}

void SpawnerVFXTrail::Hide() {
  if (auto landed = std::exchange(OnComplete, {})) landed();
  After("DisableDelay", trailLingers);
}

/// It goes with its house, whose next life needs it free.
void SpawnerVFXTrail::OnDisable() {
  OnComplete = {};
  CancelCalls();
  DisableDelay();
}

void SpawnerVFXTrail::DisableDelay() {
  node->SetActive(false);
  node->SetLocalPosition(Vec3(0));
}

}  // namespace Varnholt
