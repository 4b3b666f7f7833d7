#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Spins about an axis of its own, and is not carried along when its parent turns.
class AutoRotateByParent : public Component {
public:
  void OnEnable() override { selfRotation = node->Rotation(); }
  void OnFrame() override;

private:
  float spinSpeed = 90;  // degrees a second
  Vec3 axis = up;
  FIELDS(AutoRotateByParent, spinSpeed, axis)

  Quat selfRotation{1, 0, 0, 0};
};

}  // namespace Varnholt
