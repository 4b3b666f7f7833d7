/// Draws single pictures of the interface that have a material of their own.
#pragma once
#include "engine/graphics/material.h"

namespace Engine {

/// `toClip` takes the units of `box` to the screen's -1 to 1; `region` is in parts of the texture, from its bottom
/// left.
void DrawImage(const Material& material, const Texture& picture, const Mat4& toClip, const Rect& box,
               const Rect& region = {Vec2(0), Vec2(1)}, Color tint = {});

}  // namespace Engine
