/// The picture that the player looks at: a window of the device, or a surface without any display. Everything is drawn
/// into a framebuffer of our own, so the picture has the size we ask for wherever it ends up.
#pragma once
#include "engine/precompiled.h"

struct SDL_Window;

namespace Engine {

class Target;

struct WindowSettings {
  std::string title;
  Int2 size{0};            // pixels; 0 for what fits the display, or 540 x 960 without one
  bool offscreen = false;  // no display needed
};

namespace Window {

/// False, with an error in the log, when this device can't draw.
bool Open(const WindowSettings& settings);
void Close();
bool IsOpen();
/// False where the device's main processor does all the drawing: better ask it for less.
bool HasGraphicsProcessor();

/// The largest upright picture for so much free room on a display, with the window's title bar above it.
Int2 SizeThatFits(Int2 room);
/// Pixels of the picture.
Int2 Size();
/// What a player does by dragging the border.
void Resize(Int2 size);
/// Pixels from each edge of the picture that a notch, rounded corners or a system bar may cover.
struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;
  bool operator==(const Edges&) const = default;
};
Edges SafeEdges();
void SetSafeEdges(const Edges& edges);

/// While nobody watches, nothing is drawn.
void SetWatched(bool watched);
/// Takes over a new size, and makes a new context when the old one was lost. False when there is nothing to draw on.
bool BeginFrame();
/// Where everything is drawn.
Target& Picture();
/// Shows the picture.
void Present();

/// The picture as it was drawn last, as a JPEG if the file is called so, else as a PNG. False when it can't be written.
bool SavePicture(const std::string& file);
/// What one pixel shows, from the top left.
Color PixelAt(Int2 place);

/// For the input, which reads its events.
SDL_Window* Handle();
/// Acts as if the device had taken the graphics context away.
void LoseContext();

}  // namespace Window
}  // namespace Engine
