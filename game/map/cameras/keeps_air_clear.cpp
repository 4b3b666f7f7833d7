/*
 * Starts the fog shortly before the point where the picture's upper edge meets the ground.
 */
#include "game/map/cameras/keeps_air_clear.h"

#include "engine/graphics/camera.h"
#include "engine/scenes/node.h"

namespace Varnholt {

constexpr float hazyEnd = 14;  // metres before the upper edge of the picture

void KeepsAirClear::OnLate() {
  if (!air) air = Find<Atmosphere>();
  if (!air) return;
  const View view = Get<Camera>()->GetView();
  const Ray upperEdge = view.ToRay(view.pixels * Vec2(0.5f, 1));
  // Only a falling ray meets the ground at height 0: from y = 20, falling 0.5 per metre, after 40
  // metres.
  if (upperEdge.direction.y < 0)
    air->fogBegin = upperEdge.origin.y / -upperEdge.direction.y - hazyEnd - view.standsBack;
}

}  // namespace Varnholt
