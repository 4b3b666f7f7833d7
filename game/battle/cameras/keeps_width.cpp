/*
 * Enlarges the lens angle on tall screens by as much as they exceed the usual shape, so that the
 * width in view stays the same.
 */
#include "game/battle/cameras/keeps_width.h"

#include "engine/graphics/window.h"

namespace Varnholt {

constexpr float usualShape = 16.0f / 9;

void KeepsWidth::AfterPosition(Shot& shot) {
  const Vec2 screen = Window::Size();
  if (screen.y <= screen.x * usualShape) return;
  float longer = screen.y / screen.x / usualShape;
  // The visible height grows with the tangent of the half angle, not with the angle: on a screen
  // of 900 by 2000 longer is 1.25, and 60 degrees become about 71.6, not 75.
  shot.angle = 2 * std::atan(std::tan(shot.angle / 2 * toRadians) * longer) / toRadians;
}

}  // namespace Varnholt
