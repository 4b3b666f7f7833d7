#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Varnholt {

/// Floats up whenever it is shown.
class FloatAbove : public Component {
public:
  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override { floating.Stop(); }
  void SetPos(Vec2 position);

private:
  float distance = 100, speed = 100;  // units, and units a second
  Ease easeType = Ease::OutQuad;
  FIELDS(FloatAbove, distance, speed, easeType)

  Vec2 originPos{0};
  Tween floating;
};

}  // namespace Varnholt
