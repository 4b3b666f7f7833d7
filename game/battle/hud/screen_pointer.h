/// How arrows of the HUD go to a pixel and turn toward a direction: that share of the way that is left.
#pragma once
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Varnholt::ScreenPointer {

void Glide(Node& pointer, Vec2 pixel, float share);
/// Up is 0 degrees, right is -90.
Quat Toward(Vec2 direction);
void Turn(Node& pointer, Vec2 direction, float share);

}  // namespace Varnholt::ScreenPointer
