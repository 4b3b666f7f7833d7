/// What a finger meets on the screen.
#pragma once
#include "engine/ui/graphic.h"

namespace Engine {

/// Every element at this pixel that a finger would meet if nothing lay in front of it: the frontmost first, over all
/// canvases. Elements that let touches through are left out.
std::vector<Graphic*> HitsAt(Vec2 pixel);
/// The place of a pixel on an object that lies on a canvas, in its own units. None when it can't be seen.
std::optional<Vec2> PointUnder(const Node& node, Vec2 pixel);
/// The one that a finger meets; none when it reaches the world.
Graphic* FrontAt(Vec2 pixel);

}  // namespace Engine
