#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// A button whose icon tells whether there is anything to get.
class ButtonSwapController : public Component {
public:
  Engine::Button& Button() const { return *_button; }
  void AddListener(std::function<void()> action);
  void Invoke();
  void Click();
  void UnClick();
  void DisableButton();
  void EnableButton();
  /// Looks locked, and still takes clicks.
  void EnableInteraction();

  void OnWake() override;

private:
  void Show(const Ref<Sprite>& icon, bool isInteractable);

  Ref<ImageView> imgIcon;
  Ref<Sprite> enableSprite, disableSprite;
  Ref<Engine::Button> _button;
  FIELDS(ButtonSwapController, imgIcon, enableSprite, disableSprite, _button)
};

}  // namespace Varnholt
