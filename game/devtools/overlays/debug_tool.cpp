/*
 * Draws a toggle that sets the time scale to 2 when switched on and to 1 when switched off, with
 * the current scale above it.
 */
#include "game/devtools/overlays/debug_tool.h"

#include "engine/devgui/gui.h"
#include "engine/format/number.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "game/core/time/game_helper.h"
#include "game/devtools/overlays/overlays.h"

namespace Varnholt {

constexpr float fast = 2;
constexpr float fastTimeLeft = 10, scaleAbove = 50;
constexpr Vec2 fastTimeSize{300, 40};

static Static<bool> isFastTime;  // every scene has a switch of its own

void DebugTool::OnFrame() {
  if (!AreOverlaysShown()) return;
  const float top = Gui::Size().y - offsetY;
  const bool isOn = Gui::Toggle({{fastTimeLeft, top}, fastTimeSize}, *isFastTime, "Fast Time",
                                {fontSize, {}, Gui::Align::MiddleLeft});
  Gui::Label({{fastTimeLeft, top - scaleAbove}, fastTimeSize}, "Current TimeScale: " + ToText(Time::Scale()),
             {fontSize});
  // Stores the new state and compares it with the old, so the scale is set only on a flip and a
  // speed chosen elsewhere is not overwritten in each frame.
  if (isOn != std::exchange(*isFastTime, isOn)) OnToggleChanged(isOn);
}

void DebugTool::OnToggleChanged(bool isFast) { GameHelper::SetTimeScale(isFast ? fast : 1); }

}  // namespace Varnholt
