/// Buttons, labels and text fields for developers, drawn from any hook by a call in each frame in which they shall
/// show:
///
///   if (Gui::Button({{10, 10}, {300, 60}}, "Win")) battle.Win();
///
/// Rectangles are counted from the top left corner, in the units of the game's own interface: the screen is at least
/// 1080 wide and 1920 high, however many pixels that are. A finger may miss an element by a little. What nobody calls
/// costs nothing.
#pragma once
#include "engine/precompiled.h"

namespace Engine::Gui {

/// Of the whole screen.
Vec2 Size();
/// Where a pixel lies that is counted from the bottom left, as cameras and touches do.
Vec2 PlaceOf(Vec2 pixel);

enum class Align : uint8_t { TopLeft, TopCenter, MiddleLeft, Center };

struct Style {
  int fontSize = 20;
  Color text{};
  Align align = Align::TopLeft;
};

/// What each kind of element looks like when the call names no style. Changes last.
struct Skin {
  Style box{.align = Align::TopCenter}, label, button{.align = Align::Center}, toggle{.align = Align::MiddleLeft},
      textField{.align = Align::MiddleLeft};
  Color background = Color::Hex(0x1b2340, 0.75f);  // of all but labels
};
Skin& GetSkin();

void Box(const Rect& place, std::string_view title = "");
void Label(const Rect& place, std::string_view text, const Style& style = GetSkin().label);
/// True in the frame in which it is clicked.
bool Button(const Rect& place, std::string_view text, const Style& style = GetSkin().button);
/// Gives the new value.
bool Toggle(const Rect& place, bool on, std::string_view text, const Style& style = GetSkin().toggle);
/// True when Return ends the typing. `takesFocus` puts the cursor into it without a touch.
bool TextField(const Rect& place, std::string& text, bool takesFocus = false, const Style& style = GetSkin().textField);

/// In this frame nothing of all this shows, unless somebody types into a field of it.
void Cover();
/// From now on, the same whenever a canvas in front of that order stops touches.
void StayBehind(int order);

}  // namespace Engine::Gui
