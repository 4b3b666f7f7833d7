#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A bar that slows the game down, stops it, or speeds it up.
class DebugMenu : public Component {
public:
  static constexpr float MAX_TIMESCALE = 3;

  void Expand() { isCollapsed = false; }
  void CloseDebugMenu() { isCollapsed = true; }
  void SlowDown();
  void Pause();
  void FastForward();

  void OnFrame() override;
  void OnDisable() override;

private:
  void ChangeSpeed(float change);
  void DrawSwitch();
  void DrawBar();

  bool isCollapsed = false;
  FIELDS(DebugMenu, isCollapsed)
};

}  // namespace Varnholt
