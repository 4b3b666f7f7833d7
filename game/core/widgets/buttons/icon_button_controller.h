#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
}  // namespace Engine

namespace Varnholt {

/// One of a row of buttons with icons. The chosen one takes no further click.
class IconButtonController : public Component {
public:
  Engine::Button& Button() const { return *_button; }
  const ImageView& Icon() const { return *imgIcon; }
  void AddListener(std::function<void()> action);
  /// As if a finger had clicked it.
  void Invoke();
  virtual void Click();
  virtual void UnClick();

protected:
  Ref<ImageView> imgIcon;
  Ref<Engine::Button> _button;
  FIELDS(IconButtonController, imgIcon, _button)
};

}  // namespace Varnholt
