#pragma once
#include "engine/devgui/gui.h"
#include "engine/scenes/component.h"

namespace Engine {

/// A window over the whole screen: while it is there, nothing that `Gui` draws lies over it.
class GuiCover : public Component {
public:
  void OnFrame() override { Gui::Cover(); }

private:
  FIELDS(GuiCover)
};

}  // namespace Engine
