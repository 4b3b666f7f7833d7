#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Varnholt {

/// Pops up to its size whenever it is shown, also while the game is paused.
class BubbleAnimation : public Component {
public:
  void OnEnable() override;
  void OnDisable() override { growing.Stop(); }

private:
  float timeAnimate = 0.3f;  // seconds
  Vec3 targetScale{1};
  FIELDS(BubbleAnimation, timeAnimate, targetScale)

  Tween growing;
};

}  // namespace Varnholt
