#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// How much memory the game uses.
class RamUsageGUI : public Component {
public:
  void OnFrame() override;

private:
  int fontSize = 20;
  float yOffset = 100;
  Color textColor;
  FIELDS(RamUsageGUI, fontSize, yOffset, textColor)
};

}  // namespace Varnholt
