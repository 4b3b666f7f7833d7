/*
 * Keeps a world rotation of its own and writes it back each frame.
 */
#include "game/core/motion/turning/auto_rotate_by_parent.h"

#include "engine/time/clock.h"

namespace Varnholt {

void AutoRotateByParent::OnFrame() {
  selfRotation = selfRotation * TurnAbout(axis, spinSpeed * Time::Frame());
  node->SetRotation(selfRotation);
}

}  // namespace Varnholt
