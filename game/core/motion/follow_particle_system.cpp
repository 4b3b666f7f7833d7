/*
 * Copies the target's position and reverses the owner's direction, each only if that node is set.
 */
#include "game/core/motion/follow_particle_system.h"

namespace Varnholt {

void FollowParticleSystem::OnLate() {
  if (target) node->SetPosition(target->Position());
  if (owner) node->SetForward(-owner->Forward());
}

}  // namespace Varnholt
