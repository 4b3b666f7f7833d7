#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Swings a model round after its parent, which turns at once. It is only for the eye.
class SmoothTurn : public Component {
public:
  void OnEnable() override { shown = node->Parent()->Rotation(); }
  void OnLate() override;

private:
  float rate = 20;  // after 1 / rate seconds a third of the turn is left
  FIELDS(SmoothTurn, rate)

  Quat shown{1, 0, 0, 0};
};

}  // namespace Varnholt
