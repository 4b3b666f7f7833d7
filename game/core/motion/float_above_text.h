#pragma once
#include "engine/data/curve.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// A text that rises by one curve and fades by another whenever it is shown.
class FloatAboveText : public Component {
public:
  void OnWake() override;
  void OnEnable() override { StartRoutine(Rise()); }

private:
  Routine Rise();

  float distance = 100;
  float duration = 60;  // frames at normal speed
  Curve moveCurve{{{0, 0}, {1, 1}}}, blurCurve{{{0, 1}, {1, 0}}};
  FIELDS(FloatAboveText, distance, duration, moveCurve, blurCurve)

  Ref<Label> _text;
};

}  // namespace Varnholt
