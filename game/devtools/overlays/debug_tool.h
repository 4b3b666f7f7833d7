#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A switch for double speed.
class DebugTool : public Component {
public:
  void OnToggleChanged(bool isFastTime);

  void OnFrame() override;

private:
  int fontSize = 20;
  float offsetY = 0;  // from the bottom of the screen
  FIELDS(DebugTool, fontSize, offsetY)
};

}  // namespace Varnholt
