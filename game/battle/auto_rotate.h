#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// Turns its object about its own y axis.
class AutoRotate : public Component {
public:
  void OnStart() override { cooldown = delay; }
  void OnFrame() override;

private:
  float rotationSpeed = 45;  // degrees a second
  float delay = 0;           // seconds until it begins
  FIELDS(AutoRotate, rotationSpeed, delay)

  float cooldown = 0;
};

/// Turns its object about all its axes; on a missile only while that flies.
class AutoRotateWithVector : public Component, public IArrowVisual {
public:
  void OnStart() override;
  void OnGrounded() override { SetEnabled(false); }
  void OnComplete() override {}
  void OnFrame() override;

private:
  Vec3 rotationSpeed{0};  // degrees a second
  float delay = 0;        // seconds until it begins
  FIELDS(AutoRotateWithVector, rotationSpeed, delay)

  float cooldown = 0;
};

}  // namespace Varnholt
