/// How fingers press, click and drag what they meet: an element of the interface, else the nearest collider in the
/// world.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

/// A finger on the screen, from the moment it comes down.
struct Pointer {
  int finger = 0;
  Vec2 start{0};  // pixels from the bottom left
  Vec2 place{0};
  Vec2 delta{0};  // since the last frame
  Ref<Node> met;  // the frontmost object where it came down
};

/// A component that answers to taps, on the object that was met or on the nearest one around it.
class Pressable {
public:
  virtual ~Pressable() = default;
  virtual void OnPress(const Pointer&) {}
  virtual void OnMove(const Pointer&) {}     // in each frame, wherever the finger is
  virtual void OnRelease(const Pointer&) {}  // also when the finger is taken away, or dragged something around it
  virtual void OnClick(const Pointer&) {}    // pressed and released on it
  /// Nothing around it can be dragged by the finger that presses it.
  virtual bool KeepsFinger() const { return false; }
  /// It is pressed by a finger that moves over it after what that came down on has gone.
  virtual bool TakesLooseFinger() const { return false; }
};

/// A component that follows a finger once it has moved far enough to mean it; what was pressed until then gets no
/// click.
class Draggable {
public:
  virtual ~Draggable() = default;
  /// Whether a drag that begins in this direction is meant for it, rather than for something around it.
  virtual bool TakesDrag(Vec2) const { return true; }
  /// A finger came down in it, whatever it will do. True when that has stopped it: then nothing in it is pressed.
  virtual bool OnTouch(const Pointer&) { return false; }
  virtual void OnDragBegin(const Pointer&) {}
  virtual void OnDrag(const Pointer&) {}
  virtual void OnDragEnd(const Pointer&) {}
  /// A mouse wheel turns over it, as many notches away from the hand. False when that is meant for something around it.
  virtual bool OnWheel(float) { return false; }
};

/// The object that a finger would meet at this pixel, on the interface or in the world.
Node* MetAt(Vec2 pixel);

/// Whether a click a moment ago has brought the control there under the finger. The second tap of two isn't meant for
/// it.
bool HasJustCome(Vec2 pixel);

/// Whether the last touch goes on with quick taps on one spot, where something else lay a moment ago.
bool IsRepeatedTap();

/// The control that was pressed last; none once a finger has met something else.
Node* SelectedElement();
void SelectElement(Node* node);

/// Whether this finger met an element when it came down.
bool IsOnInterface(int finger);

}  // namespace Engine
