/// How a frame is drawn, in Phase::Draw:
///
///   1. parts and quads are collected, while every camera stands at its place of this frame
///   2. shadows
///   3. each camera, the lowest depth first: solid things, outlines, what shines through, its canvases, its own effects
///   4. canvases that lie over everything
#pragma once
#include "engine/graphics/parts.h"
#include "engine/graphics/quads.h"

namespace Engine {

/// Fills the batches of this frame.
struct AtCollect {
  AtCollect(void (*fill)(Parts& parts));
  AtCollect(void (*fill)(Quads& quads));
};

/// Draws canvases: once after each camera's own things, with its view, and at last without one. Higher orders
/// lie on top.
struct AtCanvases {
  AtCanvases(void (*draw)(const View* view), int order = 0);
};

/// Draws the world as these views show it, one over the other. The loop does it with the cameras of the scenes.
void DrawPicture(std::span<const View> views);

}  // namespace Engine
