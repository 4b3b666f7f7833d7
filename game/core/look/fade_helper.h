#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Engine {
class AlphaGroup;
}

namespace Varnholt {

/// Fades in whenever it is shown.
class FadeHelper : public Component {
public:
  void OnEnable() override;
  void OnDisable() override { fading.Stop(); }
  void SetAlpha(float alpha);

private:
  float speed = 2;  // a second
  Ease easeType = Ease::Linear;
  FIELDS(FadeHelper, speed, easeType)
  Tween fading;
};

}  // namespace Varnholt
