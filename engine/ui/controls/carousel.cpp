/*
 * Makes a scroll view come to rest on pages. OffsetOf gives the offset that centres a page, and
 * jumps, glides and drags all aim at such an offset. After a drag, or as a glide begins, Choose
 * tells the listeners before the content has arrived. OnFrame then pulls it to the current page,
 * but keeps out while a finger drags or a tween runs.
 */
#include "engine/ui/controls/carousel.h"

#include "engine/time/clock.h"

namespace Engine {

constexpr float flick = 0.12f;  // seconds that a flick is thought on: it chooses the page where it would get by then

static void WalkPages(const Rectangle& content, auto&& visit) {
  for (int i = 0; i < content.node->ChildCount(); ++i) {
    Node& child = *content.node->Child(i);
    Rectangle* page = child.IsAlive() && child.ActiveSelf() ? child.Get<Rectangle>() : nullptr;
    if (page) visit(*page);
  }
}

int Carousel::PageCount() const {
  int count = 0;
  if (Content()) WalkPages(*Content(), [&](Rectangle&) { ++count; });
  return count;
}

/// Of the content, when this page is in the middle.
float Carousel::OffsetOf(int page) const {
  float middle = 0;
  WalkPages(*Content(), [&](Rectangle& area) {
    // Counts down, so the last page that writes is the wanted one: for page 1 the first two write,
    // the third no more. A number past the end gives the last page.
    if (page-- >= 0) middle = area.node->LocalPosition().x + area.Box().Center().x - Content()->Box().min.x;
  });
  return ViewportSize().x / 2 - middle;
}

int Carousel::Nearest(float offset) const {
  int nearest = 0;
  for (int page = 1; page < PageCount(); ++page)
    if (std::abs(OffsetOf(page) - offset) < std::abs(OffsetOf(nearest) - offset)) nearest = page;
  return nearest;
}

Rect Carousel::Limits() const {
  if (!Content()) return {};
  // Pages further right need a smaller offset, so the last one gives the lower limit.
  float first = OffsetOf(0), last = OffsetOf(PageCount() - 1);
  return {{last, Offset().y}, {first - last, 0}};
}

void Carousel::Choose(int page) {
  page = std::clamp(page, 0, std::max(PageCount() - 1, 0));
  // The new page is stored before anyone hears of it, and choosing the same one again tells
  // nobody.
  if (std::exchange(current, page) == page) return;
  change.Run(*node, page);
  pageChanged(page);
}

void Carousel::JumpTo(int page) {
  moving.Stop();
  if (!Content()) return;
  SetOffset({OffsetOf(page), Offset().y});
  Choose(page);
}

void Carousel::MoveTo(int page, float seconds) {
  moving.Stop();
  moving = Tween::Value(this, Offset().x, OffsetOf(page), seconds, [this](float x) { SetOffset({x, Offset().y}); })
               .With(Ease::InOutQuad)
               .InRealTime();
  Choose(page);
}

void Carousel::OnDragBegin(const Pointer& pointer) {
  moving.Stop();
  ScrollView::OnDragBegin(pointer);
}

void Carousel::OnDragEnd(const Pointer& pointer) {
  if (!IsDraggedBy(pointer)) return;
  ScrollView::OnDragEnd(pointer);
  // With pages at offsets 0 and -200, letting go at -30 with a speed of -1000 looks at -30 - 120 =
  // -150, and page 1 wins.
  int page = Nearest(Offset().x + Speed().x * flick);
  // Taken before the scroll view's speed is cleared, so that the pull in OnFrame starts as fast as
  // the finger was.
  speedNow = Speed().x;
  SetSpeed(Vec2(0));
  Choose(page);
}

void Carousel::OnFrame() {
  if (!Content() || moving.IsRunning() || IsDragged()) return;
  float goal = OffsetOf(current), x = Offset().x;
  // Both must be small: at high speed it may just be passing the goal.
  if (std::abs(goal - x) < 0.1f && std::abs(speedNow) < 1) return;
  SetOffset({SmoothDamp(x, goal, speedNow, snapTime, Time::FrameUnscaled()), Offset().y});
}

}  // namespace Engine
