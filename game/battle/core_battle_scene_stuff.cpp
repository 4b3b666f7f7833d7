/*
 * Hands the follow target to the virtual camera, and does nothing when no camera is set.
 */
#include "game/battle/core_battle_scene_stuff.h"

#include "engine/cameras/virtual_camera.h"
#include "game/battle/cameras/battle_camera_confiner.h"

namespace Varnholt {

void CoreBattleSceneStuff::SetCamFollowTarget(Node* target) {
  if (virtualCamera) virtualCamera->follow = target;
}

}  // namespace Varnholt
