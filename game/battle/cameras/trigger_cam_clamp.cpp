#include "game/battle/cameras/trigger_cam_clamp.h"

#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/camera_position_clamp.h"

namespace Varnholt {

static CameraPositionClamp* Clamp() {
  return BattleController::instance ? BattleController::instance->cameraPositionClamp.Get() : nullptr;
}

void TriggerCamClamp::OnContactEnter(Collider& other) {
  inside.emplace_back(&other);
  if (Clamp()) Clamp()->SetParemeter(minX, maxX, minZ, maxZ);
}

void TriggerCamClamp::OnContactExit(Collider&) { Release(); }

/// Whoever falls in it never leaves it.
void TriggerCamClamp::OnFrame() {
  if (inside.empty()) return;
  std::erase_if(inside, [](const Ref<Collider>& one) { return !one || !one->IsActive(); });
  if (inside.empty()) Release();
}

/// It may go with its stage while the squad is inside: then nobody leaves it.
void TriggerCamClamp::OnDisable() {
  if (!inside.empty()) Release();
}

void TriggerCamClamp::Release() {
  inside.clear();
  if (Clamp()) Clamp()->SetDefaultParemeter();
}

}  // namespace Varnholt
