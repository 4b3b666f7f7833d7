/*
 * Brings a strip of pages to rest on the nearest one. OnFrame waits while the player drags or a
 * fling is still fast, then ChooseTarget picks a page once and MoveToTarget steps there over the
 * next frames.
 */
#include "game/core/widgets/scroll_snap.h"

#include "engine/time/clock.h"
#include "engine/ui/controls/scroll_view.h"

namespace Varnholt {

void ScrollSnap::FindPositions() {
  lastChildCount = int(content->node->Children().size());
  positions.assign(std::max(lastChildCount, 1), 0);
  // Five pages lie at 0, 0.25, 0.5, 0.75 and 1; a single page stays at 0.
  for (int i = 1; i < lastChildCount; ++i) positions[i] = float(i) / float(lastChildCount - 1);
}

void ScrollSnap::OnFrame() {
  if (int(content->node->Children().size()) != lastChildCount) FindPositions();
  if (scrollRect->IsDragged()) {
    isSnapping = false;
    return;
  }
  if (!isSnapping) {
    if (std::abs(scrollRect->Speed().x) >= velocityThreshold) return;
    ChooseTarget();
  }
  MoveToTarget();
}

void ScrollSnap::ChooseTarget() {
  float now = scrollRect->NormalizedPosition().x;
  auto distance = [&](int page) { return std::abs(positions[page] - now); };
  closestIndex = 0;
  for (int page = 1; page < int(positions.size()); ++page)
    if (distance(page) < distance(closestIndex)) closestIndex = page;
  isSnapping = true;
}

void ScrollSnap::MoveToTarget() {
  // Pages may have gone since the target was chosen.
  closestIndex = std::min(closestIndex, int(positions.size()) - 1);
  Vec2 at = scrollRect->NormalizedPosition();
  float target = positions[closestIndex], step = snapSpeed * Time::Frame();
  if (at.x == target) {
    isSnapping = false;
    return;
  }
  // The last step lands on the target instead of passing it. At speed 5 a frame of 0.02 s moves by
  // 0.1.
  at.x = std::abs(target - at.x) <= step ? target : at.x + std::copysign(step, target - at.x);
  if (std::abs(target - at.x) < snapThreshold) {
    at.x = target;
    isSnapping = false;
  }
  scrollRect->SetNormalizedPosition(at);
  scrollRect->SetSpeed(Vec2(0));
}

}  // namespace Varnholt
