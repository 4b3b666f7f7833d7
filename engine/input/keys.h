/// Keys of a keyboard: shortcuts for developers, and typing into text fields.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

ENUM(Key, None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Digit0, Digit1, Digit2,
     Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Left,
     Right, Up, Down, Space, Tab, Return, Escape, Backspace, Delete, Home, End, PageUp, PageDown, Shift, Control, Alt,
     Plus, Minus, Comma, Period, Slash, BackQuote, Count)

// Shortcuts. They answer only in a developer's run; players have no keyboard.
bool WasKeyPressed(Key key);  // went down in this frame
bool IsKeyDown(Key key);
bool WasKeyReleased(Key key);  // went up in this frame

/// Typing, in every build, also on the keyboard that a phone shows on its screen.
namespace Typing {
struct Stroke {
  std::string text;     // what it writes; empty for keys that edit
  Key key = Key::None;  // Backspace, Return, Left and the like
};
/// Shows the keyboard, if it is one on the screen, until each field that began has ended.
void Begin();
void End();
bool IsOn();
/// In this frame, in order. Only while typing is on.
const std::vector<Stroke>& Strokes();
}  // namespace Typing

/// Where keys come from: the device, sessions of play, tests. What is told here shows in the next frame.
namespace Keyboard {
void Press(Key key);
void Release(Key key);
void Type(std::string_view text);
void ReleaseAll();

/// Called by the loop at the start of each frame.
void BeginFrame();
}  // namespace Keyboard

}  // namespace Engine
