#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Bar;
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

/// The energy counter: how much there is of how much, the time until the next point, and the way to buy more.
class StaminaText : public Component {
public:
  void UpdateData();
  /// The countdown runs while energy grows back.
  void ToggleCountdownTimer(bool state);

  void OnStart() override;
  void OnFrame() override;

private:
  void ShowTime();

  Ref<Label> text, timerText;
  Ref<Bar> imgSlider;
  Ref<Button> btnBuy;
  FIELDS(StaminaText, text, timerText, imgSlider, btnBuy)

  bool _canUpdate = false;
};

}  // namespace Varnholt
