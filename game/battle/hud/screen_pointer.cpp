/*
 * Eases HUD arrows toward a goal: at a share of 0.5, 100 pixels of distance become 50, then 25.
 */
#include "game/battle/hud/screen_pointer.h"

namespace Varnholt {

void ScreenPointer::Glide(Node& pointer, Vec2 pixel, float share) {
  pointer.SetPosition(Lerp(pointer.Position(), Vec3(pixel, 0), share));
}

Quat ScreenPointer::Toward(Vec2 direction) {
  // A direction of almost no length has no angle, so the arrow points up.
  if (glm::dot(direction, direction) < 1e-15f) return Quat(1, 0, 0, 0);
  return glm::angleAxis(std::atan2(-direction.x, direction.y), forward);
}

void ScreenPointer::Turn(Node& pointer, Vec2 direction, float share) {
  pointer.SetLocalRotation(glm::slerp(pointer.LocalRotation(), Toward(direction), share));
}

}  // namespace Varnholt
