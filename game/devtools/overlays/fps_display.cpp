/*
 * Smooths the length of frames and, while overlays are shown, draws the rate beside its average,
 * green above 55 and red otherwise.
 */
#include "game/devtools/overlays/fps_display.h"

#include "engine/devgui/gui.h"
#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "game/devtools/overlays/overlays.h"

namespace Varnholt {

constexpr float smoothing = 0.1f;
constexpr float smooth = 55;  // frames a second
constexpr Color green{0, 1, 0, 1}, red{1, 0, 0, 1};

void FpsDisplay::OnStart() { node->SetActive(IsDeveloperMode()); }

void FpsDisplay::ResetAvgFps() {
  _fpsCount = 0;
  _currentAvgFPS = 0;
}

void FpsDisplay::OnFrame() {
  const float frame = Time::FrameUnscaled();
  // The first frame counts in full; starting from 0 at a tenth each would show far too high a rate
  // for a while.
  _deltaTime += (frame - _deltaTime) * (_deltaTime > 0 ? smoothing : 1);
  if (_deltaTime > 0 && AreOverlaysShown()) Draw();
}

void FpsDisplay::Draw() {
  const float _fps = 1 / _deltaTime;
  // A running mean that needs no sum: 60 and then 30 gives 60 + (30 - 60) / 2 = 45.
  _currentAvgFPS += (_fps - _currentAvgFPS) / float(++_fpsCount);
  const Vec2 size = glm::floor(Gui::Size() / Vec2(2, 40));
  const Gui::Style style{int(size.y), _currentAvgFPS > smooth ? green : red, Gui::Align::MiddleLeft};
  if (Gui::Button({{0, 0}, size}, Format(" {0:00}fps - {1:00}Avg", {_fps, _currentAvgFPS}), style)) ResetAvgFps();
}

}  // namespace Varnholt
