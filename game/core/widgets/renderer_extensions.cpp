/*
 * Counts how many corners of a rectangle lie inside the window; the two public functions differ
 * only in how a world point becomes a pixel.
 */
#include "game/core/widgets/renderer_extensions.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/ui/rectangle.h"

namespace Varnholt {

template <class ToPixel>
static int CountCorners(const Rectangle& rectangle, ToPixel toPixel) {
  Rect screen{Vec2(0), Window::Size()};
  int count = 0;
  // Each corner adds 1 or 0: a small element halfway over the left edge gives 2.
  for (Vec2 corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)})
    count += screen.Contains(toPixel(rectangle.WorldPoint(corner)));
  return count;
}

int RendererExtensions::CountCornersVisibleFrom(const Rectangle& rectangle, const Camera& camera) {
  return CountCorners(rectangle, [&](Vec3 corner) { return Vec2(camera.ToScreen(corner)); });
}

int RendererExtensions::CountCornersVisibleOnScreen(const Rectangle& rectangle) {
  return CountCorners(rectangle, [](Vec3 corner) { return Vec2(corner); });
}

}  // namespace Varnholt
