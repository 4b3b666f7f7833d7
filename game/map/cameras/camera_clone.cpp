/*
 * Gives the second camera the target's height and z, while it keeps its own x.
 */
#include "game/map/cameras/camera_clone.h"

#include "engine/scenes/node.h"

namespace Varnholt {

void CameraClone::UpdateZPosFollowTargetCam() {
  const Vec3 target = targetCam->node->Position();
  cam->node->SetPosition({cam->node->Position().x, target.y, target.z});
}

}  // namespace Varnholt
