/// Pages side by side, one of which comes to rest in the middle.
#pragma once
#include "engine/events/bound_call.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/scroll_view.h"

namespace Engine {

/// The active children of the content are its pages.
class Carousel : public ScrollView {
public:
  Carousel() { horizontal = true, vertical = false; }

  int Current() const { return current; }
  int PageCount() const;
  void JumpTo(int page);
  void MoveTo(int page, float seconds);
  /// With the page that is in the middle from now on.
  Event<int> pageChanged;

  void OnStart() override { JumpTo(current); }
  void OnDragBegin(const Pointer& pointer) override;
  void OnDragEnd(const Pointer& pointer) override;
  void OnFrame() override;

protected:
  Rect Limits() const override;

private:
  float OffsetOf(int page) const;
  int Nearest(float offset) const;
  void Choose(int page);

  int current = 0;
  float snapTime = 0.12f;  // seconds
  BoundCalls change;
  FIELDS(Carousel, current, snapTime, change)

  Tween moving;
  float speedNow = 0;
};

}  // namespace Engine
