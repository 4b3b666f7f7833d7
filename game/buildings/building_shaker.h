#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Rattles the model of a building that is hit, while the building itself stays where it is.
class BuildingShaker : public Component {
public:
  void TriggerShake();

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override { Rest(); }

private:
  Routine Shake();
  void Rest();

  Ref<Node> tranShake;
  float shakeDuration = 0.2f, shakeMagnitude = 0.1f, dampingSpeed = 1;
  float squash = 0.06f;  // of its height, at first
  FIELDS(BuildingShaker, tranShake, shakeDuration, shakeMagnitude, dampingSpeed, squash)

  Vec3 initialPosition{0}, initialScale{1};
  float shakeTimer = 0;
  RoutineHandle shaking;
};

}  // namespace Varnholt
