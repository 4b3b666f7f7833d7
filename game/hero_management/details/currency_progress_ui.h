#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// How much there is of what is needed, as a bar that fills before the player's eyes.
class CurrencyProgressUI : public Component {
public:
  /// With a `max` of 0 nothing is needed any more.
  void UpdateProgress(int current, int max);

  void OnDisable() override { _firstShow = true; }

private:
  void Show(float value, int max);

  Ref<Label> amountText;
  float animTime = 0.4f;  // seconds
  FIELDS(CurrencyProgressUI, amountText, animTime)

  bool _firstShow = true;
  float _tempValue = 0;  // that it shows
  Tween moving;
};

}  // namespace Varnholt
