/*
 * Carries offset from the target's space into the world; without a target nothing moves.
 */
#include "game/core/motion/follow_target.h"

namespace Varnholt {

void FollowTarget::OnLate() {
  if (target) node->SetPosition(target->ToWorld(offset));
}

}  // namespace Varnholt
