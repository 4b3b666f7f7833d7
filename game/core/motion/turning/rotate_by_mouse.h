#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
struct Touch;
}

namespace Varnholt {

/// Turns its object under the first finger.
class RotateByMouse : public Component {
public:
  void OnStart() override { localro = node->LocalRotation(); }
  void OnFrame() override;

  void TurnOnRotate() { canRoate = true; }
  /// Lets it face the player.
  void TurnOfRotate();
  void RoatetoDefault() { node->SetLocalRotation(localro); }

private:
  void Follow(const Touch& touch);

  float horizontalSpeed = 2, verticalSpeed = 2;
  float dragSensity = 30;  // degrees for a swipe across the whole screen, at a speed of 1
  bool canRoate = true;
  FIELDS(RotateByMouse, horizontalSpeed, verticalSpeed, dragSensity, canRoate)
  METHODS(RotateByMouse, TurnOnRotate, TurnOfRotate, RoatetoDefault)

  bool isDragging = false;
  Quat localro = FromDegrees({0, 218, 0});
};

}  // namespace Varnholt
