/*
 * Scales a node's x and y back and forth between two sizes.
 */
#include "game/core/motion/ping_pong_scale.h"

#include "engine/time/clock.h"

namespace Varnholt {

void PingPongScale::OnFrame() {
  percent += sign * speed * Time::Frame();
  // Testing only the end ahead keeps an overshoot from flipping the sign twice.
  if (sign > 0 ? percent >= 1 : percent <= 0) sign = -sign;
  float scale = a + (b - a) * std::clamp(percent, 0.0f, 1.0f);
  node->SetLocalScale({scale, scale, node->LocalScale().z});
}

}  // namespace Varnholt
