#pragma once
#include "engine/ui/rectangle.h"
#include "game/core/names.h"

namespace Varnholt {

/// A button that slides in from beside the screen with S, and out again with H.
class BtnInfo : public Component {
public:
  void ShowButton();
  void HideButton();

  void OnStart() override;
  void OnFrame() override;

private:
  Ref<Rectangle> buttonRectTransform;
  float animationDuration = 0.5f;  // seconds
  FIELDS(BtnInfo, buttonRectTransform, animationDuration)
  METHODS(BtnInfo, ShowButton, HideButton)

  Vec2 offScreenPosition{0}, onScreenPosition{0};
};

}  // namespace Varnholt
