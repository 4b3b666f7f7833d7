/*
 * Raises the shared event that belongs to a strength, and leaves the shaking itself to whoever
 * listens to that event.
 */
#include "game/battle/cameras/cam_shake_manager.h"

namespace Varnholt {

void CamShakeManager::ShakeCamera(CamShakePower power) {
  if (!instance) return;
  switch (power) {
    case CamShakePower::LIGHT:
      return instance->lightShakeEvent->Raise();
    case CamShakePower::MEDIUM:
      return instance->mediumShakeEvent->Raise();
    case CamShakePower::STRONG:
      return instance->strongShakeEvent->Raise();
  }
}

}  // namespace Varnholt
