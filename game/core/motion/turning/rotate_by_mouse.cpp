/*
 * Turns its node about the up axis while the first touch drags. Whether a touch may drag is
 * settled when it begins, and holds until it ends.
 */
#include "game/core/motion/turning/rotate_by_mouse.h"

#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/ui/pointer.h"

namespace Varnholt {

static const Tag clickToPlayAnim{"ClickToPlayAnim"};  // an element that lies over the figure without being in its way

void RotateByMouse::TurnOfRotate() {
  canRoate = false;
  node->SetLocalDegrees({0, -180, 0});
}

void RotateByMouse::OnFrame() {
  if (canRoate && !Touches().empty()) Follow(Touches().front());
}

static bool IsTaken(const Touch& touch) {
  return IsOnInterface(touch.id) && SelectedElement() && SelectedElement()->tag != clickToPlayAnim;
}

void RotateByMouse::Follow(const Touch& touch) {
  if (touch.phase == TouchPhase::Begin) isDragging |= !IsTaken(touch);
  if (touch.IsOver()) isDragging = false;
  if (touch.phase != TouchPhase::Move || !isDragging) return;
  // Taking a share of the width makes the turn independent of resolution: half the screen gives 2
  // * 0.5 * 30 = 30 degrees at the defaults.
  float share = touch.delta.x / float(Window::Size().x);
  node->TurnAround(node->Position(), up, -horizontalSpeed * share * dragSensity);
}

}  // namespace Varnholt
