/*
 * Hands itself to the battle controller on waking, so that others can swap its bounds, and then
 * holds x and z of each shot within them; the height stays free.
 */
#include "game/battle/cameras/camera_position_clamp.h"

#include "game/battle/battle_controller.h"

namespace Varnholt {

constexpr float unbounded = 9999;

void CameraPositionClamp::OnWake() {
  if (BattleController::instance) BattleController::instance->cameraPositionClamp = this;
}

void CameraPositionClamp::SetParemeter(float left, float right, float back, float front) {
  minX = left, maxX = right, minZ = back, maxZ = front;
  SetEnabled(true);
}

void CameraPositionClamp::SetDefaultParemeter() { SetParemeter(-unbounded, unbounded, -unbounded, unbounded); }

void CameraPositionClamp::AfterPosition(Shot& shot) {
  // The minimum is applied last and wins where the bounds are crossed, a case in which std::clamp
  // would be undefined.
  shot.position.x = std::max(std::min(shot.position.x, maxX), minX);
  shot.position.z = std::max(std::min(shot.position.z, maxZ), minZ);
}

}  // namespace Varnholt
