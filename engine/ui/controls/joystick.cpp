/*
 * Turns the place of one finger into axes. OnPress takes hold of a finger and puts the plate under
 * it, OnMove measures from the plate's centre, and Rest lets go and brings everything home. Places
 * are in the units of this object, the parent space in which the plate moves.
 */
#include "engine/ui/controls/joystick.h"

#include "engine/ui/canvas.h"
#include "engine/ui/hits.h"

namespace Engine {

void Joystick::SetParts(const Ref<Rectangle>& nextPlate, const Ref<Rectangle>& nextStick, float nextReach) {
  plate = nextPlate;
  stick = nextStick;
  reach = nextReach;
}

void Joystick::OnStart() {
  home = plate->node->LocalPosition();
  Rest();
}

void Joystick::OnDisable() {
  if (!IsHeld()) return;
  // At rest before the call, so listeners already find the axes at zero and no finger.
  Rest();
  pointerUp();
}

void Joystick::Rest() {
  finger = -1;
  axes = Vec2(0);
  stick->SetAnchoredPosition(Vec2(0));
  plate->node->SetLocalPosition({home, 0});
  plate->node->SetActive(!hidesAtRest);
}

std::optional<Vec2> Joystick::PixelFor(Vec2 wanted) const {
  Canvas* canvas = Canvas::Of(*node);
  // Undoes what OnMove does: axes of (1, 0) with a reach of 130 lie 130 units to the right of the
  // plate.
  Vec3 place(Vec2(plate->node->LocalPosition()) + wanted * reach, 0);
  return canvas ? Canvases::ToPixel(*canvas, node->ToWorld(place)) : std::nullopt;
}

void Joystick::OnPress(const Pointer& pointer) {
  std::optional<Vec2> place = PointUnder(*node, pointer.place);
  if (IsHeld() || !place) return;
  finger = pointer.finger;
  plate->node->SetActive(true);
  plate->node->SetLocalPosition({*place, 0});
  pointerDown();
}

void Joystick::OnMove(const Pointer& pointer) {
  // OnPress returns at once while a finger holds the stick, so this takes nothing away from that
  // one.
  if (IsActive()) OnPress(pointer);  // it was switched off under this finger, or another one held it
  std::optional<Vec2> place = PointUnder(*node, pointer.place);
  if (pointer.finger != finger || !place) return;
  Vec2 center = plate->node->LocalPosition(), way = *place - center;
  float length = glm::length(way);
  if (length > reach) {
    // With a reach of 130 and the finger 200 away, the plate moves 70 towards it and the stick
    // stays 130 out. The axes then have a length of 1, whether the plate follows or not.
    if (follows) plate->node->SetLocalPosition({center + way * (1 - reach / length), 0});
    way *= reach / length;
  }
  stick->SetAnchoredPosition(way);
  axes = way / reach;
}

void Joystick::OnRelease(const Pointer& pointer) {
  // Other fingers may lift without letting go of the stick.
  if (pointer.finger != finger) return;
  Rest();
  pointerUp();
}

}  // namespace Engine
