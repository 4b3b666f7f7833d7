#include "game/battle/cameras/trigger_cam_clamp.h"

#include "game/battle/battle_controller.h"
#include "game/battle/cameras/camera_position_clamp.h"

namespace Varnholt {

static CameraPositionClamp* Clamp() {
  return BattleController::instance ? BattleController::instance->cameraPositionClamp.Get() : nullptr;
}

void TriggerCamClamp::OnContactEnter(Collider&) {
  isEntered = true;
  if (Clamp()) Clamp()->SetParemeter(minX, maxX, minZ, maxZ);
}

void TriggerCamClamp::OnContactExit(Collider&) { Release(); }

/// It may go with its stage while the squad is inside: then nobody leaves it.
void TriggerCamClamp::OnDisable() {
  if (isEntered) Release();
}

void TriggerCamClamp::Release() {
  isEntered = false;
  if (Clamp()) Clamp()->SetDefaultParemeter();
}

}  // namespace Varnholt
