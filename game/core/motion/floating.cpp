/*
 * Sets the node's height by a sine of game time.
 */
#include "game/core/motion/floating.h"

#include "engine/time/clock.h"

namespace Varnholt {

void Floating::OnFrame() {
  // Without a parent, the last offset comes off first, else the offsets would add up.
  Vec3 rest = node->Parent() ? node->Parent()->Position() : node->Position() - offset;
  offset.y = floatHeight * float(std::sin(Time::Game() * floatSpeed));
  node->SetPosition(rest + offset);
}

}  // namespace Varnholt
