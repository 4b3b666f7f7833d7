/// A window onto something larger, which a finger moves.
#pragma once
#include "engine/events/event.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"

namespace Engine {

/// Runs on after a flick and gives way softly at its ends. Switched off it stands still. Derive from it to answer drags
/// in another way.
class ScrollView : public Component, public Draggable {
public:
  /// (0, 1) is the top left end of the content, (1, 0) the bottom right one.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  /// Units a second; positive when the content moves to the right or upward.
  Vec2 Speed() const { return speed; }
  void SetSpeed(Vec2 unitsPerSecond) { speed = unitsPerSecond; }
  Vec2 ViewportSize() const { return AreaOf(*node).Size(); }
  Vec2 ContentSize() const { return content ? content->Size() : Vec2(0); }
  const Ref<Rectangle>& Content() const { return content; }
  void SetContent(const Ref<Rectangle>& next) { content = next; }
  bool IsDragged() const { return finger >= 0; }
  /// With the normalized position, whenever it has changed.
  Event<Vec2> moved;

  bool TakesDrag(Vec2 way) const override;
  bool OnTouch(const Pointer&) override;
  void OnDragBegin(const Pointer& pointer) override;
  void OnDrag(const Pointer& pointer) override;
  void OnDragEnd(const Pointer& pointer) override;
  bool OnWheel(float notches) override;
  void OnFrame() override;
  void OnDisable() override;

protected:
  bool IsDraggedBy(const Pointer& pointer) const { return pointer.finger == finger; }
  /// Where the lower left corner of the content may lie, against that of the viewport.
  virtual Rect Limits() const;
  Vec2 Offset() const;
  void SetOffset(Vec2 offset);

  bool horizontal = false, vertical = true;

private:
  bool Moves(int axis) const { return axis == 0 ? horizontal : vertical; }

  Ref<Rectangle> content;
  float slowing = 0.135f;   // part of the speed that is left after a second
  float springTime = 0.1f;  // seconds to come back from beyond an end
  FIELDS(ScrollView, content, horizontal, vertical, slowing, springTime)

  Vec2 speed{0};
  Vec2 grip{0};     // offset at the finger's first place
  int finger = -1;  // that drags it: the last one that began to
};

}  // namespace Engine
