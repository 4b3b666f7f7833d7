#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
struct Touch;
}

namespace Varnholt {

/// Turns something with a finger, and lets it coast.
class DragRotate : public Component {
public:
  void OnFrame() override;

private:
  void Follow(const Touch& touch);
  void EndDrag();
  void Coast();
  void Turn(float degrees);

  Ref<Node> target;           // none: its own object
  float sensitivity = 0.25f;  // degrees for each pixel
  bool rotateOnlyY = true;    // it never turns about another axis
  bool invert = false;
  bool useInertia = true;
  float inertiaDamping = 0.93f;  // part of the speed that is left after a 60th of a second
  float maxInertiaSpeed = 720;   // degrees per second
  FIELDS(DragRotate, target, sensitivity, rotateOnlyY, invert, useInertia, inertiaDamping, maxInertiaSpeed)

  bool dragging = false;
  float angularVelocity = 0;
  int activeFingerId = -1;
};

}  // namespace Varnholt
