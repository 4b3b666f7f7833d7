/// A stick that appears under the finger.
#pragma once
#include "engine/events/event.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rectangle.h"

namespace Engine {

/// Its own rectangle is where a finger may come down. The plate jumps there, and the stick follows the finger.
class Joystick : public Component, public Pressable {
public:
  /// From -1 to 1, as the finger holds it: no dead zone, no steps.
  float Horizontal() const { return axes.x; }
  float Vertical() const { return axes.y; }
  Vec2 Axes() const { return axes; }
  bool IsHeld() const { return finger >= 0; }
  const Ref<Rectangle>& Plate() const { return plate; }
  void SetParts(const Ref<Rectangle>& plate, const Ref<Rectangle>& stick, float reach);
  /// Where on the screen a finger holds it like this; none when it can't be seen.
  std::optional<Vec2> PixelFor(Vec2 axes) const;
  Event<> pointerDown, pointerUp;

  bool KeepsFinger() const override { return true; }
  bool TakesLooseFinger() const override { return true; }
  void OnPress(const Pointer& pointer) override;
  void OnMove(const Pointer& pointer) override;
  void OnRelease(const Pointer& pointer) override;
  void OnStart() override;
  void OnDisable() override;

private:
  void Rest();

  Ref<Rectangle> plate, stick;
  float reach = 130;  // units that the stick moves at most
  bool hidesAtRest = false;
  bool follows = true;  // the plate comes along when the finger goes farther than the stick reaches
  FIELDS(Joystick, plate, stick, reach, hidesAtRest, follows)

  Vec2 axes{0};
  Vec2 home{0};
  int finger = -1;
};

}  // namespace Engine
