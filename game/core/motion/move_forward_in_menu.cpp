/*
 * Walks a node along its own forward direction while it faces sideways, and clamps it to a box in
 * x and z.
 */
#include "game/core/motion/move_forward_in_menu.h"

#include "engine/time/clock.h"

namespace Varnholt {

constexpr float leastYaw = 60, mostYaw = 130;  // degrees from the front, to either side

void MoveForwardInMenu::OnFrame() {
  float yaw = node->Degrees().y;
  // A yaw of 270 becomes 90, so one range test covers both sides.
  if (yaw > 180) yaw = 360 - yaw;
  if (yaw <= leastYaw || yaw >= mostYaw) return;
  node->SetPosition(ClampPosition(node->Position() + node->Forward() * speed * Time::Scale()));
}

float MoveForwardInMenu::GetPercent() const {
  // Equal limits would divide by zero.
  return minZ == maxZ ? 0 : std::clamp((node->Position().z - minZ) / (maxZ - minZ), 0.0f, 1.0f);
}

Vec3 MoveForwardInMenu::ClampPosition(Vec3 point) const {
  return {std::clamp(point.x, minX, maxX), point.y, std::clamp(point.z, minZ, maxZ)};
}

}  // namespace Varnholt
