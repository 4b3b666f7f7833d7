#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class AlphaGroup;
}

namespace Varnholt {

/// Shows the button that opens a window of tools, while developer mode is on. In a clean picture it can't be seen; a
/// tap on it ends that.
class ToolDrawer : public Component {
public:
  void Open();

  void OnFrame() override;

private:
  Ref<AlphaGroup> opener;
  Ref<Node> window;
  FIELDS(ToolDrawer, opener, window)
  METHODS(ToolDrawer, Open)
};

}  // namespace Varnholt
