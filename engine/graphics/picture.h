/// How a frame is drawn, in Phase::Draw:
///
///   1. parts and quads are collected, while every camera stands at its place of this frame
///   2. shadows
///   3. each camera, the lowest depth first: solid things, outlines, its own effect, what shines through, its canvases
///   4. canvases that lie over everything
#pragma once
#include "engine/graphics/parts.h"
#include "engine/graphics/quads.h"

namespace Engine {

class Camera;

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

/// One look at the world. Without a camera it goes to the screen.
struct CameraShot {
  View view;
  const Camera* camera = nullptr;
};
/// The loop does this with the cameras of all scenes.
void DrawShots(std::span<const CameraShot> shots);
void DrawPicture(std::span<const View> views);
/// Only what this camera sees, into its texture, before the cameras of the frame have their turn.
void DrawApart(const Camera& camera);

/// Whose shot is being drawn; none when that has no camera, and for what lies over everything.
const Camera* DrawnCamera();

/// Compiles and uploads what drawing needs, so that nothing stalls at its first use. For loading screens.
void WarmUpDrawing();

}  // namespace Engine
