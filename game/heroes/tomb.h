#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Varnholt {

/// Grows out of the ground whenever it is shown.
class Tomb : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;

private:
  Vec3 startScale{0}, targetScale{1};
  float animateTime = 0.5f;  // seconds
  Ease easeType = Ease::OutBack;
  FIELDS(Tomb, startScale, targetScale, animateTime, easeType)

  Tween growing;
};

}  // namespace Varnholt
