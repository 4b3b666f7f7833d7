/*
 * Draws a switch in the lower left corner and, unless collapsed, a bar with the speed and three
 * buttons. The buttons run the same public methods that other code can call. Those change the time
 * scale through GameHelper, or hold the game with this menu as the holder.
 */
#include "game/devtools/overlays/debug_menu.h"

#include "engine/devgui/gui.h"
#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "game/core/time/game_helper.h"
#include "game/devtools/overlays/overlays.h"

namespace Varnholt {

constexpr float speedStep = 0.5f;
constexpr Vec2 switchSize{250, 50}, speedSize{300, 90}, buttonSize{180, 90};
constexpr int buttonLetters = 30, speedLetters = 50;
constexpr float speedLeft = -50, speedTop = 90, barLeft = -225;  // from the middle

void DebugMenu::SlowDown() { ChangeSpeed(-speedStep); }
void DebugMenu::FastForward() { ChangeSpeed(speedStep); }

// Ignored while this menu holds the game. Steps end at 0 and MAX_TIMESCALE: 2.5 goes to 3, and one
// more step stays at 3.
void DebugMenu::ChangeSpeed(float change) {
  if (!GameHelper::IsHeldBy(*this))
    GameHelper::SetTimeScale(std::clamp(GameHelper::TimeScale() + change, 0.0f, MAX_TIMESCALE));
}

void DebugMenu::Pause() {
  GameHelper::IsHeldBy(*this) ? GameHelper::ResumeGlobal(*this) : GameHelper::PauseGlobal(*this);
}

// Without this, a menu disabled during its pause would leave the game held, with no button to
// resume it.
void DebugMenu::OnDisable() { GameHelper::ResumeGlobal(*this); }

void DebugMenu::OnFrame() {
  if (!AreOverlaysShown()) return;
  Gui::GetSkin().button.fontSize = buttonLetters;
  DrawSwitch();
  if (!isCollapsed) DrawBar();
}

void DebugMenu::DrawSwitch() {
  if (Gui::Button({{0, Gui::Size().y - switchSize.y}, switchSize}, isCollapsed ? "^" : "v")) isCollapsed = !isCollapsed;
}

void DebugMenu::DrawBar() {
  const float middle = Gui::Size().x / 2;
  Gui::GetSkin().label.fontSize = speedLetters;
  Gui::Label({{middle + speedLeft, speedTop}, speedSize}, "Speed: " + ToText(Time::Scale()));

  Rect place{{middle + barLeft, Gui::Size().y - buttonSize.y}, buttonSize};
  if (Gui::Button(place, "<<<")) SlowDown();
  place.min.x += buttonSize.x;
  if (Gui::Button(place, GameHelper::IsHeldBy(*this) ? ">" : "||")) Pause();
  place.min.x += buttonSize.x;
  if (Gui::Button(place, ">>>")) FastForward();
}

}  // namespace Varnholt
