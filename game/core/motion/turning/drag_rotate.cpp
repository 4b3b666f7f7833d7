/*
 * Turns a node about the up axis by the sideways travel of one finger, then lets it coast. Follow
 * claims a finger and measures its speed, EndDrag releases it, and Coast uses up that speed.
 */
#include "game/core/motion/turning/drag_rotate.h"

#include "engine/input/touch.h"
#include "engine/time/clock.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rectangle.h"

namespace Varnholt {

constexpr float slowest = 0.5f;  // degrees per second; below that it stands

static bool IsOverInterface(Vec2 pixel) {
  Node* met = MetAt(pixel);
  return met && met->Get<Rectangle>();
}

void DragRotate::OnFrame() {
  for (const Touch& touch : Touches()) Follow(touch);
  // If the finger vanished without an end phase, its id would stay claimed and no other could take
  // over.
  if (Touches().empty() && activeFingerId != -1) EndDrag();
  if (!dragging && useInertia) Coast();
}

void DragRotate::Follow(const Touch& touch) {
  if (IsOverInterface(touch.position)) return EndDrag();
  if (activeFingerId == -1 && !touch.IsOver()) {
    activeFingerId = touch.id;
    angularVelocity = 0;
    dragging = true;
  }
  if (touch.id != activeFingerId) return;
  if (touch.IsOver()) return EndDrag();
  if (touch.phase != TouchPhase::Move) return;
  float degrees = sensitivity * (invert ? -1 : 1) * touch.delta.x;
  Turn(degrees);
  // The floor keeps a frame time of zero from dividing by zero.
  float speed = degrees / std::max(Time::Frame(), 0.0001f);
  angularVelocity = std::clamp(speed, -maxInertiaSpeed, maxInertiaSpeed);
}

void DragRotate::EndDrag() { dragging = false, activeFingerId = -1; }

void DragRotate::Coast() {
  if (std::abs(angularVelocity) <= 0.01f) return;
  Turn(angularVelocity * Time::Frame());
  // The exponent makes the decay independent of frame rate: a 30th of a second leaves 0.93
  // squared, about 0.865.
  angularVelocity *= std::pow(inertiaDamping, Time::Frame() * 60);
  if (std::abs(angularVelocity) < slowest) angularVelocity = 0;
}

void DragRotate::Turn(float degrees) {
  Node& turned = target ? *target : *node;
  turned.TurnAround(turned.Position(), up, degrees);
}

}  // namespace Varnholt
