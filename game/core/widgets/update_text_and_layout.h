#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

/// Lays its whole element out anew when its text has changed.
class UpdateTextAndLayout : public Component {
public:
  void ChangeTextAndResize(const std::string& newText);

  void OnWake() override;
  void OnStart() override { UpdateLayout(); }
  void OnEnable() override { UpdateLayout(); }

private:
  Routine ResizeInNextFrame();
  void UpdateLayout();

  Ref<Label> myText;
  FIELDS(UpdateTextAndLayout, myText)
  METHODS(UpdateTextAndLayout, ChangeTextAndResize)

  Ref<Rectangle> parentRectTransform;
};

}  // namespace Varnholt
