#pragma once
#include "game/core/widgets/buttons/icon_button_controller.h"

namespace Engine {
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// A button whose icon tells whether there is anything to get.
class ButtonSwapController : public IconButtonController {
public:
  void DisableButton();
  void EnableButton();
  /// Looks locked, and still takes clicks.
  void EnableInteraction();

  void OnWake() override;

private:
  void Show(const Ref<Sprite>& icon, bool isInteractable);

  Ref<Sprite> enableSprite, disableSprite;
  FIELDS(ButtonSwapController, enableSprite, disableSprite)
};

}  // namespace Varnholt
