/// How much of an element of the interface is on the screen.
#pragma once
#include "game/core/names.h"

namespace Engine {
class Camera;
class Rectangle;
}  // namespace Engine

namespace Varnholt::RendererExtensions {

// Elements that a camera shows.
int CountCornersVisibleFrom(const Rectangle& rectangle, const Camera& camera);
inline bool IsFullyVisibleFrom(const Rectangle& rectangle, const Camera& camera) {
  return CountCornersVisibleFrom(rectangle, camera) == 4;
}
inline bool IsVisibleFrom(const Rectangle& rectangle, const Camera& camera) {
  return CountCornersVisibleFrom(rectangle, camera) > 0;
}

// Elements that lie over everything.
int CountCornersVisibleOnScreen(const Rectangle& rectangle);
inline bool IsFullyVisibleOnScreen(const Rectangle& rectangle) { return CountCornersVisibleOnScreen(rectangle) == 4; }
inline bool IsVisibleOnScreen(const Rectangle& rectangle) { return CountCornersVisibleOnScreen(rectangle) > 0; }

}  // namespace Varnholt::RendererExtensions
