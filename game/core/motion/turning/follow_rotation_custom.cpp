/*
 * Copies the chosen world angles from a target each frame and keeps the node's own for the others.
 */
#include "game/core/motion/turning/follow_rotation_custom.h"

namespace Varnholt {

void FollowRotationCustom::OnFrame() {
  if (!target) return;
  const Vec3 its = ToDegrees(target->Rotation()), own = ToDegrees(node->Rotation());
  node->SetRotation(FromDegrees({followX ? its.x : own.x, followY ? its.y : own.y, followZ ? its.z : own.z}));
}

}  // namespace Varnholt
