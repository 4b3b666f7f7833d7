#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Canvas;
}

namespace Varnholt {

/// In developer mode, a swipe from the left edge of the screen shows the developer menu or hides it. One that
/// steers the squad or begins on a button is none.
class DevMenuGestureTrigger : public Component {
public:
  void ToggleMenu();

  void OnFrame() override;

private:
  void DetectSwipe();

  Ref<Canvas> devMenuCanvas;
  float swipeThreshold = 100, edgeThreshold = 50;  // pixels
  FIELDS(DevMenuGestureTrigger, devMenuCanvas, swipeThreshold, edgeThreshold)
  METHODS(DevMenuGestureTrigger, ToggleMenu)

  Vec2 touchStart{0};
  bool tracking = false;
};

}  // namespace Varnholt
