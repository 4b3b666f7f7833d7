/*
 * Moves its node along its forward direction, scaled by frame time.
 */
#include "game/core/motion/move_forward_object.h"

#include "engine/time/clock.h"

namespace Varnholt {

void MoveForwardObject::OnFrame() { node->SetPosition(node->Position() + node->Forward() * speed * Time::Frame()); }

}  // namespace Varnholt
